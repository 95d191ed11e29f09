/*
 * Times a shot from launch to arrival. ReLocate takes the typed records, OnCreate turns the
 * distance into remainingTime, and OnUpdate counts that down, notifies the launcher and then the
 * target, and destroys the projectile. The info must hold launcher and target before OnCreate
 * runs, since the time is worked out there once.
 */
#include "battle/units/base/Weapon.h"

#include <stdexcept>

#include "core/log/Debug.h"

namespace GameLogic {

void WeaponInfo::SetLauncher(IAttackableUnit* launcher) {
    _launcher = Handle<IAttackableUnit>(launcher);
    if (launcher) launcherPosition = launcher->unitPosition();
}

void Weapon::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                      Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    _info = As<WeaponInfo>(info.Get());
    _setting = As<WeaponSetting>(setting.Get());
    if (!_info || !_setting) throw std::invalid_argument("A projectile needs the info and the setting of a weapon");
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

void Weapon::OnCreate() {
    // Without a launcher or a target remainingTime keeps its default of 0, so the first update
    // ends the flight.
    if (!_info->Launcher()) return;
    Transform().SetPosition(_info->launcherPosition);
    if (!_info->Target) return;

    Vector3 from = unitPosition(), to = _info->Target->unitPosition();
    from.SetY(0);
    to.SetY(0);
    // Heights are dropped above, so only the distance along the water counts: 50 units at Speed 25
    // with a DelayFireTime of 0.5 take 2.5 seconds.
    remainingTime = (from - to).magnitude() / _setting->Speed + _setting->DelayFireTime;
}

void Weapon::OnUpdate(float deltaTime) {
    BaseUnit::OnUpdate(deltaTime);
    remainingTime -= deltaTime;
    if (remainingTime > 0 || _reached) return;
    _reached = true;
    remainingTime = 0;

    IAttackableUnit* const launcher = _info->Launcher();
    if (launcher && launcher->Enabled()) launcher->OnWeaponReachedTarget(_info->Target.Get(), _info->Identifier.Get());
    if (_info->Target)
        _info->Target->OnWeaponReached(launcher, _info->Identifier.Get());
    else
        CommonUtility::Debug::LogError("_reached if (UnitInfo.Target != null && UnitInfo.Target.Enabled)");
    Destroy(false);
}

}  // namespace GameLogic
