/*
 * Makes a building shoot. Attack takes one shot from the ammunition check through aiming and the
 * missile to the damage sent, and restarts the cool-down on the way. What happens on arrival is
 * separate: OnWeaponReachedTarget may then use a skill on the target.
 */
#include "battle/units/stage/AttackableBuilding.h"

#include "battle/ai/BattleBuildingAI.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/settings/UnitSetUp.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

void AttackableBuilding::OnCreate() {
    PlaceUnit(*this, *UnitInfo());
    SetShotInterval(float(UnitSetting()->Cooldown));
}

Handle<AI::IFSMModule> AttackableBuilding::GetFsmModule() {
    return Context().Make<AI::BattleBuildingAI>();
}

void AttackableBuilding::Attack(ITargetableUnit& target) {
    // Floats just below 2^31 lie 128 apart, so taking 0.03 s off rounds back to the same value.
    constexpr float forEver = 0x1p31f;  // too large for a frame's time to take anything off
    if (IsDead()) return;
    const Handle<WeaponSetting>& weapon = UnitSetting()->WeaponSetting;
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // Ammunition counts as gone at the limit, not just under it: with a GateAmmoResult_Base of 10,
    // a count of 10 silences the building and 11 still fires.
    if (!weapon || constants.GateAmmoResult_Base >= UnitInfo()->AmmoCount()) return SetAttackCoolDown(forEver);

    const std::optional<Shot> shot = Aim(target, 1);
    // Without a shot nothing is spent and the cool-down is not restarted here, so a later call can
    // try again.
    if (!shot) return;
    LogShot(target, shot->damage);
    CreateMissile(target, *shot, weapon);
    RestartCoolDown();
    OnLogicEvent(LogicEventType::Attack, &target);
    UseAmmo(target, shot->damage);
    SendDamage(target, *shot);
}

void AttackableBuilding::UseAmmo(const ITargetableUnit& target, int damage) {
    if (!UnitInfo()->UseAmmo) return;
    const BaseShip* const ship = target.AsShip();
    // The second argument is the Durable of a ship. For other targets it is the damage itself, so
    // a shot of 40 passes 40 and 40.
    UnitInfo()->UseAmmo(damage, float(ship ? ship->UnitInfo()->ShipBattleAbility->Durable : damage));
}

void AttackableBuilding::OnWeaponReachedTarget(ITargetableUnit* target, FireIdentifier*) {
    if (target && UnitSetting()->UltOrbEffectID != 0) UseBattleSkill(UnitSetting()->UltOrbEffectID, target);
}

float AttackableBuilding::GetWeaponReachTargetTime(const ITargetableUnit& target) const {
    const Handle<WeaponSetting>& weapon = UnitSetting()->WeaponSetting;
    return weapon ? FlightTime(unitPosition(), target.unitPosition(), *weapon) : 0;
}

float AttackableBuilding::HandleBattleEffectWithDetect() {
    const std::optional<BuildingAbility>& ability = UnitInfo()->BuildingBattleAbility;
    if (!ability)
        CommonUtility::Debug::LogErrorFormat("Get UnitInfo.BuildingBattleAbility.Detect Fail!! {0}", ProfilerTag());
    // Missing combat values are logged but do not stop the step: the effects are then worked out
    // on a base of 0. The result is kept in cachedDetect as well as returned.
    return cachedDetect = WithEffects(BattleEffectAffectedAbility::Detect, ability ? ability->Detect : 0);
}

void AttackableBuilding::LogAttackTarget(const ITargetableUnit& target) {
    if (!BattleModule()->IsLogging()) return;  // The tags are not made for nothing.
    BattleModule()->WriteLog(Simulator::EventType::Info, {{"TryAttackUnit", ProfilerTag()},
                                                          {"UnitID", UnitInfo()->Id},
                                                          {"Position", unitPosition()},
                                                          {"CoolDown", AttackCoolDown()},
                                                          {"SelectedTarget", target.ProfilerTag()},
                                                          {"TargetID", target.UnitInfo()->Id},
                                                          {"TargetPosition", target.unitPosition()}});
}

}  // namespace GameLogic
