#pragma once

#include <string>
#include <vector>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class AttributeTypeSetting;
class BuildingResourcesSetting;
class EffectResourcesSetting;
class IconResourcesSetting;
class ItemSetting;
class ManufactureSetting;
class PowerTowerEffectSetting;

class PowerTowerSetting : public Tavrin::Table::TableRowParser {
public:
    int PowerTowerID = 0;
    std::string Name;  ///< text key of the tower's name
    int Level = 0;
    int Type = 0;
    int BuildingResources = 0;
    int RandomEffect1 = 0;      ///< PowerTowerEffect id that a produced tower can roll
    int RandomEffectRate1 = 0;  ///< rate that goes with RandomEffect1
    int RandomEffect2 = 0;
    int RandomEffectRate2 = 0;
    int RandomEffect3 = 0;
    int RandomEffectRate3 = 0;
    int RandomEffect4 = 0;
    int RandomEffectRate4 = 0;
    int RandomEffect5 = 0;
    int RandomEffectRate5 = 0;
    int RandomEffect6 = 0;
    int RandomEffectRate6 = 0;
    int RandomEffect7 = 0;
    int RandomEffectRate7 = 0;
    int RandomEffect8 = 0;
    int RandomEffectRate8 = 0;
    int RandomEffect9 = 0;
    int RandomEffectRate9 = 0;
    int Requirement = 0;  ///< Manufacture id: materials and work time of producing the tower
    int ExtractItem = 0;
    int ItemAmount = 0;  ///< how many of ExtractItem demolishing returns
    int IconResources = 0;
    std::string Info;  ///< description text key
    int BuildingResources2 = 0;
    int ChargeEffect = 0;      ///< EffectResources id
    std::string BuildingName;  ///< text key of the name shown over the tower's building in the home port
    std::string LogName;

    const ManufactureSetting* RequirementSetting() const;
    const BuildingResourcesSetting* BuildingResourceSetting() const;    ///< the model in the home port
    const BuildingResourcesSetting* BuildingResourcesSetting2() const;  ///< the model on the world map
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const ItemSetting* ExtractItemSetting() const;
    const EffectResourcesSetting* ChargeEffectSetting() const;
    /// The effects that a produced tower can roll; one that stands in two columns is listed twice.
    const std::vector<const PowerTowerEffectSetting*>& RandomEffectList() const;

    // The least and the most that the effect of a produced tower is worth; 0 without effects.
    int MinPower() const;
    int MaxPower() const;
    /// The power of an effect whose rolled value is this part of its highest one.
    static int GetPower(int basePower, float valueRate);
    /// Whether the player has the materials to produce this tower.
    bool IsMaterialEnough() const;

private:
    RowReference<ManufactureSetting> _requirement;
    RowReference<BuildingResourcesSetting> _model;
    RowReference<BuildingResourcesSetting> _mapModel;
    RowReference<TableManager::IconResourcesSetting> _icon;
    RowReference<ItemSetting> _extractItem;
    RowReference<EffectResourcesSetting> _chargeEffect;
    Kept<std::vector<const PowerTowerEffectSetting*>> _effects;
};

class PowerTowerSettings : public Table<PowerTowerSettings, PowerTowerSetting> {
public:
    PowerTowerSettings();

    /// Null for a type without rows.
    static RowList<PowerTowerSetting> GetByTowerType(int towerType) { return GetInstance()._byType.Find(towerType); }

private:
    void OnReload() override;

    RowGroups<PowerTowerSetting> _byType;
};

/// An effect that a power tower can have.
class PowerTowerEffectSetting : public Tavrin::Table::TableRowParser {
public:
    int PowerTowerEffectID = 0;
    std::string Name;    ///< text key of the effect's name
    int TargetType = 0;  ///< with Type, selects the attribute that the effect raises
    int Type = 0;
    float ValueMin = 0;  ///< low end of the effect's value range
    float ValueMax = 0;  ///< high end of the effect's value range
    int Time = 0;        ///< duration of a charge (buff-up) in seconds
    std::string Info;    ///< description text key
    int BasePower = 0;   ///< power that the effect is worth at ValueMax

    /// The attribute that the effect raises.
    const AttributeTypeSetting* TypeSetting() const;

private:
    RowReference<AttributeTypeSetting> _type;
};

class PowerTowerEffectSettings : public Table<PowerTowerEffectSettings, PowerTowerEffectSetting> {
public:
    PowerTowerEffectSettings();
};

}  // namespace TableManager
