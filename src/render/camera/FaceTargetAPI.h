#pragma once

#include "engine/loop/Routine.h"
#include "engine/template/Event.h"

namespace Engine {
class Animator;
}

/// Aims a part of a model, such as a turret, at a target on the level. It only raises rotations; the template binds
/// them to the part. Without a `sourcePoint` it does nothing.
class FaceTargetAPI : public Engine::Component {
public:
    using QuaternionInvoke = Engine::Event<Engine::Quaternion>;

    QuaternionInvoke rotateInvoker{this, "rotateInvoker"};
    Engine::Field<Engine::Transform> faceTarget{this, "faceTarget", Engine::Unset::StaysEmpty};  ///< for an editor
    /// From where it aims, and how the part is turned now.
    Engine::Field<Engine::Transform> sourcePoint{this, "sourcePoint", Engine::Unset::StaysEmpty};

    void FaceTarget(Engine::Vector3 target);
    void FaceTarget(const Engine::Transform* target);
    /// Halfway, so call it in every frame. The model's animator rests from then on.
    void SmoothFaceTarget(Engine::Vector3 target);
    void SmoothFaceTarget(const Engine::Transform* target);
    /// Remembers the pose to which the part goes back.
    void StopAnimator();
    /// A tenth of the way back, so call it in every frame. A second after the first call the animator goes on.
    void SmoothStopFaceTarget();

    void OnDestroyed() override;

private:
    Engine::Animator* IdleAnimator();
    Engine::Quaternion Towards(Engine::Vector3 target) const;
    Engine::Routine ResumeAnimator();

    Engine::Ref<Engine::Animator> _idleAnimator;
    Engine::Quaternion _idleQuaternion;
    bool _isIdle = false;
    Engine::RoutineHandle _resuming;
};
