/*
 * Sets out one weapon on each filled slot of its own SlotProcessor and fires them on staggered
 * timers. EnterSimulate fills _weaponInfos, and OnFrame has nothing to do until that list has
 * entries. From then on it takes the frame time off each timer and calls ProcessReset, which a
 * subclass supplies, when one falls below zero.
 */
#include "render/devtools/Weapon_Base.h"

#include <cmath>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(Weapon_Base);

void Weapon_Base::EnterSimulate() {
    HOTFIX(EnterSimulate);
    if (!GetObject().IsActive()) return;
    BuildWeapons();
    ProcessAfterStart();
}

void Weapon_Base::BuildWeapons() {
    HOTFIX(BuildWeapons);
    _selfSlotProcessor = Get<SlotProcessor>();
    if (!_targetTemplate.Get() || !_selfSlotProcessor) return;
    constexpr float SecondsApart = 0.03f;
    _weaponInfos.clear();
    for (const auto& [name, slot] : _selfSlotProcessor->GetSlotTransforms()) {
        if (!slot) continue;
        Engine::Transform& weapon = _targetTemplate.Get()->Instantiate().GetTransform();
        weapon.SetPosition(slot->Position());
        weapon.SetRotation(slot->Rotation());
        // The size before the push is the weapon's own number, so the first three wait 0, 0.03 and
        // 0.06 seconds. Skipped slots leave no gap in the timing.
        _weaponInfos.push_back({float(_weaponInfos.size()) * SecondsApart, slot, weapon});
    }
}

float Weapon_Base::NextRestTime(float restTime, float interval) {
    HOTFIX_STATIC(Weapon_Base, NextRestTime, restTime, interval);
    // With an interval of 0.5, a timer at -0.02 goes on at 0.48, so the lateness is not lost.
    return interval > 0 ? std::fmod(std::abs(restTime + interval), interval) : 0;
}

void Weapon_Base::OnFrame() {
    HOTFIX(OnFrame);
    for (std::size_t i = 0; i < _weaponInfos.size(); ++i) {
        float rest = _weaponInfos[i]._shootRestTime - GetRuntime().Time().delta;
        if (rest < 0) {
            rest = NextRestTime(rest, _resetIntervalTime);
            ProcessReset(int(i));
        }
        _weaponInfos[i]._shootRestTime = rest;
    }
}

Engine::Transform* Weapon_Base::HitPoint(int index) const {
    HOTFIX(HitPoint, index);
    return _targetHitPoints ? _targetHitPoints->GetSlotTransform(Core::Format("Slot_{0}", index + 1)) : nullptr;
}
