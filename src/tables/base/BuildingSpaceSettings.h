#pragma once

#include <string>
#include <vector>

#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class BuildingSetting;
class ConditionSetting;

/// A building space of the home port.
class BuildingCitySetting : public Tavrin::Table::TableRowParser {
public:
    int SpaceID = 0;
    int AreaNumber = 0;  ///< number of the area that the space belongs to
    bool AreaLocked = false;
    int DefaultBuilding = 0;
    bool Removable = false;  ///< true when the building standing on the space may be demolished
    std::string SpaceInfo;
    int Condition = 0;  ///< id of a group of conditions

    /// What must hold before the space can be used. Null when nothing must.
    RowList<ConditionSetting> ConditionSettins() const;
};

class BuildingCitySettings : public Table<BuildingCitySettings, BuildingCitySetting> {
public:
    BuildingCitySettings();
};

/// What may stand on a space.
class AvailableBuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int AvailableBuildingID = 0;
    int SpaceID = 0;        ///< the space (a BuildingCity row) that the row is about
    int BuildingType = 0;   ///< what may stand on the space: 1 a building of the Building table, 2 a power tower
    int BuildingValue = 0;  ///< with BuildingType 1, the BuildingID of the building that may stand on the space
    int BuildingModel = 0;  ///< building model number

    bool IsBuilding() const { return BuildingType == 1; }
    bool IsTower() const { return BuildingType == 2; }
    /// Null for a power tower.
    const TableManager::BuildingSetting* BuildingSetting() const;

private:
    RowReference<TableManager::BuildingSetting> _building;
};

class AvailableBuildingSettings : public Table<AvailableBuildingSettings, AvailableBuildingSetting> {
public:
    AvailableBuildingSettings();

    /// What may stand on a space. Null for an unknown space.
    static RowList<AvailableBuildingSetting> GetAvailableBuildings(int spaceId) {
        return GetInstance()._bySpace.Find(spaceId);
    }
    static std::vector<const AvailableBuildingSetting*> GetPowerTowerBuildingSetting();
    /// The smallest id of a space with this building; false, and the largest number there is, without any.
    static bool GetMinAvailableSpaceId(int buildingId, int& spaceId);
    /// The spaces on which a building may stand, in table order.
    static std::vector<int> GetAvailableSpaceIdList(int buildingId);

private:
    void OnReload() override;

    RowGroups<AvailableBuildingSetting> _bySpace;
};

}  // namespace TableManager
