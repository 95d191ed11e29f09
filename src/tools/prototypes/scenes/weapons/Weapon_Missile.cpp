#include "tools/prototypes/scenes/weapons/Weapon_Missile.h"

#include "battle/scene/views/weapons/MissleStates.h"
#include "battle/scene/views/weapons/TheMissleControler.h"
#include "engine/template/Operations.h"
#include "render/devtools/ParticleManager.h"

ENGINE_COMPONENT(Weapon_Missile);
ENGINE_OPERATION(Weapon_Missile, EnterSimulate);
ENGINE_OPERATION(Weapon_Missile, SetEableHitEffect);
ENGINE_OPERATION(Weapon_Missile, OnChangeMissilMeshShowState);
ENGINE_OPERATION(Weapon_Missile, OnChangeMissilBurnerEffectShowState);
ENGINE_OPERATION(Weapon_Missile, OnChangeMissilSmokeEffectShowState);
ENGINE_OPERATION(Weapon_Missile, OnChangeMissilOtherEffectShowState);

void Weapon_Missile::ProcessAfterStart() {
    _theMissleControlers.clear();
    for (const WeaponInfo& weapon : _weaponInfos) {
        const int index = int(_theMissleControlers.size());
        auto* const missile = weapon._selfTransform ? weapon._selfTransform->Get<TheMissleControler>() : nullptr;
        _theMissleControlers.emplace_back(missile);
        if (!missile) continue;
        missile->Index = index;
        missile->PlayHitEffectDelegate = {this, &Weapon_Missile::PlayHitEffect};
        if (_targetHitPoints) missile->TargetTransform = HitPoint(index);
    }
}

void Weapon_Missile::ProcessReset(int index) {
    if (std::size_t(index) >= _theMissleControlers.size()) return;
    if (const auto& missile = _theMissleControlers[std::size_t(index)]) missile->ChangeState(TrackMissleState::Name);
}

void Weapon_Missile::PlayHitEffect(int index) {
    if (!_enableHitEffect || std::size_t(index) >= _weaponInfos.size()) return;
    if (const Engine::Transform* const target = HitPoint(index))
        ParticleManager::Instance()->PlayParticle(_hitEffect, target->Position(), target->Rotation(), 1);
}

void Weapon_Missile::ForMissiles(void (TheMissleControler::*show)(bool), bool bShow) {
    for (const auto& missile : _theMissleControlers)
        if (missile) (missile.Get()->*show)(bShow);
}

void Weapon_Missile::OnChangeMissilMeshShowState(bool bShow) {
    ForMissiles(&TheMissleControler::SetMeshRenderShowState, bShow);
}

void Weapon_Missile::OnChangeMissilBurnerEffectShowState(bool bShow) {
    ForMissiles(&TheMissleControler::SetBurnerEffectShowState, bShow);
}

void Weapon_Missile::OnChangeMissilSmokeEffectShowState(bool bShow) {
    ForMissiles(&TheMissleControler::SetSmokeEffectShowState, bShow);
}

void Weapon_Missile::OnChangeMissilOtherEffectShowState(bool bShow) {
    ForMissiles(&TheMissleControler::SetOtherEffectShowState, bShow);
}
