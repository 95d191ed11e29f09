/*
 * Hands the stored requirement to the base list and adds a condition while a research is under
 * way. Show stores the requirement before it calls Refresh, as DoUpdateManufactureSetting reads it
 * from the field.
 */
#include "research/screens/tech/screen/TechRequirementList.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "research/tech/TechSystem.h"

ENGINE_COMPONENT(TechRequirementList);

void TechRequirementList::Show(const TableManager::ManufactureSetting* requirement) {
    HOTFIX(Show, requirement);
    _manufactureSetting = requirement;
    Refresh();
}

void TechRequirementList::DoUpdateManufactureSetting(std::vector<SpecialConditionType>& necessaryBuildingConditionTypes,
                                                     const TableManager::ManufactureSetting*& requirement) {
    HOTFIX(DoUpdateManufactureSetting, necessaryBuildingConditionTypes, requirement);
    requirement = _manufactureSetting;
    // The test is for any running level, not just one of the tech on show.
    if (auto* const research = GetSubsystem<TechSystem>(); research && research->UpgradingTechLevelId() > 0)
        necessaryBuildingConditionTypes.push_back(SpecialConditionType::ResearchingScheduleEmpty);
}
