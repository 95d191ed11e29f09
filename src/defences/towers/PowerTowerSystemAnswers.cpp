// What the server tells of the power towers.

#include "app/CommonNames.h"
#include "base/model/BuildingSystem.h"
#include "core/log/Debug.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ScheduleEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"

namespace {

bool IsAccepted(const auto& response) {
    return response.nResult == EErrorCode::eEC_Success;
}

// Two result codes both mean a shortage of stones here, so the build and transform answers test
// them as one.
bool LacksStones(const auto& response) {
    return response.nResult == EErrorCode::eEC_PowerStone_NotEnough ||
           response.nResult == EErrorCode::eEC_Manufacture_Insufficient_Material;
}

/// Logs a success that comes without the tower.
bool BringsTower(const auto& response) {
    // A refusal returns quietly; the log line is for a success whose tower is absent, which
    // callers must not dereference.
    if (!IsAccepted(response)) return false;
    if (!response.powerTower) Debug::LogError("The answer about a new power tower names none");
    return response.powerTower != nullptr;
}

std::string NameOf(const PowerTowerInfo& tower) {
    return tower.Setting() ? tower.Setting()->Name : "";
}

// Null covers both an answer without stones and an id that has no row in the tables, so callers
// make one check for the two cases.
const TableManager::ItemSetting* RowOfStones(const std::shared_ptr<Wire::ItemInfo>& stones) {
    return stones ? TableManager::ItemSettings::Get(stones->id) : nullptr;
}

void HintStonesReceived(const std::shared_ptr<Wire::ItemInfo>& stones) {
    if (const auto* const row = RowOfStones(stones))
        HintManager::PushHintMessage("{PowerTower_Divide}", {stones->amount.Value(), row->Name});
    else
        Debug::LogError("The answer names no power stones that the tables have");
}

}  // namespace

// The record must not be null: Change turns a null record away just as it does an unknown id, and
// the record is then dereferenced to build the tower.
PowerTowerSystem::Tower PowerTowerSystem::Take(const std::shared_ptr<Wire::PowerTowerInfo>& info) {
    if (const Tower held = Change(info)) return held;
    const Tower tower = _allPowerTowers.emplace_back(std::make_shared<PowerTowerInfo>(*info));
    // The list and the map share one object, so a change made through either is seen through both.
    // An entry has to be added to both or neither.
    _towersById[tower->Id()] = tower;
    BookIn(*tower);
    return tower;
}

PowerTowerSystem::Tower PowerTowerSystem::Change(const std::shared_ptr<Wire::PowerTowerInfo>& changes) {
    const Tower tower = changes ? GetPowerTowerInfo(changes->id) : nullptr;
    if (!tower) return nullptr;
    // The old effect is booked out before Update, while the tower still has the values under which
    // it was booked in. Reversed, a tower moved from a space into storage would no longer count as
    // placed, and its effect would stay in the attributes.
    BookOut(*tower);
    tower->Update(*changes);
    BookIn(*tower);
    return tower;
}

bool PowerTowerSystem::Drop(int id) {
    // This local pointer keeps the tower alive while its effect is booked out and both containers
    // let go of it.
    const Tower tower = GetPowerTowerInfo(id);
    if (!tower) return false;
    BookOut(*tower);
    std::erase(_allPowerTowers, tower);
    _towersById.erase(id);
    return true;
}

void PowerTowerSystem::OnReceivePowerTowerList(const Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE& response) {
    HOTFIX(OnReceivePowerTowerList, response);
    if (!IsAccepted(response)) return SetReady(true);
    // Both ids are cleared first, so a list in which no tower is being built leaves none in
    // production.
    _producingPowerTowerId = _scheduleId = NoId;
    for (const auto& info : response.powerTower) {
        // Take merges by id, so a list that arrives again updates the towers held instead of
        // doubling them. The one being built gives both production ids, the schedule's coming from
        // the record's uId.
        if (Take(info)->Status() != EPowerTowerStatus::eBUILDING) continue;
        _producingPowerTowerId = info->id;
        _scheduleId = info->uId;
    }
    CheckNewFlagCount();
    Publish();
    _state.Transit(InitState::Ready);
}

void PowerTowerSystem::OnReceiveBuildPowerTower(const Wire::MSG_GS2CL_BUILD_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveBuildPowerTower, response);
    // The shortage hint has to come before the next check, which returns on a refusal.
    if (LacksStones(response)) HintManager::PushHintMessage("{PowerTower_Produce_Info}");
    if (!BringsTower(response)) return;
    _producingPowerTowerId = Take(response.powerTower)->Id();
    _scheduleId = response.schedule ? response.schedule->uId.Value() : NoId;
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->AddOrUpdateSchedule(response.schedule);
    Publish();
}

void PowerTowerSystem::OnReceiveInstantBuildPowerTower(
    const Wire::MSG_GS2CL_INSTANT_BUILD_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveInstantBuildPowerTower, response);
    if (!BringsTower(response)) return;
    // The production ids stay as they are: a tower built instantly takes no schedule, and another
    // may be in production meanwhile.
    const Tower tower = Take(response.powerTower);
    Publish();
    HintManager::PushHintMessage("{PowerTower_Divide}", {1, NameOf(*tower)});
}

void PowerTowerSystem::OnReceiveCancelBuildPowerTower(
    const Wire::MSG_GS2CL_CANCEL_BUILD_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveCancelBuildPowerTower, response);
    if (!IsAccepted(response)) return;
    // The hint comes before Drop, so the player hears of the returned stones even when the tower
    // is not in the list.
    HintStonesReceived(response.powerStone);
    if (!Drop(response.id)) return;
    // The schedule is removed while _scheduleId still names it; the next line clears the id.
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->RemoveSchedule(_scheduleId);
    _producingPowerTowerId = _scheduleId = NoId;
    Publish();
}

void PowerTowerSystem::OnReceiveInstantFinishPowerTower(
    const Wire::MSG_GS2CL_INSTANT_FINISH_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveInstantFinishPowerTower, response);
    if (!IsAccepted(response)) return;
    // The end of the job, which follows, tells the listeners.
    if (const Tower tower = ProducingPowerTower()) tower->SetStatus(EPowerTowerStatus::eNONE);
    // This comes after the status change above, because ProducingPowerTower finds the tower by the
    // id that is cleared here.
    _producingPowerTowerId = _scheduleId = NoId;
}

void PowerTowerSystem::OnScheduleDueEvent(const NotifyDueScheduleEvent& event) {
    HOTFIX(OnScheduleDueEvent, event);
    const auto& schedule = event.scheduleInfo;
    // Jobs of other types fall due through the same event and are passed over.
    if (!schedule || schedule->Type != EScheduleType::ePowerTower_Building) return;
    // A mismatch is only logged; the tower in production is finished all the same.
    if (schedule->UId != _scheduleId)
        Debug::LogWarningFormat("powertower building scheduleId not match, {0}, {1}", _scheduleId, schedule->UId);
    // After an instant finish there is no producing tower left, so the completion hint is skipped,
    // and the event still refreshes the count and tells the listeners.
    if (const Tower tower = ProducingPowerTower()) {
        HintManager::PushHintMessage("{UI_Complete01}", {NameOf(*tower)});
        tower->SetStatus(EPowerTowerStatus::eNONE);
    }
    _producingPowerTowerId = _scheduleId = NoId;
    CheckNewFlagCount();
    Publish();
}

void PowerTowerSystem::OnReceivePlacePowerTower(const Wire::MSG_GS2CL_PLACE_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceivePlacePowerTower, response);
    if (!IsAccepted(response)) return;
    // A removed tower with an id below 1 means that none was displaced. The displaced and the
    // placed tower are both changed before the single Publish, so listeners do not meet two towers
    // on one space.
    const Tower displaced =
        response.removeTower && response.removeTower->id >= 1 ? Change(response.removeTower) : nullptr;
    const Tower placed = Change(response.placeTower);
    if (placed) {
        if (auto* const buildings = GetOtherSystem<BuildingSystem>(); buildings && response.playerCityBuilding)
            buildings->UpdateBuildingInfo(response.spaceId, *response.playerCityBuilding);
        HintManager::PushHintMessage("{PowerTower_Info11}", {NameOf(*placed)});
    }
    if (placed || displaced) Publish();
}

void PowerTowerSystem::OnReceiveRemovePowerTower(const Wire::MSG_GS2CL_REMOVE_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveRemovePowerTower, response);
    if (!IsAccepted(response) || !Change(response.removeTower)) return;
    // Nothing stands on the space any more, so the building system gets a record with id and level
    // 0.
    Wire::PlayerCityBuilding nothing;
    nothing.id = nothing.level = 0;
    if (auto* const buildings = GetOtherSystem<BuildingSystem>())
        buildings->UpdateBuildingInfo(response.spaceId, nothing);
    Publish();
}

void PowerTowerSystem::OnReceiveChargePowerTower(const Wire::MSG_GS2CL_CHARGE_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveChargePowerTower, response);
    if (response.nResult == EErrorCode::eEC_Item_Not_Enough) HintManager::PushHintMessage("{PowerTower_Charge_Info}");
    if (IsAccepted(response) && Change(response.tower)) Publish();
}

void PowerTowerSystem::OnReceiveDecomposePowerTower(const Wire::MSG_GS2CL_DECOMPOSE_POWER_TOWER_RESPONSE& response) {
    HOTFIX(OnReceiveDecomposePowerTower, response);
    if (!IsAccepted(response)) return;
    if (Drop(response.id)) Publish();
    // The stones are reported even if the tower was unknown and nothing was published.
    HintStonesReceived(response.powerStone);
}

void PowerTowerSystem::OnReceiveTransformPowerStone(const Wire::MSG_GS2CL_TRANSFORM_POWER_STONE_RESPONSE& response) {
    HOTFIX(OnReceiveTransformPowerStone, response);
    if (IsAccepted(response)) return HintStonesReceived(response.powerStone);
    // Refusals for other reasons than a shortage end here without a hint.
    if (!LacksStones(response) && response.nResult != EErrorCode::eEC_Item_Not_Enough) return;
    if (const auto* const row = RowOfStones(response.powerStone))
        HintManager::PushHintMessage("{PowerTower_Produce_Info}", {row->Name, row->Name});
}

void PowerTowerSystem::OnReceiveModifyPowerTowerNewflag(
    const Wire::MSG_GS2CL_MODIFY_POWER_TOWER_NEWFLAG_RESPONSE& response) {
    HOTFIX(OnReceiveModifyPowerTowerNewflag, response);
    if (!IsAccepted(response)) return;
    // Ids that are not in the list are skipped. The count is worked out again in either case, but
    // listeners are told only if at least one tower was found.
    bool isAnyKnown = false;
    for (const int id : response.id) {
        const Tower tower = GetPowerTowerInfo(id);
        if (!tower) continue;
        tower->SetIsNew(false);
        isAnyKnown = true;
    }
    CheckNewFlagCount();
    if (isAnyKnown) Publish();
}
