#pragma once

#include <optional>

#include "battle/field/BattleEventSystem.h"
#include "battle/module/BattleContext.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/records/UnitEventData.h"

/// The events of a battle's own bus. Each holds the units that it names.
///
///     bus.SendEvent(CauseDamageEvent::Allocate(Context(), this, &target, damage, true, isLowBound));
namespace GameLogic {

/// The order to a group of the stage's script, or to a ship that arrives.
class UnitActionEvent final : public BattleEvent::EventBase<UnitActionEvent> {
public:
    explicit UnitActionEvent(int tag) : GroupId(tag) {}

    int GroupId;
    /// Where the units of the group appear. An order of the script carries the place of the battle's last arrival.
    std::optional<Placement> OtherInfo = Context().lastArrival;
};

/// A hit. It is sent when the shot is fired and lands at the start of the next frame.
class CauseDamageEvent final : public BattleEvent::EventBase<CauseDamageEvent> {
public:
    CauseDamageEvent(IAttackableUnit* attacker, ITargetableUnit* defender, int damage, bool normalAttack,
                     bool isLowBound)
        : attacker(attacker), defender(defender), damage(damage), normalAttack(normalAttack), isLowBound(isLowBound) {}

    Handle<IAttackableUnit> attacker;
    Handle<ITargetableUnit> defender;
    int damage;
    bool normalAttack;
    bool isLowBound;
};

/// Only in stages; queued.
class OnUnitDeadEvent final : public BattleEvent::EventBase<OnUnitDeadEvent> {
public:
    explicit OnUnitDeadEvent(ITargetableUnit* unit) : Unit(unit) {}

    Handle<ITargetableUnit> Unit;
};

/// Only in stages; sent at once, so it comes before the OnUnitDeadEvent.
class OnUnitKilledEvent final : public BattleEvent::EventBase<OnUnitKilledEvent> {
public:
    explicit OnUnitKilledEvent(int killedUnitId) : KilledUnitId(killedUnitId) {}

    int KilledUnitId;
};

/// Asks the driver to kill a unit.
class IssueKillUnit final : public BattleEvent::EventBase<IssueKillUnit> {
public:
    explicit IssueKillUnit(BaseUnit* unit) : Unit(unit) {}

    Handle<BaseUnit> Unit;
};

/// Asks the driver to cast a skill.
class IssueUseSkill final : public BattleEvent::EventBase<IssueUseSkill> {
public:
    IssueUseSkill(BaseUnit* unit, int skillId) : Unit(unit), Position(unit->unitPosition()), SkillId(skillId) {}
    IssueUseSkill(const BattleField::Utility::Vector3& position, int skillId) : Position(position), SkillId(skillId) {}

    Handle<BaseUnit> Unit;  ///< may be null
    BattleField::Utility::Vector3 Position;
    int SkillId;
};

/// Asks the driver to queue more defenders.
class RequestNextDefenderUnit final : public BattleEvent::EventBase<RequestNextDefenderUnit> {
public:
    explicit RequestNextDefenderUnit(int count) : needCount(count) {}

    int needCount;
};

/// The script of a unit ends the battle, and that unit's camp loses.
class BattleFinishEvent final : public BattleEvent::EventBase<BattleFinishEvent> {
public:
    explicit BattleFinishEvent(CampType campType)
        : result(campType == CampType::Defender ? BattleResult::Attacker : BattleResult::Defender) {}

    BattleResult result;
};

}  // namespace GameLogic
