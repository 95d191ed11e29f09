/*
 * Ties a space's id to its table rows and to the building on it. SetSpaceId loads the rows, and
 * IsPowerTowerSpace derives from them which table the building's id belongs to. The id must
 * therefore be set before a building is created or updated.
 */
#include "base/model/BuildingSpaceInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"
#include "tables/GameSources.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"

BuildingSpaceInfo::BuildingSpaceInfo(int spaceId, int buildingId) {
    ResetTo(spaceId, buildingId);
}

BuildingSpaceInfo::BuildingSpaceInfo(const Wire::PlayerCitySpace& space) {
    SetSpaceId(space.spaceId);
    // A message without a building gives an empty one, which keeps the pointer from being null.
    BuildingInfo = std::make_shared<::BuildingInfo>(space.building ? *space.building : Wire::PlayerCityBuilding(),
                                                    IsPowerTowerSpace());
}

bool BuildingSpaceInfo::IsPowerTowerSpace() const {
    HOTFIX(IsPowerTowerSpace);
    // The size is tested before front(), which must not be called on an empty list.
    return AvailableBuildings && AvailableBuildings->size() == 1 && AvailableBuildings->front()->IsTower();
}

bool BuildingSpaceInfo::IsLocked() const {
    HOTFIX(IsLocked);
    // A space without a row counts as unlocked. The constructors leave manager null, so it has to
    // be set from outside.
    return SpaceSetting && TableManager::FirstUnmet(SpaceSetting->ConditionSettins(), manager);
}

const TableManager::AvailableBuildingSetting* BuildingSpaceInfo::GetAvailableBuildingSettingByBuildingId(
    int buildingId) const {
    HOTFIX(GetAvailableBuildingSettingByBuildingId, buildingId);
    if (!AvailableBuildings) return nullptr;
    for (const auto* const available : *AvailableBuildings)
        if (available->BuildingValue == buildingId) return available;
    return nullptr;
}

void BuildingSpaceInfo::ResetTo(int spaceId, int buildingId) {
    HOTFIX(ResetTo, spaceId, buildingId);
    SetSpaceId(spaceId);
    // Makes a new object, so anyone still holding the old pointer keeps the former building.
    BuildingInfo = std::make_shared<::BuildingInfo>(buildingId, IsPowerTowerSpace());
}

void BuildingSpaceInfo::Update(const Wire::PlayerCitySpace& space) {
    HOTFIX(Update, space);
    if (space.spaceId.Specified()) SetSpaceId(space.spaceId);
    // A message without a building leaves the present one as it is, unlike in the constructor.
    if (space.building) BuildingInfo->Update(*space.building, IsPowerTowerSpace());
}

void BuildingSpaceInfo::Reset() {
    HOTFIX(Reset);
    // Empties the same object in place, so holders of the pointer see the change. The space keeps
    // its id and rows.
    BuildingInfo->Reset();
}

void BuildingSpaceInfo::SetSpaceId(int spaceId) {
    SpaceId = spaceId;
    AvailableBuildings = TableManager::AvailableBuildingSettings::GetAvailableBuildings(spaceId);
    SpaceSetting = TableManager::BuildingCitySettings::Get(spaceId);
}
