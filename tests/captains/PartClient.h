/*
 * Prepares an account on the server for tests of ship parts: a factory of level 1, plenty of metal
 * and oil, and an empty stock of part materials. Tests then hand out parts with GivePart and look
 * at them through Parts().
 */
#pragma once

#include "items/ItemWindowClient.h"
#include "protocol/messages/Battles.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"

namespace Standin {

/// A player with a new factory, but without ship parts and their materials.
class PartClient : public ItemWindowClient {
protected:
    static constexpr int TorpedoTubes = 11, DeckGuns = 21, BomberWing = 31, MainBattery = 41, TripleTurrets = 141;
    static constexpr int Alloy = 27911, FineAlloy = 27912, TuningKit = 27801, Metal = 22, Oil = 23;

    PartClient() {
        constexpr int Factory = 10009;
        const int space = TableManager::AvailableBuildingSettings::GetAvailableSpaceIdList(Factory).at(0);
        BuildingOn(OnServer(), space)->id = Factory;
        BuildingOn(OnServer(), space)->level = 1;
        // Paying the exact stock brings each item to zero, so tests can count from nothing.
        for (int item = TuningKit; item < 28000; ++item)
            EXPECT_EQ(Pay(OnServer(), {{item, StockOf(OnServer(), item)}}), EErrorCode::eEC_Success);
        Give(OnServer(), {{Metal, 500'000}, {Oil, 500'000}});
    }
    void GivePart(int id, int quality, int level = 0) {
        auto& parts = OnServer().Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts;
        auto& part = AddTo(parts);
        part.id = id;
        part.quality = quality;
        part.enhancementLevel = level;
        Wire::MSG_GS2CL_PART_ADD_PART_NOTIFY notice;
        // The part goes into the server's record, for later loads, and into a notice, for the
        // client that is already connected.
        notice.newParts = {parts.back()};
        OnServer().Notify(notice);
        Settle();
    }
    static MilitarySystem& Parts() { return Get<MilitarySystem>(); }
};

}  // namespace Standin
