/*
 * Carries a body through the world by its velocity and spin, both of which an explosion adds to.
 */
#include "engine/view/RigidBody.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"

namespace Engine {

ENGINE_COMPONENT(RigidBody);

void RigidBody::AddExplosion(float force, const Vector3& center, float radius) {
    constexpr float DegreesPerUnit = 40;
    if (isKinematic || mass <= 0) return;
    const Vector3 away = GetTransform().Position() - center;
    const float share = radius > 0 ? std::max(1 - Length(away) / radius, 0.0f) : 1;
    // At the very centre there is no way outwards, so the push goes up and, being parallel to the
    // other side of the cross product, adds no spin.
    const Vector3 direction = Normalized(away) == Vector3() ? Vector3::Up() : Normalized(away);
    const Vector3 push = direction * (force * share * FrameTime::FixedDelta / mass);
    velocity += push;
    spin += Cross(Vector3::Up(), push) * DegreesPerUnit;  // it topples outwards
}

void RigidBody::OnFrame() {
    const Vector3 pull{0, usesGravity ? -Gravity : 0, 0};
    if (isKinematic || (pull == Vector3() && velocity == Vector3() && spin == Vector3())) return;
    const float seconds = GetRuntime().Time().delta;
    Transform& transform = GetTransform();
    // Counting half of this frame's pull keeps the fall independent of the frame rate: one second
    // from rest gives 4.905 units, in one step or in two.
    transform.SetPosition(transform.Position() + (velocity + pull * (seconds / 2)) * seconds);
    velocity += pull * seconds;
    if (spin != Vector3())
        transform.SetRotation(Normalized(Quaternion::AngleAxis(Length(spin) * seconds, spin) * transform.Rotation()));
}

}  // namespace Engine
