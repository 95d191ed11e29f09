/*
 * Shows the shots of one weapon of the battle. Creation launches the first shot, the root, which
 * sends the rest of the salvo; each takes aim, registers for updates and steps through OnUpdate,
 * where subclasses move it in Advance. The root waits for the battle to end it, while the others
 * end themselves when their time is over. UnitDestroy then gives up the weapon, stops the updates
 * and recycles the view a little later.
 */
#include "battle/scene/views/weapons/WeaponBase.h"

#include "battle/scene/views/units/IFirePoint.h"
#include "battle/scene/views/units/IHitPoint.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "services/time/TimeManager.h"

ENGINE_COMPONENT(BattleField::WeaponBase);

namespace BattleField {

using CommonUtility::Debug;

void WeaponBase::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    Launch(nullptr, false);
    // A launch without aim has already let go of the weapon; then no further shots follow.
    if (!weaponUnit) return;
    // With 5 shots, 2 s left and a FireCDTime of 0.5, the interval is min(0.5, 0.4) = 0.4, so they
    // leave at 0.4, 0.8, 1.2 and 1.6. An interval of 0 sends them all now, from the same gun.
    const GameLogic::WeaponSetting& setting = *weaponUnit->UnitSetting();
    // They all leave before the first one hits.
    const float interval = std::min(setting.FireCDTime, weaponRemainingTime / float(setting.BulletCount));
    for (int bullet = 1; bullet < setting.BulletCount; ++bullet)
        if (interval > 0)
            Schedule(
                interval * float(bullet), [this] { MultiWeaponLaunch(false); }, true);
        else
            MultiWeaponLaunch(true);
}

void WeaponBase::MultiWeaponLaunch(bool sameLaunch) {
    HOTFIX(MultiWeaponLaunch, sameLaunch);
    auto* const loader = ::Utility::Resource::LoadManager::Instance();
    if (!weaponUnit || !loader) return;
    const GameLogic::WeaponSetting& setting = *weaponUnit->UnitSetting();
    Engine::SceneObject* const object = loader->InstantiateFromPreloadTemplate(setting.TemplatePath);
    if (!object) return Debug::LogErrorFormat("Init BattleUnit Fail GameUnit = null UnitID = [{0}]", setting.Id);
    auto* const bullet = object->Get<WeaponBase>();
    if (!bullet) {
        loader->Recycle(object);
        return Debug::LogErrorFormat("The template of a weapon has no view, UnitID = [{0}]", setting.Id);
    }
    // The unit must be set first, since Launch reads the weapon from it.
    bullet->SetUnit(weaponUnit.Get());
    bullet->Launch(this, sameLaunch);
}

// Starts a flight on a view that may have flown before, so what the last one left is reset first.
// Without a reference this is the root; sameLaunch needs a reference, whose gun it shares.
void WeaponBase::Launch(WeaponBase* reference, bool sameLaunch) {
    HOTFIX(Launch, reference, sameLaunch);
    BaseVisibleUnit::OnUnitCreate();
    DisableTransformUpdate();
    _destroyDispose.reset();
    explosion->Reset();
    isExplosed = false;
    isRootWeapon = emitSound = !reference;
    _timeGroup = ::Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);

    weaponUnit = GameLogic::Handle<GameLogic::Weapon>(Unit()->AsWeapon());
    // Counted before the aim is known; if that fails, UnitDestroy takes it back.
    if (weaponUnit) ++weaponUnit->Context().onFireAmount;
    if (!weaponUnit || !TakeAim(reference, sameLaunch)) return UnitDestroy();
    // A later shot flies as long as the first: if that had 2 s and 1.6 are left now, delayTime is
    // 0.4 and the life is 1.6 + 0.4 = 2.
    delayTime = reference ? reference->expectedLifeTime - weaponUnit->remainingTime : 0;
    weaponRemainingTime = expectedLifeTime = weaponUnit->remainingTime + delayTime;

    updateUse().RegisterUpdate(*this);
    OnLaunched();
    fire->Play(launchPosition, GetTransform().Rotation(), emitSound);
}

bool WeaponBase::TakeAim(const WeaponBase* reference, bool sameLaunch) {
    HOTFIX(TakeAim, reference, sameLaunch);
    GameLogic::IAttackableUnit* const attacker = weaponUnit->UnitInfo()->Launcher();
    GameLogic::ITargetableUnit* const attacked = weaponUnit->UnitInfo()->Target.Get();
    if (!attacker || !attacked) return false;

    // Its own place serves when the attacker has no fire points or offers none.
    launcher = GetTransform();
    if (sameLaunch)
        launcher = reference->launcher;
    else if (auto* const guns = dynamic_cast<IFirePoint*>(attacker->VisibleUnit())) {
        if (Engine::Transform* const point = guns->GetNextFireTransform(Engine::Vector3(attacked->unitPosition())))
            launcher = *point;
        else
            Debug::LogWarningFormat("launcher NULL {0} , {1}", attacker->Index(), GetObject().Name());
    }
    if (!launcher) return false;
    launchPosition = launcher->Position();
    GetTransform().SetPosition(launchPosition);

    // A target without a view still gets the later shots, which take over the aim of the root. The
    // root has no such aim to borrow and gives up.
    if (attacked->VisibleUnit()) {
        auto* const view = dynamic_cast<BaseVisibleUnit*>(attacked->VisibleUnit());
        if (!view) return false;
        attackTarget = view->GetTransform();
        auto* const hull = dynamic_cast<IHitPoint*>(view);
        relatedPoint = hull ? hull->GetNextHitPoint(launchPosition) : Engine::Vector3();
    } else if (reference) {
        attackTarget = reference->attackTarget;
        relatedPoint = reference->relatedPoint;
        attackTargetPosition = reference->attackTargetPosition;
    } else {
        return false;
    }
    // Needs launchPosition, which a locked height is taken from, and must come before LookAt,
    // which uses the point.
    FollowTarget();
    LookAt(attackTargetPosition);

    using GameLogic::UnitType;
    const GameLogic::IUnitInfo& info = *attacked->UnitInfo();
    explosionType = eExplosionType::Default;
    if (info.UnitType == UnitType::Submarine && attacker->UnitInfo()->UnitType != UnitType::Submarine)
        explosionType = eExplosionType::UnderSea;
    // Explosion shows nothing for this kind.
    if (info.UnitType == UnitType::Battleship && attacked->UnitInfo()->HpInfo()->NowShield > 0)
        explosionType = eExplosionType::Shield;
    return true;
}

void WeaponBase::FollowTarget() {
    HOTFIX(FollowTarget);
    // When the target is gone the last point stays, and the shot flies on to it.
    if (!attackTarget) return;
    attackTargetPosition = attackTarget->Position() + relatedPoint;
    if (lockYPosition) attackTargetPosition.y = launchPosition.y;
}

void WeaponBase::LookAt(const Engine::Vector3& point) {
    HOTFIX(LookAt, point);
    const Engine::Vector3 way = point - GetTransform().Position();
    if (way != Engine::Vector3()) GetTransform().SetRotation(Engine::Quaternion::LookRotation(way));
}

void WeaponBase::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    // The end that OnUnitDestroy asked for is carried out here, in the view's own update.
    if (const auto isDispose = std::exchange(_destroyDispose, std::nullopt)) return DoRealUnitDestroy(*isDispose);
    FollowTarget();
    // The remaining time runs at the battle's pace: at scale 2 a frame of 0.02 s takes off 0.04.
    const float step = dt * TimeScale();
    weaponRemainingTime -= step;
    if (weaponRemainingTime > 0)
        Advance(step);
    else if (isRootWeapon)
        GetTransform().SetPosition(FarVector3);  // the battle tells when it hits
    else
        DoRealUnitDestroy(false);
}

void WeaponBase::Explosion() {
    HOTFIX(Explosion);
    // The flag lets this happen once per launch, though a beam calls it in each of its last steps
    // and the end calls it again.
    if (std::exchange(isExplosed, true) || explosionType == eExplosionType::Shield) return;
    const bool isUnderSea = explosionType == eExplosionType::UnderSea;
    if (isUnderSea) attackTargetPosition.y = 0;
    explosion->SetEffectPlayName(isUnderSea ? "Submarine" : "");
    explosion->Play(attackTargetPosition, {}, emitSound);
}

void WeaponBase::OnUnitDestroy(bool isDispose) {
    HOTFIX(OnUnitDestroy, isDispose);
    _destroyDispose = isDispose;
}

void WeaponBase::DoRealUnitDestroy(bool isDispose) {
    HOTFIX(DoRealUnitDestroy, isDispose);
    // A battle that is torn down ends its shots without sound.
    if (isDispose) emitSound = false;
    Explosion();
    UnitDestroy();
}

void WeaponBase::UnitDestroy() {
    HOTFIX(UnitDestroy);
    constexpr float SecondsUntilReuse = 1;
    ReleaseWeapon();
    updateUse().UnRegisterUpdate(*this);
    GetTransform().SetPosition(FarVector3);
    // Drops shots not yet sent; it must come before Schedule, or the recycling would be dropped
    // too.
    UnshceduleAll();
    Schedule(SecondsUntilReuse, &WeaponBase::RecycleSceneObject, true);
}

// May be called repeatedly: the handle is empty after the first call, so the count goes down once
// for each launch.
void WeaponBase::ReleaseWeapon() {
    HOTFIX(ReleaseWeapon);
    if (weaponUnit) --weaponUnit->Context().onFireAmount;
    weaponUnit = nullptr;
}

void WeaponBase::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    ReleaseWeapon();  // a battle that ends gives back also what still flies
    body->Recyle();
    BaseVisibleUnit::RecycleSceneObject(interval, dt);
}

void WeaponBase::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ReleaseWeapon();
    for (auto* const part : {&fire, &body, &explosion}) (*part)->Destroy();
    BaseVisibleUnit::OnDestroyFromBase();
}

void WeaponBase::CollectEffectPath(std::vector<std::string>& paths) const {
    HOTFIX(CollectEffectPath, paths);
    for (const auto* const part : {&fire, &body, &explosion}) (*part)->CollectEffectPath(paths);
}

}  // namespace BattleField
