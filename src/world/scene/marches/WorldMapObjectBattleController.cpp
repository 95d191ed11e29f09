/*
 * Turns the combat units of a tile into ship models and a battle bar. HandleBattleInfo sorts the
 * fleets by side, HandleMapBattleShip reduces them to a few models for each type, and the tile's
 * ship group receives both sides together with the bar, which is made just while the tile is in
 * sight. An empty battle goes to Clear. The visibility callbacks use _battleInfoView to tell
 * whether there is something to build or remove.
 */
#include "world/scene/marches/WorldMapObjectBattleController.h"

#include <algorithm>
#include <cmath>

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "world/map/TileInfo.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/marches/WorldMapShipModel.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/WorldMapObject.h"

using GameLogic::CampType;

ENGINE_COMPONENT(WorldMapObjectBattleController);

namespace {

/// How many ships are seen of so many fleets.
int MostShipsFor(std::size_t fleets) {
    constexpr std::array<std::size_t, 5> MoreThan{11, 21, 41, 81, 161};
    // Up to 6 fleets count one to one; beyond that the number grows by one with each threshold
    // passed. So 11 fleets give 6 ships, 12 give 7, 25 give 8, and 162 or more give the limit of
    // 11.
    return std::min(int(fleets), 6) + int(std::ranges::count_if(MoreThan, [fleets](auto n) { return fleets > n; }));
}

/// Whether he defends, or else his alliance does.
bool IsPlayerDefending(const WorldMapBattleInfo::Units& combats, const std::string& defenderName) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return false;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const alliance = alliances ? alliances->GuildInfo() : nullptr;
    bool isHisSide = defenderName == player->PlayerName().Value();
    for (const auto& unit : combats) {
        if (!unit) continue;
        const bool defends = unit->campType != int(CampType::Attacker);
        // The player's own unit settles it at once, even if his alliance fights on the other side.
        // A unit of his alliance just sets the flag, because his own may come later in the list.
        if (unit->u64PlayerId == player->PlayerId().Value()) return defends;
        isHisSide |= defends && alliance && unit->packGuildId == alliance->GuildId;
    }
    return isHisSide;
}

}  // namespace

void WorldMapObjectBattleController::HandleBattleInfo(const WorldMapBattleInfo& info) {
    HOTFIX(HandleBattleInfo, info);
    HandleBattleInfo(info.CombatUnit, info.AttackerName, info.DefenderName, info.AttackerFlag, info.DefenderFlag);
}

void WorldMapObjectBattleController::HandleBattleInfo(const WorldMapBattleInfo::Units& combats,
                                                      const std::string& attackerName, const std::string& defenderName,
                                                      const Flag& attackerFlag, const Flag& defenderFlag) {
    HOTFIX(HandleBattleInfo, combats, attackerName, defenderName, attackerFlag, defenderFlag);
    if (combats.empty()) return Clear();
    std::vector<CombatFleetBind> attackers, defenders;
    for (const auto& unit : combats) {
        if (!unit || !unit->army) continue;
        const bool attacks = unit->campType == int(CampType::Attacker);
        for (const auto& fleet : unit->army->fleets) {
            CombatFleetBind& added = (attacks ? attackers : defenders).emplace_back();
            added.campType = attacks ? CampType::Attacker : CampType::Defender;
            added.playerName = unit->army->playerName;
            added.shipId = fleet->shipId;
            added.fleetSize = fleet->fleetSize;
        }
    }
    std::vector<std::shared_ptr<WorldMapShipModel>> models;
    HandleMapBattleShip(CampType::Attacker, attackers, models);
    HandleMapBattleShip(CampType::Defender, defenders, models);

    const bool isVisible = worldMapObject->IsVisible();
    const WorldSceneEntry* const entry = worldMapObject->worldSceneEntry;
    // A bar that is already there is reused. Out of sight the pointer below is null, and the ships
    // are updated without it.
    if (isVisible && !_battleInfoView && entry && entry->uiController)
        _battleInfoView = entry->uiController->CreateBattleInfo(*worldMapObject->InfoPos());
    WorldMapBattleInfoView* const bar = isVisible ? _battleInfoView.Get() : nullptr;
    // An existing group is kept, so its ships can go on from their places instead of starting
    // anew.
    WorldMapShipBattleGroup* const ships = ShipGroup() ? ShipGroup() : MakeShipGroup();
    if (ships) ships->InitControl(std::move(models), bar);
    if (!bar) return;
    bar->InitView(attackerName, defenderName, attackerFlag, defenderFlag);
    bar->ColorFor(IsPlayerDefending(combats, defenderName));
}

void WorldMapObjectBattleController::HandleMapBattleShip(CampType camp, const std::vector<CombatFleetBind>& fleets,
                                                         std::vector<std::shared_ptr<WorldMapShipModel>>& models) {
    HOTFIX_STATIC(WorldMapObjectBattleController, HandleMapBattleShip, camp, fleets, models);
    for (int type = int(EShipType::ESubmarine); type <= int(EShipType::EBattleShip); ++type) {
        CombatFleetBind all;
        all.campType = camp;
        int count = 0;
        for (const CombatFleetBind& fleet : fleets) {
            if (fleet.shipType() != type) continue;
            ++count;
            all.fleetSize += fleet.fleetSize;
        }
        // Without fleets this is 0 / 0, a NaN in doubles; it goes unused because a count of 0
        // gives no ships.
        const double share = double(count) / double(fleets.size());
        // Rounding up leaves at least one ship to a type that is present. With 12 fleets, 3 of
        // them of this type, 7 * 0.25 = 1.75 becomes 2. The sum over the types may thus exceed
        // MostShipsFor.
        const int ships = count == 0 ? 0 : int(std::ceil(MostShipsFor(fleets.size()) * share));
        for (int ship = 1; ship <= ships; ++ship) {
            auto& model = *models.emplace_back(std::make_shared<WorldMapShipModel>());
            model.campType = camp;
            model.ShipType = EShipType(type);
            // The same camp, type and ship give the same number on every call, which lets the ship
            // group match new models to the ships it shows. There are at most 11 ships of a type,
            // far fewer than the 1000 numbers between two types.
            model.serialIdx = int(camp) * 10000 + type * 1000 + ship;
            // The group sums the totals of a side over its models, so a second copy would count
            // the fleets twice.
            if (ship == 1) model.combatFleet.push_back(all);
        }
    }
}

WorldMapShipBattleGroup* WorldMapObjectBattleController::ShipGroup() const {
    HOTFIX(ShipGroup);
    // Inactive groups are found too. One that is already ending would refuse InitControl, so it is
    // passed over.
    for (auto* const group : GetObject().GetAllInChildren<WorldMapShipBattleGroup>(Engine::Inactive::Include))
        if (!group->isDestroy()) return group;
    return nullptr;
}

WorldMapShipBattleGroup* WorldMapObjectBattleController::MakeShipGroup() {
    HOTFIX(MakeShipGroup);
    const auto* const shared = WorldSceneSharedResourceManager::Instance();
    WorldMapShipBattleGroup* const made =
        shared && shared->shipFactory ? shared->shipFactory->GetBattleGroup() : nullptr;
    if (!made) return nullptr;
    Engine::Transform& place = made->GetTransform();
    place.SetParent(&GetTransform());
    // The local values are set after the parent, as they are measured from it.
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(Engine::Vector3::One());
    return made;
}

void WorldMapObjectBattleController::Clear() {
    HOTFIX(Clear);
    if (_battleInfoView) _battleInfoView->DoRelease();
    // Emptied so that the next HandleBattleInfo makes a new bar.
    _battleInfoView = nullptr;
    if (WorldMapShipBattleGroup* const ships = ShipGroup()) ships->DoRelease();
}

void WorldMapObjectBattleController::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    // With a bar in place the battle is already on show, and nothing is built again.
    if (!_battleInfoView && worldMapObject->TileInfo()) HandleBattleInfo(worldMapObject->TileInfo()->BattleInfo());
}

void WorldMapObjectBattleController::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    // Ships that came while the tile was out of sight have no bar, and they stay.
    if (_battleInfoView) Clear();
}
