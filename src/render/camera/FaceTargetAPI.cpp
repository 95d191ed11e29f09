/*
 * Works out level rotations towards a target and raises them through rotateInvoker. Smooth aiming
 * starts from the present rotation of sourcePoint in each call, so it closes in only if a listener
 * applies what was raised. It also stores the pose and disables the animator found among the
 * parents; SmoothStopFaceTarget blends back to that pose while a routine waits to enable the
 * animator again.
 */
#include "render/camera/FaceTargetAPI.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

using Engine::Quaternion;
using Engine::Vector3;

ENGINE_COMPONENT(FaceTargetAPI);

namespace {

/// Part by part, the shorter way round.
Quaternion LinearBlend(const Quaternion& a, const Quaternion& b, float t) {
    // A quaternion and its negative are the same rotation. A negative dot product means the far
    // one of the two was given, so its weight changes sign: t = 0.1 then gives 0.9 and -0.1.
    const float kept = 1 - t, taken = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -t : t;
    return Normalized(Quaternion{a.x * kept + b.x * taken, a.y * kept + b.y * taken, a.z * kept + b.z * taken,
                                 a.w * kept + b.w * taken});
}

}  // namespace

Quaternion FaceTargetAPI::Towards(Vector3 target) const {
    HOTFIX(Towards, target);
    // Dropping the height keeps the aim level: a difference of (3, 5, 4) becomes (3, 0, 4).
    // Callers must have checked sourcePoint.
    return Quaternion::LookRotation((target - sourcePoint->Position()) * Vector3(1, 0, 1));
}

void FaceTargetAPI::FaceTarget(Vector3 target) {
    HOTFIX(FaceTarget, target);
    if (sourcePoint) rotateInvoker.Raise(Towards(target));
}

void FaceTargetAPI::FaceTarget(const Engine::Transform* target) {
    HOTFIX(FaceTarget, target);
    if (target) FaceTarget(target->Position());
}

void FaceTargetAPI::SmoothFaceTarget(Vector3 target) {
    HOTFIX(SmoothFaceTarget, target);
    if (!sourcePoint) return;
    StopAnimator();
    // Each call halves what is left: 80 degrees become 40, then 20.
    rotateInvoker.Raise(LinearBlend(sourcePoint->Rotation(), Towards(target), 0.5f));
}

void FaceTargetAPI::SmoothFaceTarget(const Engine::Transform* target) {
    HOTFIX(SmoothFaceTarget, target);
    if (target) SmoothFaceTarget(target->Position());
}

Engine::Animator* FaceTargetAPI::IdleAnimator() {
    HOTFIX(IdleAnimator);
    if (!_idleAnimator) _idleAnimator = GetObject().GetInParents<Engine::Animator>();
    return _idleAnimator;
}

void FaceTargetAPI::StopAnimator() {
    HOTFIX(StopAnimator);
    // An animator that is already off ends the call here, so repeated aiming does not overwrite
    // the stored pose with an aimed one.
    if (!sourcePoint || !IdleAnimator() || !_idleAnimator->IsEnabled()) return;
    _idleQuaternion = sourcePoint->Rotation();
    _idleAnimator->SetEnabled(false);
    _isIdle = false;
}

void FaceTargetAPI::SmoothStopFaceTarget() {
    HOTFIX(SmoothStopFaceTarget);
    if (!sourcePoint || !IdleAnimator()) return;
    // Only the first call after StopAnimator starts the wait; restarting it in every frame would
    // keep the animator off.
    if (!std::exchange(_isIdle, true)) {
        // Not a routine of this component: a model that is hidden meanwhile would never move again.
        _resuming.Stop();
        _resuming = GetRuntime().StartRoutine(ResumeAnimator());
    }
    // Once the animator runs again nothing more is raised. Ten calls leave about a third of the
    // way, as 0.9 to the tenth power is 0.35.
    if (!_idleAnimator->IsEnabled()) rotateInvoker.Raise(LinearBlend(sourcePoint->Rotation(), _idleQuaternion, 0.1f));
}

Engine::Routine FaceTargetAPI::ResumeAnimator() {
    HOTFIX_ROUTINE(ResumeAnimator);
    co_await Engine::Seconds(1);
    if (_idleAnimator) _idleAnimator->SetEnabled(true);
}

void FaceTargetAPI::OnDestroyed() {
    HOTFIX(OnDestroyed);
    _resuming.Stop();
}
