#pragma once

#include <memory>
#include <string>

#include "core/memory/Counted.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

class FleetBind;
namespace ProtocolDefine {
struct Fleet;
}
namespace Subsystems {
class ISystemManager;
}

namespace TableManager {

class IconResourcesSetting;
class ManufactureSetting;

/// One type and level of ship.
class ShipSetting : public Tavrin::Table::TableRowParser {
public:
    int ShipID = 0;      ///< Type × 100 + Level
    std::string Name;    ///< text key of the ship's name
    int Type = 0;        ///< ship type, an EShipType value
    int Level = 0;       ///< ship level, 1 to 5
    int MaxHP = 0;       ///< durability (hit points) of one ship
    int Attack = 0;      ///< attack of one ship
    int Defense = 0;     ///< defence of one ship
    int SteerAngle = 0;  ///< maximum steering angle of the battle unit
    float Speed = 0;
    float BodySize = 0;    ///< body size of the battle unit
    int Requirement1 = 0;  ///< Manufacture id that prices and conditions producing this ship
    int Requirement2 = 0;
    int IconResources = 0;      ///< IconResources id of the ship's picture
    std::string ShipBasicInfo;  ///< basic information text
    int StartAngleRight = 0;    ///< start of the right-side firing arc, in degrees relative to the ship's heading
    int AttackAngleRight = 0;   ///< width of the right-side firing arc in degrees, counted from StartAngleRight
    int StartAngleLeft = 0;     ///< start of the left-side firing arc
    int AttackAngleLeft = 0;    ///< width of the left-side firing arc, counted from StartAngleLeft
    int StartAngleHead = 0;     ///< start of the bow firing arc
    int AttackAngleHead = 0;    ///< width of the bow firing arc, counted from StartAngleHead
    int Cooldown = 0;           ///< interval between two attacks in milliseconds
    float SearchRange = 0;      ///< range within which the battle unit searches for enemies
    float WarnRange = 0;        ///< warning range of the battle unit
    float AttackRange = 0;
    float Detect = 0;      ///< submarine detection range
    float Antidetect = 0;  ///< anti-detection range
    float ReaimRange = 0;
    int Accuracy = 0;
    int Dodge = 0;
    float CriticalRate = 0;
    float DamageReduceRate = 0;  ///< damage reduction rate (shown as a percentage)
    float BattleSuperSpeed = 0;  ///< copied into the battle unit's settings
    int Capacity = 0;            ///< carrying capacity of one ship
    float SuppressRateSUB = 0;   ///< suppression bonus against submarines, shown as a percentage
    float SuppressRateDS = 0;    ///< suppression bonus against destroyers, shown as a percentage
    float SuppressRateAC = 0;    ///< suppression bonus against aircraft carriers, shown as a percentage
    float SuppressRateBT = 0;    ///< suppression bonus against battleships, shown as a percentage
    int IconResources2 = 0;      ///< IconResources id of the ship-type icon
    int Resources = 0;
    int AttributeScore1 = 0;   ///< score 1 of the ship's six-axis radar chart
    int AttributeScore2 = 0;   ///< score 2 of the radar chart
    int AttributeScore3 = 0;   ///< score 3 of the radar chart
    int AttributeScore4 = 0;   ///< score 4 of the radar chart
    int AttributeScore5 = 0;   ///< score 5 of the radar chart
    int AttributeScore6 = 0;   ///< score 6 of the radar chart
    std::string ShipTypeInfo;  ///< ship-type information text
    float ApronX = 0;
    float ApronZ = 0;  ///< z offset of the apron (its y offset is 0 in battle)
    std::string LogName;

    // The shipyard's conditions, for the player of this subsystem manager; null stands for the application's own.
    /// The ConditionID of the first condition that keeps the player from producing the ship; 0 when nothing does.
    int GetProduceCondition(Subsystems::ISystemManager* usedSystem = nullptr) const;
    /// The same for upgrading ships of this level to the next. False at the highest level.
    bool TryGetUpgradeCondition(int& conditionId, Subsystems::ISystemManager* usedSystem = nullptr) const;

    /// Level and type as a parameter of a hint, in which the braces mark the type as a text key: "Lv.3 {EDestroyer}".
    std::string GetLevelType() const;

    /// What producing the ship takes, and what upgrading a ship of the level below takes.
    const ManufactureSetting* RequirementSetting1() const;
    const ManufactureSetting* RequirementSetting2() const;

    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResourcesSetting2() const;
    /// Empty without a picture.
    std::string IconPath() const;
    std::string Icon2Path() const;

    // A fleet of `size` such ships, without parts or bonuses.
    Utility::MemoryManagement::Counted<FleetBind> ToFleetBind(int size) const;
    std::shared_ptr<ProtocolDefine::Fleet> ToFleet(int size) const;

private:
    RowReference<ManufactureSetting> _requirementSettins1, _requirementSettins2;
    RowReference<TableManager::IconResourcesSetting> _iconResourcesSetting, _iconResourcesSetting2;
};

class ShipSettings : public Table<ShipSettings, ShipSetting> {
public:
    ShipSettings();
};

}  // namespace TableManager
