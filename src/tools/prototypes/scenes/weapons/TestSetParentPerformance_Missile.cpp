#include "tools/prototypes/scenes/weapons/TestSetParentPerformance_Missile.h"

#include "battle/scene/views/weapons/MissleStates.h"
#include "battle/scene/views/weapons/TheMissleControler.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(TestSetParentPerformance_Missile);
ENGINE_OPERATION(TestSetParentPerformance_Missile, EnterSimulate);
ENGINE_OPERATION(TestSetParentPerformance_Missile, SetUseDepthFlag);

void TestSetParentPerformance_Missile::BuildWeapons() {
    const auto& missile = _useSetParent ? _targetSetParentTemplate.Get() : _targetTemplate.Get();
    _selfSlotProcessor = Get<SlotProcessor>();
    if (!missile || !_selfSlotProcessor) return;
    constexpr float DegreesApart = 10;
    _weaponInfos.clear();
    for (const auto& [name, slot] : _selfSlotProcessor->GetSlotTransforms()) {
        if (!slot) continue;
        for (int copy = 0; copy < _buildCount; ++copy) {
            Engine::Transform& weapon = missile->Instantiate().GetTransform();
            weapon.SetPosition(slot->Position());
            weapon.SetEulerAngles(slot->EulerAngles() + Engine::Vector3{0, DegreesApart * float(copy), 0});
            _weaponInfos.push_back({0, slot, weapon});
        }
    }
}

void TestSetParentPerformance_Missile::ProcessAfterStart() {
    _theMissleControlers.clear();
    for (const WeaponInfo& weapon : _weaponInfos) {
        const int index = int(_theMissleControlers.size());
        auto* const missile = weapon._selfTransform ? weapon._selfTransform->Get<TheMissleControler>() : nullptr;
        _theMissleControlers.emplace_back(missile);
        if (!missile) continue;
        missile->Index = index;
        if (_targetHitPoints) missile->TargetTransform = HitPoint(index / _buildCount);
    }
}

void TestSetParentPerformance_Missile::ProcessReset(int index) {
    if (std::size_t(index) >= _theMissleControlers.size()) return;
    if (const auto& missile = _theMissleControlers[std::size_t(index)]) missile->ChangeState(TrackMissleState::Name);
}
