// What the player asks of his builders, and what is checked before.

#include "account/sdk/AppEvent.h"
#include "base/model/BuildingSystem.h"
#include "engine/script/Hotfix.h"
#include "items/MaterialCheck.h"
#include "items/WorkingFormula.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "tables/GameSources.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"

using TableManager::ManufactureSetting;

namespace {

template <class Request>
std::shared_ptr<Request> RequestFor(int spaceId) {
    auto request = std::make_shared<Request>();
    request->spaceId = spaceId;
    return request;
}

// Null for an unknown building; CheckConditions turns that null into TableSettingError, so callers
// pass it on untested.
const ManufactureSetting* RequirementToConstruct(int buildingId) {
    const auto* const building = TableManager::BuildingSettings::Get(buildingId);
    return building ? building->RequirementSetting() : nullptr;
}

}  // namespace

void BuildingSystem::LoadAllSpaceInfo() {
    HOTFIX(LoadAllSpaceInfo);
    Load<Wire::MSG_CL2GS_LOAD_SPACE_REQUEST>();
}

void BuildingSystem::SendQuerySpaceInfo(int spaceId) {
    HOTFIX(SendQuerySpaceInfo, spaceId);
    Load(RequestFor<Wire::MSG_CL2GS_QUERY_SPACE_REQUEST>(spaceId));
}

void BuildingSystem::SendUnlockArea(int areaId) {
    HOTFIX(SendUnlockArea, areaId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_CITY_RECEIVE_AREA_REQUEST>();
    request->cityAreaId = areaId;
    SendAndShowLoadingMask(request);
}

bool BuildingSystem::SendConstructBuilding(int spaceId, int buildingId, BuildRequestResult& result) {
    HOTFIX(SendConstructBuilding, spaceId, buildingId, result);
    // A busy queue is reported before anything else, so the player does not hear of missing
    // materials while the builders could not start anyway. When this gives anything but Success,
    // nothing is sent and result holds the reason.
    result = IsWorking() ? BuildRequestResult::QueueNotEmpty : CheckWork(RequirementToConstruct(buildingId));
    if (result != BuildRequestResult::Success) return false;
    const auto request = RequestFor<Wire::MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST>(spaceId);
    request->buildingId = buildingId;
    SendAndShowLoadingMask(request);
    return true;
}

bool BuildingSystem::SendUpgradeBuilding(int spaceId, BuildRequestResult& result) {
    HOTFIX(SendUpgradeBuilding, spaceId, result);
    const auto building = GetBuildingInfo(spaceId);
    // The order matters: the last branch reads the next level's setting, which the second has
    // shown to exist. A building with no next level ends as DataError.
    if (IsWorking())
        result = BuildRequestResult::QueueNotEmpty;
    else if (!building || !building->NextBuildingLevelUpSetting)
        result = BuildRequestResult::DataError;
    else
        result = CheckWork(building->NextBuildingLevelUpSetting->RequirementSetting());
    if (result != BuildRequestResult::Success) return false;
    SendAndShowLoadingMask(RequestFor<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>(spaceId));
    return true;
}

bool BuildingSystem::SendDemolishBuilding(int spaceId) {
    HOTFIX(SendDemolishBuilding, spaceId);
    const Space space = GetSpaceInfo(spaceId);
    // A refusal carries no reason here, unlike constructing and upgrading. A space without a
    // setting counts as not removable.
    if (IsWorking() || !space || !space->SpaceSetting || !space->SpaceSetting->Removable) return false;
    SendAndShowLoadingMask(RequestFor<Wire::MSG_CL2GS_REMOVE_BUILDING_REQUEST>(spaceId));
    return true;
}

void BuildingSystem::SendFinishInstantly() {
    HOTFIX(SendFinishInstantly);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST>());
}

bool BuildingSystem::SendFreeFinish() {
    HOTFIX(SendFreeFinish);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Empty while no work has a schedule, which the next line tests before the remaining time is
    // read.
    const auto& schedule = _currentWorkingInfo.ScheduleInfo;
    if (!GetOtherSystem<ScheduleSystem>() || !player || !schedule) return false;
    // An equal time still passes: with 300 free, work with 300 left is finished and work with 301
    // left is not.
    if (schedule->RemainingTime() > player->FreeSpeedUpTime().Value()) return false;
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_FREE_FINISH_BUILDING_REQUEST>());
    return true;
}

void BuildingSystem::SendCancelWork() {
    HOTFIX(SendCancelWork);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_CANCEL_BUILDING_REQUEST>());
}

bool BuildingSystem::SendConstructBuildingFinishAtOnce(int spaceId, int buildingId, bool isVipFree,
                                                       BuildRequestResult& result) {
    HOTFIX(SendConstructBuildingFinishAtOnce, spaceId, buildingId, isVipFree, result);
    const auto request = RequestFor<Wire::MSG_CL2GS_CONSTRUCT_BUILDING_FINISH_AT_ONCE_REQUEST>(spaceId);
    request->buildingId = buildingId;
    request->isVipFree = isVipFree;
    // The request is filled in beforehand because BuyAtOnce sends it itself, and only after its
    // checks pass. The building id goes along for the spending event. IsWorking and CheckWork take
    // no part in this way of building.
    result = BuyAtOnce(RequirementToConstruct(buildingId), isVipFree, buildingId, request);
    return result == BuildRequestResult::Success;
}

bool BuildingSystem::SendLevelUpBuildingFinishAtOnce(int spaceId, bool isVipFree, BuildRequestResult& result) {
    HOTFIX(SendLevelUpBuildingFinishAtOnce, spaceId, isVipFree, result);
    const auto request = RequestFor<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_FINISH_AT_ONCE_REQUEST>(spaceId);
    request->isVipFree = isVipFree;
    const auto building = GetBuildingInfo(spaceId);
    // The requirement is read from the next level, so a building without one cannot get as far as
    // BuyAtOnce. Here the space id, not the building id, becomes the content id of the spending
    // event.
    if (!building || !building->BuildingSetting || !building->NextBuildingLevelUpSetting)
        result = BuildRequestResult::DataError;
    else
        result = BuyAtOnce(building->NextBuildingLevelUpSetting->RequirementSetting(), isVipFree, spaceId, request);
    return result == BuildRequestResult::Success;
}

void BuildingSystem::SendRemoveBuildingFinishAtOnce(int spaceId, bool isVipFree) {
    HOTFIX(SendRemoveBuildingFinishAtOnce, spaceId, isVipFree);
    const auto request = RequestFor<Wire::MSG_CL2GS_REMOVE_BUILDING_FINISH_AT_ONCE_REQUEST>(spaceId);
    request->isVipFree = isVipFree;
    SendAndShowLoadingMask(request);
}

// Success also means that the requirement is not null. CheckWork and BuyAtOnce rely on this when
// they use the pointer afterwards, so the null test must stay first.
BuildRequestResult BuildingSystem::CheckConditions(const ManufactureSetting* requirement) const {
    if (!requirement) return BuildRequestResult::TableSettingError;
    return TableManager::FirstUnmet(requirement->GetConditionList(), UsedSystem())
               ? BuildRequestResult::ConditionCheckFailed
               : BuildRequestResult::Success;
}

// Conditions are tested before materials, so a player who fails both is told of the condition.
BuildRequestResult BuildingSystem::CheckWork(const ManufactureSetting* requirement) const {
    if (const auto result = CheckConditions(requirement); result != BuildRequestResult::Success) return result;
    // CheckMaterials takes this as an output, and it is read only when that call fails, to choose
    // between the two results.
    EItemType lacking{};
    if (MaterialCheck::CheckMaterials(requirement->GetMeterialList(), lacking, UsedSystem()))
        return BuildRequestResult::Success;
    // Relies on the resource types lying together in the enum, from eFOOD to eURANIUM. A type
    // inserted between them would be reported as MaterialNotEnough, one outside them as
    // ItemNotEnough.
    const bool isResource = lacking >= EItemType::eFOOD && lacking <= EItemType::eURANIUM;
    return isResource ? BuildRequestResult::MaterialNotEnough : BuildRequestResult::ItemNotEnough;
}

BuildRequestResult BuildingSystem::BuyAtOnce(const ManufactureSetting* requirement, bool isVipFree, int contentId,
                                             std::shared_ptr<Protocol::Object> request) {
    if (const auto result = CheckConditions(requirement); result != BuildRequestResult::Success) return result;
    // Free use skips the price formula altogether, and a cost of 0 then passes the gold test
    // below.
    const int cost =
        isVipFree ? 0 : WorkingFormula::FinishAtOnceGold(AttributeType::WorkBonusBuilding, *requirement, UsedSystem());
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Without a player system the gold counts as 0, so only a free order goes through. Exactly
    // enough is enough: a cost of 50 passes with 50 gold and fails with 49.
    if (cost > (player ? player->Gold().Value() : 0)) return BuildRequestResult::GoldNotEnough;
    // Gives the request away, so it must not be used after this line.
    SendAndShowLoadingMask(std::move(request));
    // Logged only once the request has gone out, and not for free orders, so refused or free work
    // does not appear as spending.
    if (cost > 0) OrvSdk::Facebook::AppEvent::LogSpendCreditsEvent("", std::to_string(contentId), "time", cost);
    return BuildRequestResult::Success;
}
