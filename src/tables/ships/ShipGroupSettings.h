#pragma once

#include <memory>
#include <optional>
#include <string>

#include "tables/Table.h"

struct PartViewInitData;
namespace ProtocolDefine {
struct ArmyEquipmentUnit;
struct PartInfo;
}  // namespace ProtocolDefine

namespace TableManager {

/// A group of computer-controlled ships with its parts and its bonuses on the ship's own values.
class ShipGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int ShipGroupID = 0;
    int ShipID = 0;                ///< Ship id of the group's ships
    int Amount = 0;                ///< number of ships in the group (the unit's fleet size)
    int Weapon = 0;                ///< PartBase id of the part in slot 0 (weapon)
    int WeaponLevel = 0;           ///< enhancement level of the slot-0 part
    int WeaponQuality = 0;         ///< quality of the slot-0 part
    int ArmorPart = 0;             ///< PartBase id of the part in slot 1 (armour)
    int ArmorLevel = 0;            ///< enhancement level of the slot-1 part
    int ArmorQuality = 0;          ///< quality of the slot-1 part
    int Engine = 0;                ///< PartBase id of the part in slot 2 (engine)
    int EngineLevel = 0;           ///< enhancement level of the slot-2 part
    int EngineQuality = 0;         ///< quality of the slot-2 part
    int Bridge = 0;                ///< PartBase id of the part in slot 3 (bridge)
    int BridgeLevel = 0;           ///< enhancement level of the slot-3 part
    int BridgeQuality = 0;         ///< quality of the slot-3 part
    int Support = 0;               ///< PartBase id of the part in slot 4 (support)
    int SupportLevel = 0;          ///< enhancement level of the slot-4 part
    int SupportQuality = 0;        ///< quality of the slot-4 part
    int MaxHP = 0;                 ///< added to the ship's durability for the group's battle unit
    int Attack = 0;                ///< added to the ship's attack
    int Defense = 0;               ///< added to the ship's defence
    int Accuracy = 0;              ///< added to the ship's accuracy
    int Dodge = 0;                 ///< added to the ship's dodge
    int Critical = 0;              ///< added to the unit's critical value
    int AntiCritical = 0;          ///< the unit's anti-critical value (added to 0)
    float CriticalDamageRate = 0;  ///< the unit's critical damage rate (added to 0)
    float DamageAddRate = 0;       ///< the unit's damage increase rate (added to 0)
    float DamageReduceRate = 0;    ///< added to the ship's damage reduction rate
    float PenetrationRate = 0;     ///< the unit's penetration rate (added to 0)
    float Detect = 0;              ///< added to the ShipPVE row's Detect of the ship
    float Antidetect = 0;          ///< added to the ShipPVE row's Antidetect of the ship

    // The parts, by slot from 0 to 4: weapon, armour, engine, bridge and support.
    /// Fills in what a view of the part shows. False for a slot without a known part.
    bool GetPartInfo(int partIndex, PartViewInitData& initData) const;
    /// An empty slot has a record with the id 0; there is none for any other number.
    std::shared_ptr<ProtocolDefine::PartInfo> GetPart(int slot) const;
    /// All slots, also the empty ones.
    std::shared_ptr<ProtocolDefine::ArmyEquipmentUnit> GetArmyEquipmentUnit() const;

private:
    struct Part {
        int id, level, quality;
    };
    std::optional<Part> PartInSlot(int slot) const;
};

class ShipGroupSettings : public Table<ShipGroupSettings, ShipGroupSetting> {
public:
    ShipGroupSettings();

    /// The first group of exactly so many of these ships; null without any.
    static const ShipGroupSetting* GetSetting(int shipId, int amount);
};

/// What replaces a ship's own values in stage battles.
class ShipPVESetting : public Tavrin::Table::TableRowParser {
public:
    int Ship2ID = 0;
    float Speed = 0;        ///< battle speed of the ship in PVE battles (replaces the ship row's Speed)
    float BodySize = 0;     ///< body size in PVE battles
    int Cooldown = 0;       ///< attack interval in PVE battles, in milliseconds (divided by 1000 into seconds)
    float SearchRange = 0;  ///< enemy search range in PVE battles
    float WarnRange = 0;    ///< warning range in PVE battles
    float AttackRange = 0;  ///< attack range in PVE battles
    float Detect = 0;       ///< base detection value of a PVE group unit of this ship (the group's Detect is added)
    float Antidetect = 0;   ///< base anti-detection value of a PVE group unit of this ship
};

class ShipPVESettings : public Table<ShipPVESettings, ShipPVESetting> {
public:
    ShipPVESettings();
};

/// The model of one kind of ship.
class ShipResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ShipResourcesID = 0;
    std::string Path;  ///< asset path of the ship model that the battle scene loads and pre-loads
    std::string Path_S;
};

class ShipResourcesSettings : public Table<ShipResourcesSettings, ShipResourcesSetting> {
public:
    ShipResourcesSettings();
};

}  // namespace TableManager
