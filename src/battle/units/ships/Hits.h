#pragma once

#include "battle/units/base/UnitRoles.h"

// What ships and buildings do alike when they are hit.
namespace GameLogic {

/// Tells the view of the target that a projectile has arrived. Attacker and identifier may be null.
void ShowHit(ITargetableUnit& target, IAttackableUnit* attacker, const FireIdentifier* identifier);
void LogHit(ITargetableUnit& target, const FireIdentifier& identifier);
/// Logs the damage of a skill and shakes the camera.
void ShowDirectDamage(ITargetableUnit& target, const TableManager::BattleEffectSetting& row, int damage);
/// No attacker takes a shot back; if one does, it is logged. Answers the damage to give back to the prediction.
int GivenUpDamage(const FireIdentifier& identifier);
/// Has the hit points drawn and counted anew. A target that has none left dies here and is reported: true then, and its
/// caller destroys it.
bool ReportHitPoints(ITargetableUnit& target, IUnitHpInfo& info);

}  // namespace GameLogic
