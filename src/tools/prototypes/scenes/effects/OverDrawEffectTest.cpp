/*
 * Creates copies of an effect at a fixed interval, slot by slot, and destroys each when its time
 * is up. That time is the longest particle duration found in the template. The number of living
 * copies is offered to the performance display for as long as this object exists.
 */
#include "tools/prototypes/scenes/effects/OverDrawEffectTest.h"

#include <algorithm>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/ParticleSystem.h"
#include "render/devtools/Weapon_Base.h"
#include "tools/console/panel/DisplayPerformanceInfo.h"

ENGINE_COMPONENT(OverDrawEffectTest);

using Engine::ParticleSystem;

void OverDrawEffectTest::OnStart() {
    _createRestTime = _createIntervalTime;
    _selfTransform = &GetTransform();
    if (_targetEffect.Get()) {
        const Engine::SceneObject& effect = _targetEffect.Get()->Prototype();
        for (const auto& particles :
             {effect.GetAll<ParticleSystem>(), effect.GetAllInChildren<ParticleSystem>(Engine::Inactive::Include)})
            if (const ParticleSystem* const longest = GetMaxLengthParticle(particles))
                _duration = std::max(_duration, longest->duration.Get());
    }
    // The function holds this pointer, so OnDestroyed must take the entry out again.
    DisplayPerformanceInfo::_getOverDrawEffectDelegates()[this] = [this] { return GetObjectCount(); };
}

void OverDrawEffectTest::OnDestroyed() {
    DisplayPerformanceInfo::_getOverDrawEffectDelegates().erase(this);
}

void OverDrawEffectTest::OnFrame() {
    const float deltaTime = GetRuntime().Time().delta;
    // Runs before the checks, so old copies still end when nothing new can be placed, and a new
    // copy does not age in its first frame.
    Age(deltaTime);
    if (!_slotProcessor || !_targetEffect.Get()) return;
    _createRestTime -= deltaTime;
    if (_createRestTime > 0) return;
    _createRestTime = Weapon_Base::NextRestTime(_createRestTime, _createIntervalTime);
    if (_slotProcessor->GetSlotCounts() > 0) PlaceNext();
}

void OverDrawEffectTest::Age(float deltaTime) {
    std::erase_if(_particleInfos, [deltaTime](ParticleInfo& info) {
        info.restTime -= deltaTime;
        if (info.restTime > 0) return false;
        // The copy may have been destroyed elsewhere; its entry goes all the same.
        if (info.copy) info.copy->Destroy();
        return true;
    });
}

void OverDrawEffectTest::PlaceNext() {
    if (const auto* const slot = _slotProcessor->GetSlotTransform(Core::Format("Slot_{0}", _targetSlotIndex + 1))) {
        Engine::SceneObject& copy = _targetEffect.Get()->Instantiate(&_selfTransform->GetObject());
        copy.GetTransform().SetPosition(slot->Position());
        _particleInfos.push_back({copy, _duration});
    }
    // Goes on even if the slot was not found. With three slots the names run from Slot_1 to Slot_3
    // and begin again; OnFrame has made sure that the count is not zero.
    _targetSlotIndex = (_targetSlotIndex + 1) % _slotProcessor->GetSlotCounts();
}
