#pragma once

#include "battle/BattleTypes.h"
#include "battle/Forward.h"
#include "battle/formulas/SuppressRateBind.h"

namespace GameLogic {

class BattleAbility;

/// The combat values that ships and buildings both have.
class BaseBattleAbility {
public:
    int Attack = 0;
    int Defense = 0;
    int Durable = 0;  ///< hit points; for a fleet those of one ship
    int Dodge = 0;
    int Accuracy = 0;
    int Critical = 0;
    int AntiCritical = 0;
    float CriticalRate = 0;  ///< no formula reads it
    float DamageReduceRate = 0;
    float DamageAddRate = 0;
    float CriticalDamageRate = 0;
    float PenetrationRate = 0;
    float Detect = 0;
    SuppressRates BattleSuppressRate;

    /// Takes the values of a FleetBind or BuildingBind. No hit points count as 1, and no more than all damage is
    /// reduced.
    template <class Bind>
    void TakeValues(const Bind& bind) {
        Attack = bind.Attack;
        Defense = bind.Defense;
        Durable = bind.Durable == 0 ? 1 : bind.Durable;
        Dodge = bind.Dodge;
        Accuracy = bind.Accuracy;
        Critical = bind.Critical;
        AntiCritical = bind.AntiCritical;
        DamageReduceRate = bind.DamageReduceRate > 1 ? 1 : bind.DamageReduceRate;
        DamageAddRate = bind.DamageAddRate;
        CriticalDamageRate = bind.CriticalDamageRate;
        PenetrationRate = bind.PenetrationRate;
        Detect = bind.Detect;
        BattleSuppressRate = bind.suppressRate;
    }

    // Both combine attack, defence, hit points, dodge, accuracy and suppression only. A suppression record with a known
    // id is changed in place, for all who share it; one with a new id is shared from then on.
    void PlusAbility(const BattleAbility& ability);
    /// Each value is multiplied by the other's plus `frontParams`, cut to a whole number.
    void MultiplyAbility(const BattleAbility& ability, float frontParams);
};

/// The combat values of a ship, or a bonus to them.
class BattleAbility : public BaseBattleAbility {
public:
    float BattleSpeed = 0;
    float SpeedDodgeRate = 0;
    float Antidetect = 0;

    BattleAbility() = default;
    /// Attack, defence and hit points of a warship's setting; all zero for any other unit.
    explicit BattleAbility(const BaseUnit& unit);

    // These also combine the speed and its dodge rate.
    void PlusAbility(const BattleAbility& ability);
    void MultiplyAbility(const BattleAbility& ability, float frontParams);
};

class BuildingAbility : public BaseBattleAbility {
public:
    int towerId = 0;
};

using IBaseBattleAbility = BaseBattleAbility;
using IShipAbility = BattleAbility;
using IBuildingAbility = BuildingAbility;

class BasePart : public BattleAbility {
public:
    GameLogic::PartType PartType;

    explicit BasePart(GameLogic::PartType partType) : PartType(partType) {}
};

}  // namespace GameLogic
