#pragma once

#include <memory>

#include "base/model/BuildingInfo.h"
#include "tables/RowGroups.h"

namespace Subsystems {
class ISystemManager;
}

namespace TableManager {
class AvailableBuildingSetting;
class BuildingCitySetting;
}  // namespace TableManager

/// One space of the home port. Only BuildingSystem changes it, and each load of all spaces replaces it.
class BuildingSpaceInfo {
public:
    /// With a building that was just ordered.
    BuildingSpaceInfo(int spaceId, int buildingId);
    explicit BuildingSpaceInfo(const Wire::PlayerCitySpace& space);

    Subsystems::ISystemManager* manager = nullptr;  ///< of the player whom the conditions ask
    int SpaceId = 0;
    std::shared_ptr<::BuildingInfo> BuildingInfo;  ///< never null
    /// What may stand here; null when the tables name nothing.
    TableManager::RowList<TableManager::AvailableBuildingSetting> AvailableBuildings = nullptr;
    const TableManager::BuildingCitySetting* SpaceSetting = nullptr;  ///< null when the tables lack the space

    /// A power tower, and nothing else, may stand here.
    bool IsPowerTowerSpace() const;
    /// Checks the space's conditions anew.
    bool IsLocked() const;
    const TableManager::AvailableBuildingSetting* GetAvailableBuildingSettingByBuildingId(int buildingId) const;

    /// Replaces the building with one that was just ordered.
    void ResetTo(int spaceId, int buildingId);
    /// Takes the fields that are present.
    void Update(const Wire::PlayerCitySpace& space);
    void Reset();

private:
    void SetSpaceId(int spaceId);
};
