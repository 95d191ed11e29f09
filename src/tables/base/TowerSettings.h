#pragma once

#include <string>

#include "core/memory/Counted.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

class BuildingBind;

namespace TableManager {

class IconResourcesSetting;

/// A defence tower, or the gate.
class TowerSetting : public Tavrin::Table::TableRowParser {
public:
    int TowerID = 0;
    std::string Name;
    int Type = 0;
    int BattleType = 0;    ///< kind of building for the battle driver
    int Suppress = 0;      ///< suppression type of the tower in battle
    int Level = 0;         ///< level within the type
    int ResourceLink = 0;  ///< BuildingResources id
    int IconResource = 0;
    float TowerSize = 0;  ///< size of the tower on the battlefield
    int MaxHP = 0;        ///< hit points
    int Attack = 0;
    int Defence = 0;
    int Accuracy = 0;
    int Dodge = 0;
    int Critical = 0;
    int AntiCritical = 0;
    float CriticalDamageRate = 0;
    float DamageAddRate = 0;     ///< damage bonus rate
    float DamageReduceRate = 0;  ///< damage reduction rate
    float PenetrationRate = 0;
    int StartAngle = 0;     ///< facing angle at the start of a battle
    int AttackAngle = 0;    ///< angle of the arc that the tower can attack
    int Cooldown = 0;       ///< attack interval in milliseconds (the battle settings divide it by 1,000)
    float SearchRange = 0;  ///< range within which the tower searches for targets
    float AttackRange = 0;
    float Detect = 0;  ///< detection value, a fraction (the power formula counts it times 100)
    float ReaimRange = 0;
    int BattleEffect = 0;        ///< id of the tower's skill effect in battle
    int Count = 0;               ///< number of towers that the row stands for
    int WeaponIndex = 0;         ///< id of the tower's weapon
    std::string TowerBasicInfo;  ///< text key of the tower's description in the battle weakness panel
    int ResourceLink2 = 0;       ///< id of the tower's model on the home port's city wall
    int DeadEvent = 0;           ///< the tower's battle event
    float EventValue = 0;        ///< the event's value
    int HPView = 0;
    int Ultorb = 0;  ///< id of the tower's ultimate-orb effect in battle
    int GetActionPoint = 0;

    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    /// Empty when there is no icon.
    std::string IconResourcesPath() const;
    int GetPower() const;
    /// The tower as a battle takes it; defined with the battle's records.
    Utility::MemoryManagement::Counted<BuildingBind> ToBuildingBind() const;

private:
    RowReference<TableManager::IconResourcesSetting> _icon;
};

class TowerSettings : public Table<TowerSettings, TowerSetting> {
public:
    TowerSettings();

    /// The first of the rows with this type and level.
    static const TowerSetting* GetTowerSettingByTypeLevel(int type, int level);

private:
    void OnReload() override;

    RowGroups<TowerSetting, std::pair<int, int>> _byTypeAndLevel;
};

}  // namespace TableManager
