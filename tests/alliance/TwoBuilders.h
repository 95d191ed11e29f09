/*
 * Lets tests of alliance buildings act on the server and on two clients, then checks that the two
 * sides agree. Build goes the way of a player, through a request from a client that the server may
 * refuse, while Raise changes the server's state directly. Both settle the clients before they
 * return. Wait ends in a comparison of buildings, research and attributes, so a test that lets
 * time pass also checks that neither client has drifted from the server.
 */
#pragma once

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/system/GuildSystem.h"
#include "tools/standin/SameAttributes.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "world/fleets/TwoFleets.h"

namespace Standin {

/// Ann and Bob with the buildings and the research of an alliance.
class TwoBuilders : public TwoFleets {
protected:
    static constexpr int Fort = 100001, Depot = 100002, AttackTower = 100005, Facility = 100011, Base = 200001,
                         Wonder = 300001;
    static constexpr int CombinedArms = 300003, RallySignals = 300004, Strongholds = 300005;
    static constexpr int AttackBonus = 2001, DefenceBonus = 2002;  // types of abilities

    static GuildBuildingSystem& Buildings() { return Get<GuildBuildingSystem>(); }
    static GuildTechSystem& Research() { return Get<GuildTechSystem>(); }
    static float Bonus(int type = AttackBonus) { return Me().GetAbilityValue(type, 0); }
    // AllianceOf gives null for a player without an alliance, so Ann must have joined one before
    // this is called.
    Alliance& Gulls() { return *AllianceOf(Ann()); }
    static const Territory::BuildingRow& Row(int buildingId) {
        return *TableManager::WorldBuildingSettings::Get(buildingId);
    }

    /// The buildings of a test stand around it.
    Square Site(int buildingId) { return Kingdom::Of(server).FreePlaceNear({215, 200, Row(buildingId).Size}); }
    /// Ann orders it, and the alliance pays.
    EErrorCode Build(int buildingId, const Square& place) {
        // No gold is offered here. A test that pays in gold calls RequestBuild itself with true
        // and a price.
        Buildings().RequestBuild(buildingId, place.x, place.y, false, 0);
        SettleBoth();
        return Refusal();
    }
    /// The server puts it there, complete.
    MapBuilding& Raise(Alliance& alliance, int buildingId) {
        const Square place = Site(buildingId);
        MapBuilding& building = Territory::Erect(alliance, Row(buildingId), place.x, place.y);
        // Erect alone leaves a building site. Mending it by the full hit points of its row is what
        // completes it.
        Territory::Mend(server, building, Row(buildingId).HP);
        SettleBoth();
        return building;
    }
    /// For the server alone.
    void Wait(int seconds) {
        Jump(seconds);
        SettleBoth();
        ExpectSameWorks();
    }

    /// Both clients know their alliance's buildings, its research and their attributes as the server does.
    void ExpectSameWorks() {
        ExpectSameWorks(Ann(), Buildings());
        ExpectSameWorks(Bob(), bob.Get<GuildBuildingSystem>());
    }

private:
    static void ExpectSameWorks(Player& player, GuildBuildingSystem& buildings) {
        SCOPED_TRACE(std::string(ProfileOf(player).Name));
        ExpectSameAttributes(*buildings.GetOtherSystem<PlayerSystem>(), player);
        const Alliance* const alliance = AllianceOf(player);
        std::vector<GuildBuildingSystem::Building> known;
        buildings.GetAllBuildingInfos(known);
        // A client may still hold a base that others have taken, with no hit points left, while
        // the server no longer counts it for this alliance. Such entries must go before the sizes
        // are compared.
        std::erase_if(known, [](const auto& it) { return it->BuildingId == Base && it->RestHp() == 0; });  // lost
        // Without an alliance the client must know no building, and the return below keeps the
        // null pointer out of the loops. A failed ASSERT leaves just this helper, so the other
        // client is still compared.
        ASSERT_EQ(known.size(), alliance ? Territory::BuildingsOf(*alliance).size() : 0);
        if (!alliance) return;
        for (const MapBuilding* const kept : Territory::BuildingsOf(*alliance)) {
            const auto building = buildings.GetGuildBuildingInfo(kept->areaObjId.Value());
            ASSERT_TRUE(building);
            EXPECT_EQ(building->BuildingId, kept->buildingId);
            // The server's record goes through GuildBuildingTileInfo first, because the raw state
            // number alone does not tell which state a client shows.
            EXPECT_EQ(building->State, GuildBuildingTileInfo(*kept).State);
            EXPECT_EQ(building->Hp, kept->restHp);
            EXPECT_EQ(building->IsActive, kept->isActive);
        }
        for (const auto& kept : alliance->Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies) {
            const auto tech = buildings.GetOtherSystem<GuildTechSystem>()->GuildTech().Get(kept->techId);
            ASSERT_TRUE(tech);
            EXPECT_EQ(tech->level, kept->level);
            EXPECT_EQ(tech->energy, kept->energy);
        }
    }
};

}  // namespace Standin
