// What others ask about the home port.

#include "base/model/BuildingSystem.h"
#include "engine/script/Hotfix.h"
#include "tables/GameSources.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"

// Gives null for an id that is not in the map, so callers must test the result. Both calls to
// GetAllSpaceInfo must refer to the same map, because the iterator found in one is compared with
// the end of the other.
BuildingSystem::Space BuildingSystem::GetSpaceInfo(int spaceId) const {
    HOTFIX(GetSpaceInfo, spaceId);
    const auto found = GetAllSpaceInfo().find(spaceId);
    return found == GetAllSpaceInfo().end() ? nullptr : found->second;
}

// Null when the space is unknown, so one test by the caller covers a missing space and a missing
// building record.
std::shared_ptr<BuildingInfo> BuildingSystem::GetBuildingInfo(int spaceId) const {
    HOTFIX(GetBuildingInfo, spaceId);
    const Space space = GetSpaceInfo(spaceId);
    return space ? space->BuildingInfo : nullptr;
}

bool BuildingSystem::IsAreaUnlocked(int areaId) const {
    HOTFIX(IsAreaUnlocked, areaId);
    // Needs _unlockedAreaIds in ascending order; a binary search over an unsorted list can miss an
    // id that is there.
    return std::ranges::binary_search(_unlockedAreaIds, areaId);
}

bool BuildingSystem::IsSpaceUnlocked(int spaceId) const {
    HOTFIX(IsSpaceUnlocked, spaceId);
    const auto* const setting = TableManager::BuildingCitySettings::Get(spaceId);
    // The first area counts as unlocked even if it is not in the list. A space without a setting
    // counts as locked.
    return setting && (setting->AreaNumber == FirstAreaId || IsAreaUnlocked(setting->AreaNumber));
}

bool BuildingSystem::HasAnyBuildingInArea(int areaId) const {
    HOTFIX(HasAnyBuildingInArea, areaId);
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (space->SpaceSetting && space->SpaceSetting->AreaNumber == areaId && !space->IsPowerTowerSpace() &&
            space->BuildingInfo->TableId > 0)
            return true;
    return false;
}

// The level is kept in AdditionalInfo. A result of -1 means that no space holds the building,
// which differs from a building at level 0.
int BuildingSystem::GetMaxBuildingLevel(int buildingId) const {
    HOTFIX(GetMaxBuildingLevel, buildingId);
    int highest = -1;
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (space->BuildingInfo->TableId == buildingId)
            highest = std::max(highest, space->BuildingInfo->AdditionalInfo);
    return highest;
}

// Equal levels go to the lowest space id, whatever order the map has: level 5 on spaces 7 and 3
// gives space 3. Null if no space holds the building.
BuildingSystem::Space BuildingSystem::GetMaxBuildingLevelSapce(int buildingId) const {
    HOTFIX(GetMaxBuildingLevelSapce, buildingId);
    const int highest = GetMaxBuildingLevel(buildingId);
    Space best;
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (space->BuildingInfo->TableId == buildingId && space->BuildingInfo->AdditionalInfo == highest &&
            (!best || spaceId < best->SpaceId))
            best = space;
    return best;
}

void BuildingSystem::GetSpaceInfoByBuildingId(int buildingId, std::vector<Space>& list, bool checkLevel) const {
    HOTFIX(GetSpaceInfoByBuildingId, buildingId, list, checkLevel);
    // Cleared before the id is tested, so a bad id leaves an empty list and not the results of an
    // earlier call.
    list.clear();
    // Without this, an id of 0 would match spaces whose TableId is 0, which HasAnyBuildingInArea
    // takes as not built on.
    if (buildingId < 1) return;
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (space->BuildingInfo->TableId == buildingId && (!checkLevel || space->BuildingInfo->AdditionalInfo != 0))
            list.push_back(space);
}

int BuildingSystem::GetMainSpaceId(int buildingId) const {
    HOTFIX(GetMainSpaceId, buildingId);
    const std::vector<int> spaceIds = TableManager::AvailableBuildingSettings::GetAvailableSpaceIdList(buildingId);
    // The maximum of an empty range is undefined, so this must come first.
    if (spaceIds.empty()) return 0;
    // Compares spaces by the level found there, with 0 for a missing record. The first of equals
    // wins: levels 2, 4 and 4 give the second space.
    return std::ranges::max(spaceIds, {}, [this](int spaceId) {
        const auto building = GetBuildingInfo(spaceId);
        return building ? building->AdditionalInfo : 0;
    });
}

int BuildingSystem::BuildingPower() const {
    HOTFIX(BuildingPower);
    int power = 0;
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (const auto* const level = space->BuildingInfo->BuildingLevelUpSetting; level && !space->IsPowerTowerSpace())
            power += level->BasePower;
    return power;
}

bool BuildingSystem::IsBuildingLevelSettingConditionPassed(const TableManager::BuildingLevelUpSetting& setting) const {
    HOTFIX(IsBuildingLevelSettingConditionPassed, setting);
    // Value1 is a building id and Value2 its least level. An absent building counts as -1 and so
    // fails even a required level of 0; an empty list passes.
    return std::ranges::all_of(setting.RequireBuildingList(), [this](const auto* required) {
        return GetMaxBuildingLevel(required->Value1) >= required->Value2;
    });
}

bool BuildingSystem::IsBuildingConditionPassed(int buildingId) const {
    HOTFIX(IsBuildingConditionPassed, buildingId);
    const auto* const building = TableManager::BuildingSettings::Get(buildingId);
    if (!building) return false;
    // An absent building gives -1, which is raised to 0, so level 1 is looked up; one at level 4
    // looks up level 5. Without a setting for that level the answer is false.
    const auto* const next = building->GetBuildingLevelUpSetting(std::max(GetMaxBuildingLevel(buildingId), 0) + 1);
    return next && IsBuildingLevelSettingConditionPassed(*next);
}

bool BuildingSystem::IsSpaceConditionPassed(int spaceId) const {
    HOTFIX(IsSpaceConditionPassed, spaceId);
    const auto* const setting = TableManager::BuildingCitySettings::Get(spaceId);
    return setting && !TableManager::FirstUnmet(setting->ConditionSettins(), UsedSystem());
}

bool BuildingSystem::IsBuildingAllConditionPassed(int buildingId) const {
    HOTFIX(IsBuildingAllConditionPassed, buildingId);
    // With no available space the id is 0, and the answer is false if the tables have no space 0.
    return IsBuildingConditionPassed(buildingId) && IsSpaceConditionPassed(GetMainSpaceId(buildingId));
}
