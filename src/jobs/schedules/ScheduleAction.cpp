/*
 * Decides where a tap on the schedule bar leads and moves the camera or opens a window there. Most
 * kinds of job have one fixed target, but for construction the target is searched for: first along
 * the requirements of the headquarters, then over all spaces in table order. ClickBuildingSchedule
 * joins both searches and weighs the result against the areas that can be unlocked. Throughout, 0
 * stands for "nothing found".
 */
#include "jobs/schedules/ScheduleAction.h"

#include <set>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

namespace {

/// These are never proposed.
constexpr int s_specialSpaceList[] = {7, 26, 36};

/// Requirements may name each other, so each building is looked at once.
int FirstThatCanRise(const BuildingSystem& port, int buildingID, std::set<int>& visited) {
    // The set is shared by the whole search, so requirements that form a circle end here, and a
    // building reached by two ways is not searched twice.
    if (!visited.insert(buildingID).second) return 0;
    if (port.IsBuildingAllConditionPassed(buildingID)) return buildingID;
    const auto* const building = TableManager::BuildingSettings::Get(buildingID);
    // The row wanted is that of the level after the highest one owned: at level 4 it is the row
    // for 5. Without such a row the building has nothing left to wait for, and this branch ends
    // with 0.
    const auto* const next =
        building ? building->GetBuildingLevelUpSetting(port.GetMaxBuildingLevel(buildingID) + 1) : nullptr;
    if (!next) return 0;
    for (const auto* const required : next->RequireBuildingList()) {
        // Value1 is the required building and Value2 its level. A requirement already met is
        // skipped: level 5 owned against 5 required needs no work.
        if (port.GetMaxBuildingLevel(required->Value1) >= required->Value2) continue;
        // The search goes down into one requirement before it tries the next, so the first hit in
        // the order of the list wins, however deep it lies.
        if (const int found = FirstThatCanRise(port, required->Value1, visited)) return found;
    }
    return 0;
}

}  // namespace

void ScheduleAction::GotoBuilding(int buildingID) {
    HOTFIX_STATIC(ScheduleAction, GotoBuilding, buildingID);
    MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(buildingID, true, true, UIName::BuildingFocusUI);
}

void ScheduleAction::GotoSpace(int spaceID) {
    HOTFIX_STATIC(ScheduleAction, GotoSpace, spaceID);
    MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(spaceID, true, true, UIName::BuildingFocusUI);
}

void ScheduleAction::Goto(EScheduleType type) {
    HOTFIX_STATIC(ScheduleAction, Goto, type);
    switch (type) {
        case EScheduleType::eCity_Building_Work:
            return ClickBuildingSchedule();
        case EScheduleType::eResearch:
            return GotoBuilding(ConstantDefine::TechCenterId);
        case EScheduleType::eFix_Ship:
            return GotoBuilding(ConstantDefine::MaintenanceId);
        case EScheduleType::eHide_Army:
            return GotoBuilding(ConstantDefine::ShelterId);
        case EScheduleType::ePowerTower_Building:
            // This kind opens its window directly instead of moving the camera.
            return UIManager::Instance()->Show(UIName::PowerTowerMainUI, std::make_shared<PowerTowerEquipUiInitData>(
                                                                             ConstantDefine::MainPowerTowerSpaceId));
        default:
            return;
    }
}

void ScheduleAction::ClickBuildingSchedule() {
    HOTFIX_STATIC(ScheduleAction, ClickBuildingSchedule);
    const auto* const port = GetSubsystem<BuildingSystem>();
    if (!port) return;
    const std::vector<int>& unlockable = port->UnlockableAreaIds();
    const int buildingID = GetManufactureBuildingID(*port, ConstantDefine::HeadquarterId);
    // The wider search runs only when nothing on the way to the headquarters can rise.
    const int spaceID = buildingID != 0 ? port->GetMainSpaceId(buildingID) : GetPassedSpaceId(*port);
    const auto* const space = TableManager::BuildingCitySettings::Get(spaceID);

    // Without a space to propose, the first unlockable area is shown, or a hint when there is
    // none. A space inside an unlockable area leads to that area: with areas 3 and 5 unlockable, a
    // space in area 5 moves the camera to area 5. The binary search needs the ids in ascending
    // order. Only then is the building or the space itself opened.
    if (!space && unlockable.empty())
        HintManager::PushHintMessage("{MainUI_AllMaxBuilding}");
    else if (!space)
        MainSceneUtility::MoveCameraToAreaByAreaID(unlockable.front());
    else if (std::ranges::binary_search(unlockable, space->AreaNumber))
        MainSceneUtility::MoveCameraToAreaByAreaID(space->AreaNumber);
    else if (buildingID != 0)
        GotoBuilding(buildingID);
    else
        GotoSpace(spaceID);
}

int ScheduleAction::GetManufactureBuildingID(const BuildingSystem& buildingSystem, int buildingID) {
    HOTFIX_STATIC(ScheduleAction, GetManufactureBuildingID, buildingSystem, buildingID);
    // A fresh set for each call, since marks left from an earlier search would hide buildings.
    std::set<int> visited;
    return FirstThatCanRise(buildingSystem, buildingID, visited);
}

int ScheduleAction::GetPassedSpaceId(const BuildingSystem& buildingSystem) {
    HOTFIX_STATIC(ScheduleAction, GetPassedSpaceId, buildingSystem);
    for (const auto& row : TableManager::BuildingCitySettings::GetAll()) {
        if (std::ranges::count(s_specialSpaceList, row.SpaceID) > 0) continue;
        const auto space = buildingSystem.GetSpaceInfo(row.SpaceID);
        if (!space || space->IsPowerTowerSpace() || !buildingSystem.IsSpaceConditionPassed(row.SpaceID)) continue;
        const auto* const next = space->BuildingInfo->NextBuildingLevelUpSetting;
        // An empty space qualifies without a look at the next level. An occupied one needs a next
        // level whose conditions are met, so a building without a further level is passed over.
        if (space->BuildingInfo->TableId == 0 || (next && buildingSystem.IsBuildingLevelSettingConditionPassed(*next)))
            return row.SpaceID;
    }
    return 0;
}
