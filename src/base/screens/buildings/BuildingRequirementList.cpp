/*
 * Supplies BaseRequirementList with the requirement row and, if a building job is running, with
 * one more condition. Show and Clear set both fields before Refresh, because the override reads
 * them.
 */
#include "base/screens/buildings/BuildingRequirementList.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "tables/base/ManufactureSettings.h"

ENGINE_COMPONENT(BuildingRequirementList);

void BuildingRequirementList::Show(const TableManager::ManufactureSetting* requirement) {
    HOTFIX(Show, requirement);
    _checkScheduleEmpty = true;
    _manufactureSetting = requirement;
    Refresh();
}

void BuildingRequirementList::Clear() {
    HOTFIX(Clear);
    // With the flag still set, a running job would add its condition even to an emptied list.
    _checkScheduleEmpty = false;
    _manufactureSetting = nullptr;
    Refresh();
}

void BuildingRequirementList::DoUpdateManufactureSetting(
    std::vector<SpecialConditionType>& necessaryBuildingConditionTypes,
    const TableManager::ManufactureSetting*& requirement) {
    HOTFIX(DoUpdateManufactureSetting, necessaryBuildingConditionTypes, requirement);
    // Handed over before the return below, so the requirement is passed on even without the
    // building subsystem.
    requirement = _manufactureSetting;
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!_checkScheduleEmpty || !buildings) return;
    // A job whose UId is 0 counts as no job.
    if (const auto& job = buildings->CurrentWorkingInfo().ScheduleInfo; job && job->UId > 0)
        necessaryBuildingConditionTypes.push_back(SpecialConditionType::BuildingScheduleEmpty);
}
