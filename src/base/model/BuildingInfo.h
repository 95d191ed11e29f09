#pragma once

#include "protocol/messages/Records.h"

namespace TableManager {
class BuildingLevelUpSetting;
class BuildingSetting;
class PowerTowerSetting;
}  // namespace TableManager

/// What stands on one space of the home port. Only BuildingSystem changes it.
class BuildingInfo {
public:
    /// One that was just ordered.
    BuildingInfo(int buildingId, bool isTower);
    BuildingInfo(const Wire::PlayerCityBuilding& building, bool isTower);

    Wire::PlayerCityWorkingType State = Wire::PlayerCityWorkingType::NONE;
    int TableId = 0;         ///< of a building or a power tower; 0 on an empty space
    int AdditionalInfo = 0;  ///< the level; 0 until it is built

    // Null where the tables have none. A power tower has only the last.
    const TableManager::BuildingSetting* BuildingSetting = nullptr;
    const TableManager::BuildingLevelUpSetting* BuildingLevelUpSetting = nullptr;
    const TableManager::BuildingLevelUpSetting* NextBuildingLevelUpSetting = nullptr;
    const TableManager::PowerTowerSetting* PowerTowerSetting = nullptr;

    /// Takes the fields that are present, and leaves the state.
    void Update(const Wire::PlayerCityBuilding& building, bool isTower);
    void SetState(Wire::PlayerCityWorkingType type);
    /// Completes a construction or an upgrade; does nothing in any other state.
    void LevelUp();
    /// Also ends the work on it.
    void SetLevel(int level);
    /// Leaves an empty space.
    void Reset();

private:
    void LookUpRows(bool isTower);
    void LookUpLevelRows();
};
