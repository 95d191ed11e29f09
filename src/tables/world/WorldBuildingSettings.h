#pragma once

#include <array>
#include <string>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class AbilitySetting;
class BuildingResourcesSetting;
class IconResourcesSetting;

/// A building of the world map.
class WorldBuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int WorldBuildingID = 0;
    std::string Name;    ///< text key of the building's name
    int Type = 0;        ///< building type: 2 alliance tower, 4 strategic base, 6 to 10 facilities
    std::string Info;    ///< text key of the building's description
    int Size = 0;        ///< side length in tiles of the square the building occupies when it is placed on the map
    int Area = 0;        ///< side length in tiles of the area the building covers (build-mode preview, reports)
    int HP = 0;          ///< the building's full hit points
    int GuildPoint = 0;  ///< alliance points that building it costs (read for type 3)
    int Ability = 0;
    int Ability2 = 0;  ///< id of a second Ability row
    int Ability3 = 0;  ///< id of a third Ability row
    int ArmySize = 0;  ///< how many armies may join at the building (reinforcement and rallies)
    int ShowType = 0;  ///< display variant of the building's object on the world map

    // The abilities are looked up together and then kept. Null stands for one that is missing.
    const AbilitySetting* AbilitySetting1() const { return AbilityList()[0]; }
    const AbilitySetting* AbilitySetting2() const { return AbilityList()[1]; }
    const AbilitySetting* AbilitySetting3() const { return AbilityList()[2]; }
    const std::array<const AbilitySetting*, 3>& AbilityList() const;

    bool IsTower() const;
    bool IsFacility() const;

private:
    Kept<std::array<const AbilitySetting*, 3>> _abilities;
};

class WorldBuildingSettings : public Table<WorldBuildingSettings, WorldBuildingSetting> {
public:
    WorldBuildingSettings();

    /// Null for a type without rows.
    static RowList<WorldBuildingSetting> GetByType(int type) { return GetInstance()._byType.Find(type); }
    static const WorldBuildingSetting* CapitalSetting();
    /// The side of a capital in tiles; 1 while its row is missing.
    static int CapitalSize();
    static const WorldBuildingSetting* AllianceFortSetting();

private:
    void OnReload() override;

    RowGroups<WorldBuildingSetting> _byType;
};

/// One level of a building of the world map.
class WorldBuildingLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int WorldBuildingLevelID = 0;  ///< building id × 100 + level
    int Level = 0;
    int Resource = 0;
    int IconResource = 0;

    int WorldBuildingId() const { return OwnerOf(WorldBuildingLevelID); }
    const BuildingResourcesSetting* ResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;

private:
    RowReference<BuildingResourcesSetting> _model;
    RowReference<TableManager::IconResourcesSetting> _icon;
};

class WorldBuildingLevelSettings : public Table<WorldBuildingLevelSettings, WorldBuildingLevelSetting> {
public:
    WorldBuildingLevelSettings();

    /// What a building looks like at a level: the row of the nearest level that is not higher. Null without any.
    static const WorldBuildingLevelSetting* GetByIdAndLevel(int buildingId, int level);
};

}  // namespace TableManager
