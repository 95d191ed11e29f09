#pragma once

#include <string>
#include <vector>

#include "tables/RowReference.h"
#include "tables/Table.h"

class TileInfo;

namespace TableManager {

class EffectResourcesSetting;
class WeaponEffectSetting;

/// A weapon that is fired at a tile of the world map.
class WarWeaponSetting : public Tavrin::Table::TableRowParser {
public:
    int WarWeaponID = 0;
    std::string Name;        ///< text key of the weapon's name
    int CostAntimatter = 0;  ///< antimatter spent by one use
    int Resistance = 0;
    int Relationship = 0;     ///< the side on which the weapon is used: 1 the player's own side, 2 the others
    std::vector<int> Target;  ///< 1 cities, 2 or 3 resource fields, 4 alliance buildings, 5 wonders
    int WeaponEffectID = 0;   ///< WeaponEffect id the weapon applies
    int CoolDown = 0;
    int HitTime = 0;       ///< seconds for which the hit is shown on the world map
    float ShockTime = 0;   ///< seconds after the launch at which the world-map camera shakes
    int CastResource = 0;  ///< EffectResources id
    int HitResource = 0;
    int IconResource = 0;
    std::string Info;       ///< text key of the weapon's description
    int TalentLevelID = 0;  ///< a TalentLevel id (talent id × 100 + level)
    int AttackRange = 0;    ///< reach in world-map tiles around the player's city
    int Attack = 0;

    /// Whether the weapon may be fired at this tile; defined with the tiles of the world map.
    bool IsTargetable(const TileInfo& tileInfo) const;
    /// AttackRange with the player's bonus.
    int AttackRangeWithAbility() const;
    const TableManager::WeaponEffectSetting* WeaponEffectSetting() const;
    /// What is seen at the launch; null for a weapon without it.
    const EffectResourcesSetting* CastEffectSetting() const;

private:
    RowReference<TableManager::WeaponEffectSetting> _weaponEffect;
    RowReference<EffectResourcesSetting> _castEffect;
};

class WarWeaponSettings : public Table<WarWeaponSettings, WarWeaponSetting> {
public:
    WarWeaponSettings();
};

/// What a war weapon leaves on its target.
class WeaponEffectSetting : public Tavrin::Table::TableRowParser {
public:
    int WeaponEffectID = 0;
    std::string Name;  ///< text key of the effect's name
    int TargetType = 0;
    float Value1 = 0;  ///< strength of the effect as a fraction (shown multiplied by 100 as a percentage)
    float Value2 = 0;
    int Size = 0;
    int BuffTime = 0;  ///< duration of the effect in seconds
    int EffectResource = 0;
    int IconResource1 = 0;  ///< icon id in the effect lists
    int IconResource2 = 0;  ///< icon id on the affected map object
    std::string Info;       ///< text key of the effect's description
    int BuffType = 0;       ///< category of the effect, by which the world-map screens sort effects and screen targets
    int AbilityType = 0;    ///< an ability type whose player value is added to Value1

    /// Value1 with the player's bonus.
    float Value1WithAbility() const;
    const EffectResourcesSetting* EffectResourceSetting() const;
    /// What fills the places in the description.
    std::vector<std::string> GetInfoParam(const std::string& timeInfo) const;

private:
    RowReference<EffectResourcesSetting> _effect;
};

class WeaponEffectSettings : public Table<WeaponEffectSettings, WeaponEffectSetting> {
public:
    WeaponEffectSettings();
};

/// A weapon of an older kind.
class UltimateWeaponSetting : public Tavrin::Table::TableRowParser {
public:
    int UltimateWeaponID = 0;
    std::string Name;
    int Level = 0;
    int Relationship = 0;
    std::vector<int> Target;
    int WeaponEffectID = 0;
    int SupplementTime = 0;
    int HitTime = 0;
    int CastResource = 0;
    int HitResource = 0;
    int IconResource = 0;
    std::string Info;
};

class UltimateWeaponSettings : public Table<UltimateWeaponSettings, UltimateWeaponSetting> {
public:
    UltimateWeaponSettings();
};

/// A projectile or aircraft in battle.
class WeaponIndexSetting : public Tavrin::Table::TableRowParser {
public:
    int WeaponIndexID = 0;
    bool IsPlane = false;
    int Type = 0;
    int SteeringAngle = 0;     ///< turning angle of an aircraft
    float BodySize = 0;        ///< size of the projectile or aircraft body
    float RisingSpeed = 0;     ///< climbing speed of an aircraft
    float Altitude = 0;        ///< flying height of an aircraft
    float DivingDistance = 0;  ///< diving distance of an aircraft
    float BattleSpeed = 0;     ///< speed of an aircraft
    float AttackDistance = 0;  ///< attack distance of an aircraft
    int BulletCount = 0;       ///< projectiles per shot, or the number of aircraft
    int BulletCDTime = 0;      ///< milliseconds between shots
    float BulletSpeed = 0;     ///< projectile speed
    int DelayFireTime = 0;     ///< delay before firing, in milliseconds
    int PlaneResources = 0;    ///< WeaponResources id of the aircraft model
    int WeaponResources = 0;   ///< WeaponResources id of the projectile model
    int EffectResources = 0;
    int CutsceneResources = 0;
};

class WeaponIndexSettings : public Table<WeaponIndexSettings, WeaponIndexSetting> {
public:
    WeaponIndexSettings();
};

/// The model of a projectile or aircraft.
class WeaponResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int WeaponResourcesID = 0;
    std::string Path;  ///< asset path of the model
};

class WeaponResourcesSettings : public Table<WeaponResourcesSettings, WeaponResourcesSetting> {
public:
    WeaponResourcesSettings();
};

}  // namespace TableManager
