/*
 * Stretches a beam between the gun and the target, both read anew in each step. Launch hides the
 * body and starts a delay; once that has passed, the body and the landing effect begin together,
 * and the explosion follows near the end.
 */
#include "battle/scene/views/weapons/BaseLineClientUnit.h"

#include "engine/script/Hotfix.h"
#include "engine/view/LineRenderer.h"

ENGINE_COMPONENT(BattleField::BaseLineClientUnit);

namespace BattleField {

void BaseLineClientUnit::OnLaunched() {
    HOTFIX(OnLaunched);
    // A scale of 0 would spoil the division below, so it counts as 1.
    const float scale = TimeScale() > 0 ? TimeScale() : 1;
    if (fire->effect) fire->effect->SetTimeScale(scale);
    _delayFireTime = (weaponUnit->UnitSetting()->DelayFireTime + delayTime) / scale;
    _isBurning = false;
    if (body->transform) body->transform->GetObject().SetActive(false);
    // Lays the beam out within the launch instead of waiting for the first update.
    Advance(0);
}

void BaseLineClientUnit::Advance(float step) {
    HOTFIX(Advance, step);
    if (launcher) GetTransform().SetPosition(launcher->Position());
    LookAt(attackTargetPosition);
    const float length = Distance(GetTransform().Position(), attackTargetPosition);
    for (Engine::LineRenderer* const line : _lines)
        if (line) line->points->back() = Engine::Vector3::Forward() * length;

    if (LunchedTime() < _delayFireTime) return;
    // Runs PlayBody once, although later steps reach this line too.
    if (!std::exchange(_isBurning, true)) PlayBody();
    if (weaponRemainingTime < effectEndTime) Explosion();
}

void BaseLineClientUnit::PlayBody() {
    HOTFIX(PlayBody);
    if (body->transform) body->transform->GetObject().SetActive(true);
    body->Play(emitSound);
    reach->Reset();
    reach->Play(attackTargetPosition, {}, emitSound);
}

void BaseLineClientUnit::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The base handles just fire, body and explosion; reach is this class's to end and to list.
    reach->Destroy();
    WeaponBase::OnDestroyFromBase();
}

void BaseLineClientUnit::CollectEffectPath(std::vector<std::string>& paths) const {
    HOTFIX(CollectEffectPath, paths);
    WeaponBase::CollectEffectPath(paths);
    reach->CollectEffectPath(paths);
}

}  // namespace BattleField
