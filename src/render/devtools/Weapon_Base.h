#pragma once

#include "engine/template/Template.h"
#include "render/grid/SlotProcessor.h"

/// Base of the testers that fire many weapons of one kind at once, to judge their look and their cost: one stands on
/// each slot of the tester's own model and fires at the target's slot of the same number, one shortly after the other.
class Weapon_Base : public Engine::Component {
public:
    /// Play hit effects.
    bool EableHitEffect() const { return _enableHitEffect; }
    void SetEableHitEffect(bool enable) { _enableHitEffect = enable; }

    /// Places the weapons; nothing happens before. A second call places more of them.
    void EnterSimulate();

    /// When something is due again that was due `restTime` ago (0 or less), so that it keeps its pace: in the next
    /// frame without an interval.
    static float NextRestTime(float restTime, float interval);

    void OnFrame() override;

protected:
    struct WeaponInfo {
        float _shootRestTime = 0;                         ///< in seconds
        Engine::Ref<Engine::Transform> _targetTransform;  ///< its slot
        Engine::Ref<Engine::Transform> _selfTransform;
    };

    virtual void BuildWeapons();
    virtual void ProcessAfterStart() {}
    /// One weapon fires.
    virtual void ProcessReset(int index) = 0;

    /// Where the weapon of this index aims, or null: "Slot_1" for the first.
    Engine::Transform* HitPoint(int index) const;

    Engine::Field<std::shared_ptr<Engine::Template>> _targetTemplate{this, "_targetTemplate"};
    Engine::Field<SlotProcessor> _targetHitPoints{this, "_targetHitPoints", Engine::Unset::StaysEmpty};
    Engine::Field<float> _resetIntervalTime{this, "_resetIntervalTime", 0.5f};  ///< in seconds
    Engine::Field<std::shared_ptr<Engine::Template>> _hitEffect{this, "_hitEffect"};
    Engine::Ref<SlotProcessor> _selfSlotProcessor;
    std::vector<WeaponInfo> _weaponInfos;
    Engine::Field<bool> _enableHitEffect{this, "_enableHitEffect", true};
};
