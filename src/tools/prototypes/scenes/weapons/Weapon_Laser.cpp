#include "tools/prototypes/scenes/weapons/Weapon_Laser.h"

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(Weapon_Laser);
ENGINE_OPERATION(Weapon_Laser, EnterSimulate);
ENGINE_OPERATION(Weapon_Laser, SetEableHitEffect);
ENGINE_OPERATION(Weapon_Laser, SetEnableLineRender);
ENGINE_OPERATION(Weapon_Laser, SetEableAggregateEffect);

using Engine::ParticleSystem;
using Engine::SceneObject;

namespace {

void ShowLaserEffect(SceneObject* effect, ParticleSystem* particles, bool show) {
    if (effect) effect->SetActive(show);
    if (!particles) return;
    if (show)
        particles->Play();
    else
        particles->Stop();
}

SceneObject* MakeLaserEffect(const std::shared_ptr<Engine::Template>& effect) {
    return effect ? &effect->Instantiate() : nullptr;
}

ParticleSystem* LaserParticles(const SceneObject* effect) {
    return effect ? effect->GetInChildren<ParticleSystem>(Engine::Inactive::Include) : nullptr;
}

}  // namespace

void Weapon_Laser::ProcessAfterStart() {
    for (LineRenderInfo& info : _lineRenders) {  // the weapons of an earlier start stay, but fire no more
        if (info._targetLineRender) info._targetLineRender->SetEnabled(false);
        ShowLaserEffect(info._hitEffect, info._hitParticleSystem, false);
        ShowLaserEffect(info._aggregateEffect, info._aggregateParticleSystem, false);
    }
    _lineRenders.clear();
    for (const WeaponInfo& weapon : _weaponInfos) {
        LineRenderInfo& info = _lineRenders.emplace_back();
        if (!weapon._selfTransform) continue;
        info._targetLineRender = weapon._selfTransform->GetObject().GetInChildren<Engine::LineRenderer>();
        if (info._targetLineRender) {
            info._targetLineRender->points = std::vector<Engine::Vector3>(2);
            info._targetLineRender->SetEnabled(false);
        }
        if (SceneObject* const effect = MakeLaserEffect(_aggregateEffect)) {
            info._aggregateEffect = effect;
            info._aggregateTransform = effect->GetTransform();
            info._aggregateParticleSystem = LaserParticles(effect);
            info._aggregateTransform->SetLocalPosition(weapon._selfTransform->Position());
            ShowLaserEffect(effect, info._aggregateParticleSystem, _enableAggregateEffect);
        }
        if (SceneObject* const effect = MakeLaserEffect(_hitEffect)) {
            info._hitEffect = effect;
            info._hitTransform = effect->GetTransform();
            info._hitParticleSystem = LaserParticles(effect);
            effect->SetActive(false);
        }
    }
}

void Weapon_Laser::ProcessReset(int index) {
    const auto weapon = std::size_t(index);
    if (weapon >= _weaponInfos.size() || weapon >= _lineRenders.size()) return;
    const Engine::Transform* const target = HitPoint(index);
    const auto& self = _weaponInfos[weapon]._selfTransform;
    if (!target || !self) return;
    LineRenderInfo& info = _lineRenders[weapon];
    if (info._targetLineRender) {
        info._targetLineRender->SetEnabled(_enableLineRender);
        info._targetLineRender->points = {self->Position(), target->Position()};
    }
    ShowLaserEffect(info._aggregateEffect, info._aggregateParticleSystem, false);
    if (info._hitTransform) info._hitTransform->SetLocalPosition(target->Position());
    ShowLaserEffect(info._hitEffect, info._hitParticleSystem, _enableHitEffect);
    info._restShowTime = _resetIntervalTime * _keepRatio;
}

void Weapon_Laser::OnFrame() {
    Weapon_Base::OnFrame();
    for (LineRenderInfo& info : _lineRenders) {
        if (info._restShowTime < 0) continue;
        info._restShowTime -= GetRuntime().Time().delta;
        if (info._restShowTime > 0) continue;
        if (info._targetLineRender) info._targetLineRender->SetEnabled(false);
        ShowLaserEffect(info._hitEffect, info._hitParticleSystem, false);
        ShowLaserEffect(info._aggregateEffect, info._aggregateParticleSystem, _enableAggregateEffect);
        info._restShowTime = -1;
    }
}
