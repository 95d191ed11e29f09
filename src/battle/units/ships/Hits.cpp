/*
 * Holds the steps that follow a hit: events for the view, log entries and the settling of death.
 * ReportHitPoints expects NowHp to be lowered already, since nothing here takes damage off.
 */
#include "battle/units/ships/Hits.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/base/Weapon.h"
#include "core/log/Debug.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

void ShowHit(ITargetableUnit& target, IAttackableUnit* attacker, const FireIdentifier* identifier) {
    // A null attacker stays null through the cast, so the event is still sent, without an
    // attacker.
    target.OnLogicEvent(LogicEventType::BeAttacked, static_cast<BaseUnit*>(attacker));
    if (identifier && identifier->isCriticle) target.OnLogicEvent(LogicEventType::BeAttackedIsCriticle);
}

void LogHit(ITargetableUnit& target, const FireIdentifier& identifier) {
    target.BattleModule()->WriteLog<Simulator::UnderAttackEventLog>(identifier.AttackerUnit.Get(), &target,
                                                                    identifier.Damage);
}

void ShowDirectDamage(ITargetableUnit& target, const TableManager::BattleEffectSetting& row, int damage) {
    target.BattleModule()->WriteLog<Simulator::TriggerEffectEventLog>(target, BattleEffectType::DirectDamage, damage,
                                                                      0);
    target.OnLogicEvent(LogicEventType::ShakeCamera, BoxingInt{row.BattleEffectID});
}

int GivenUpDamage(const FireIdentifier& identifier) {
    CommonUtility::Debug::LogError("OnGiveUpAttack Should Not be happend");
    return identifier.Damage;
}

bool ReportHitPoints(ITargetableUnit& target, IUnitHpInfo& info) {
    IBattleModule& module = *target.BattleModule();
    info.SetNeedUpdateHp(true);
    module.needUpdateForce = true;
    // The IsDead test lets a death be reported once: the first call at 0 hit points goes on and
    // sets the flag, and a later one returns false here, so the caller does not destroy the target
    // again.
    if (info.NowHp > 0 || target.IsDead()) return false;

    module.WriteLog<Simulator::DeadEventLog>(target);
    target.OnLogicEvent(LogicEventType::IsDead);
    target.SetIsDead(true);
    module.AddDeadInfo(target);
    return true;
}

}  // namespace GameLogic
