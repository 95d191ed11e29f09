#pragma once

#include <string>
#include <vector>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class AbilitySetting;
class BuildingButtonSetting;
class BuildingLevelUpSetting;
class BuildingResourcesSetting;
class IconResourcesSetting;
class ManufactureConditionSetting;
class ManufactureSetting;
class UnlockSetting;

/// A building of the home port.
class BuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingID = 0;
    std::string Name;  ///< text key of the building's name
    int Type = 0;
    int MaxCount = 0;     ///< largest number of such buildings
    int Requirement = 0;  ///< Manufacture id that holds the conditions and materials of constructing the building
    int UpgradeResources = 0;
    int IconResources = 0;     ///< IconResources id of the building's icon
    std::string BuildingInfo;  ///< text key of the building's description
    int Button1 = 0;           ///< BuildingButton id: first function button of the building
    int Button2 = 0;
    int Button3 = 0;
    int Button4 = 0;
    int Button5 = 0;

    const ManufactureSetting* RequirementSetting() const;
    const IconResourcesSetting* IconResourceSetting() const;
    const BuildingResourcesSetting* UpgradeResourceSetting() const;
    const BuildingLevelUpSetting* GetBuildingLevelUpSetting(int level) const;

    /// The ids of the function buttons, without the empty columns.
    const std::vector<int>& GetButtonIdList() const;
    /// Their rows, as far as there are any.
    const std::vector<const BuildingButtonSetting*>& GetButtonSettingList() const;

private:
    Kept<std::vector<int>> _buttonIds;
    Kept<std::vector<const BuildingButtonSetting*>> _buttons;
    RowReference<ManufactureSetting> _requirement;
    RowReference<IconResourcesSetting> _icon;
    RowReference<BuildingResourcesSetting> _upgradeResource;
};

class BuildingSettings : public Table<BuildingSettings, BuildingSetting> {
public:
    BuildingSettings();
};

/// One level of a building.
class BuildingLevelUpSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingLevelUpID = 0;  ///< building id × 100 + level, written with exactly seven decimal digits
    int Level = 0;              ///< the level that the row describes, from 1
    int Requirement = 0;        ///< Manufacture id that holds the conditions and materials of reaching this level
    int Ability1 = 0;           ///< Ability id of this level
    int Ability2 = 0;
    int Ability3 = 0;
    int Ability4 = 0;
    int Ability5 = 0;
    int Unlock = 0;              ///< id of an unlock group of the Unlock table: what reaching this level unlocks
    int BuildingResources1 = 0;  ///< BuildingResources id: a model of the building at this level
    int BuildingResources2 = 0;
    int BuildingResources3 = 0;
    int BuildingResources4 = 0;
    int BasePower = 0;

    const ManufactureSetting* RequirementSetting() const;
    /// The conditions of the requirement that ask for another building at a level.
    const std::vector<const ManufactureConditionSetting*>& RequireBuildingList() const;
    /// How many different types of abilities the building has up to this level.
    int AbilityCount() const;
    /// The ids of this level's abilities, without the empty columns.
    const std::vector<int>& GetAbilityIdList() const;
    /// Their rows, as far as there are any.
    const std::vector<const AbilitySetting*>& GetAbilitySettingList() const;
    const std::vector<const UnlockSetting*>& GetUnlockList() const;
    /// The models are counted from 1, without the empty columns.
    const BuildingResourcesSetting* GetBuildingResourcesSetting(int buildingModel) const;

private:
    Kept<std::vector<int>> _abilityIds;
    Kept<std::vector<const AbilitySetting*>> _abilities;
    Kept<std::vector<const BuildingResourcesSetting*>> _models;
    Kept<std::vector<const UnlockSetting*>> _unlocks;
    RowReference<ManufactureSetting> _requirement;
    Kept<std::vector<const ManufactureConditionSetting*>> _requiredBuildings;
    Kept<int> _abilityCount;
};

class BuildingLevelUpSettings : public Table<BuildingLevelUpSettings, BuildingLevelUpSetting> {
public:
    BuildingLevelUpSettings();

    /// The levels of a building in table order. Null when it has none.
    static RowList<BuildingLevelUpSetting> GetByBuildingId(int buildingId) {
        return GetInstance()._byBuilding.Find(buildingId);
    }
    static const BuildingLevelUpSetting* GetByBuildingIdAndLevel(int buildingId, int level);

private:
    void OnReload() override;

    RowGroups<BuildingLevelUpSetting> _byBuilding;
};

/// A function button of a building.
class BuildingButtonSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingButtonID = 0;
    std::string Name;  ///< text key of the button's caption
    int Resources = 0;
    int Condition = 0;
};

class BuildingButtonSettings : public Table<BuildingButtonSettings, BuildingButtonSetting> {
public:
    BuildingButtonSettings();
};

}  // namespace TableManager
