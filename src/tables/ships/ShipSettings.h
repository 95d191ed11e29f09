#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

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
};

class ShipSettings : public Table<ShipSettings, ShipSetting> {
public:
    ShipSettings();
};

}  // namespace TableManager
