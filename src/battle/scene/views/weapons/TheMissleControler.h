#pragma once

#include <memory>

#include "core/state/StateMachine.h"
#include "engine/object/Callback.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"

/// A missile for shows of ships and weapons, which no battle steers. It flies as soon as it starts; its owner sets the
/// target before, and sends it again with `ChangeState(TrackMissleState::Name)`.
class TheMissleControler : public StateMachine::StateProcessor {
public:
    Engine::Ref<Engine::Transform> TargetTransform;
    int Index = 0;  ///< among the missiles of its owner
    /// Takes the index when a flight is over.
    Engine::Callback<void(int)> PlayHitEffectDelegate;

    Engine::Field<float> _RotateAddRatioSpeed{this, "_RotateAddRatioSpeed", 1};
    // In units a frame: what it gains in a second, and the most.
    Engine::Field<float> _moveAccelerationSpeed{this, "_moveAccelerationSpeed", 1};
    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 400};
    Engine::Field<float> _maxLifeTime{this, "_maxLifeTime", 10};  ///< of a flight, in seconds

    Engine::Field<Engine::MeshRenderer> _meshRender{this, "_meshRender", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _burnerEffect{this, "_burnerEffect", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _SmokeEffect{this, "_SmokeEffect", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _OtherEffect{this, "_OtherEffect", Engine::Unset::StaysEmpty};
    /// Is shown in the second place while the missile flies.
    Engine::Field<std::shared_ptr<Engine::Template>> _setParentMissileTemplate{this, "_setParentMissileTemplate"};
    Engine::Field<Engine::Transform> _placeRootMissileTransform{this, "_placeRootMissileTransform",
                                                                Engine::Unset::StaysEmpty};

    // Each does nothing for a part that the missile lacks.
    void SetMeshRenderShowState(bool show);
    virtual void SetBurnerEffectShowState(bool show);
    void SetSmokeEffectShowState(bool show);
    void SetOtherEffectShowState(bool show);

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    void SetStateMap() override;
    std::string GetDefaultStateName() const override;

private:
    friend class TrackMissleState;

    void OnEnterTrack();
    void OnHit();

    Engine::Ref<Engine::SceneObject> _childMissile;
};

/// One whose burner is a particle system, which dies out.
class TheTorpedoControler : public TheMissleControler {
public:
    void SetBurnerEffectShowState(bool show) override;
};
