#pragma once

#include "battle/CampType.h"
#include "battle/UnitType.h"
#include "core/types/EnumNames.h"

/// The kind of ship that a tower suppresses.
NAMED_ENUM(ETowerSuppressType, EToSubTower = 5, EToDsTower = 6, EToArTower = 7, EToBtTower = 8);

/// The role in which a ship enters a battle.
NAMED_ENUM(UnitInvolveType, Attacker = 0, Defender = 1, Reinforce = 2, RuntimeInvolve = 3);

namespace GameLogic {

/// Who has won.
NAMED_ENUM(BattleResult, Defender = 0, Attacker = 1, Draw = 2);
/// What stepping a battle reports. Values above ErrorNotInit mean that it has ended.
NAMED_ENUM(BattleUpdateResult, NotFinish = 0, ErrorNotInit = 1, AttackerWin = 2, DefenderWin = 3, TimeOut = 4);

/// What a unit tells its view.
NAMED_ENUM(LogicEventType, Attack = 0, BeAttacked = 1, IsDead = 2, AiStateChanged = 3, Appear = 4, Update = 5,
           TriggerSkill = 6, TriggerEffect = 7, EndEffect = 8, ShipStateChanged = 9, ShakeCamera = 10,
           TriggerExtendEvent = 11, BeAttackedIsCriticle = 12);
/// What a unit is told directly, past the bus.
NAMED_ENUM(UnitEventType, UnitChangeTarget = 0, UnitResetTarget = 1, UnitTriggerSkill = 2);

// The script of a stage: what fires a trigger, the order that it sends, and what a unit does on its group's order.
NAMED_ENUM(InvokeEvent, None = 0, UnitApproach = 1, UnitDestroy = 2, TimePassed = 3, UnitSpawn = 4, OnUnitKilled = 5);
NAMED_ENUM(EventAction, UnitAction = 0, BattleFinish = 1, StrategicAccack = 2, UseSkill = 3, KillSelf = 4);
NAMED_ENUM(UnitAction, None = 0, UnitAppear = 1, UnitUpdate = 2);

/// The column Type of a battle effect.
NAMED_ENUM(BattleEffectType, Attatch = 1, ValueChange = 2, BounceDamage = 3, ValueReachTrigger = 4, IntervalDamage = 5,
           Remove = 6, AttatchTrigger = 7, ContainTrigger = 8, DirectDamage = 9, UnderAttackTrigger = 10,
           DelayTrigger = 11, BuffTrigger = 12, CreateAuraUnit = 13, CreateUnit = 14);
/// The column CheckType of an effect that changes or watches a value.
NAMED_ENUM(BattleEffectAffectedAbility, Attack = 1, Accuracy = 2, Critical = 3, Dodge = 4, Defense = 5,
           DamageReduceRate = 6, DamageAddRate = 7, CriticalDamageRate = 8, AntiCritical = 9, PenetrationRate = 10,
           Durable = 11, BattleSpeed = 12, Detect = 13, AntiDetect = 14, NowHP = 15);
/// The column CheckType of an effect that sets or watches a state.
NAMED_ENUM(BattleEffectStateType, Weak = 1, Burn = 2, Soaking = 3, AirStrike = 4, Immune = 5, Bounce = 6, Avoid = 7,
           Critical = 8, EquipAirSystem = 9, EquipNuclear = 10, Follow = 11, NotAttackableAndNoMove = 12,
           NotAttackableAndNotTargetable = 13, Heal = 14, Hidden = 15);
/// The column Target of a battle effect.
NAMED_ENUM(BattleEffectTargetType, Self = 0, OwnerAllShips = 1, Target = 10);
/// The column Target of a skill.
NAMED_ENUM(SkillTargetType, SelfOnly = 1, OwnUnits = 2, OwnUnitsInRange = 3, TargetOnly = 4, EnemyUnits = 5,
           EnemyUnitsInRange = 6, TerrainOrEnemyTarget = 7, Terrain = 8);

/// The column Type of a tower.
NAMED_ENUM(TowerType, VulcanTower = 1, LaserTower = 2, MLRSTower = 3, MissileLauncherTower = 4, TriggerTower = 12,
           BattleTower = 13, TrapTower = 14, MainTargetTower = 16, Wall = 99);
/// The column DeadEvent of a tower; 0 is none.
NAMED_ENUM(TowerDeadEventType, AddTacticsPoint = 1, UseSkill = 2, MainTargetShield = 3);

NAMED_ENUM(PartType, All = 0, Weapon = 1, Armor = 2, Engine = 3, Other = 4, Support = 5);

/// The filters of range queries. Their numbers are those of GameLogic::UnitType and GameLogic::CampType.
struct FieldQuery {
    NESTED_NAMED_ENUM(UnitType, TargetableBuilding = 0, AttackableBuilding = 1, BattleBuilding = 2, Submarine = 3,
                      Battleship = 4, Destroyer = 5, AircraftCarrier = 6, AirPlane = 7, Cannon = 8, Weapon = 9,
                      MainTarget = 10, Worker = 11, WallUnit = 12, AnyType = 13);
    NESTED_NAMED_ENUM(CampType, Attacker = 0, Defender = 1, AnyType = 2);
    NESTED_NAMED_ENUM(Layer, Undefined = 0, Surface = 1, Undersea = 2);
    /// How ships avoid each other.
    NESTED_NAMED_ENUM(CAMethod, None = 0, RecastNavigation = 1, GridTracking = 2);
};

}  // namespace GameLogic
