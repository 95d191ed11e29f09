/*
 * Collects the placement that the battle reports and writes it to the object in one pass over all
 * listed binders. The setters only store a change and raise dirty; OnTransformUpdate writes both
 * values and lowers it.
 */
#include "battle/scene/views/units/TransformBinder.h"

#include <vector>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace {

struct TransformBinders {
    std::vector<Engine::Ref<TransformBinder>> list;
};

}  // namespace

void TransformBinder::SetTransform(Engine::Transform& transform) {
    HOTFIX(SetTransform, transform);
    _transform = transform;
    _position = transform.Position();
    _rotation = transform.Rotation();
    // Listed once, however often it gets a new transform.
    if (!std::exchange(_isListed, true)) Engine::Service<TransformBinders>().list.emplace_back(this);
}

void TransformBinder::SetPosition(const Engine::Vector3& position) {
    HOTFIX(SetPosition, position);
    constexpr float SquaredTolerance = 1e-10f;
    const Engine::Vector3 way = position - _position;
    // Measured from the last stored place, so steps under 0.00001 units add up until they count.
    if (Dot(way, way) < SquaredTolerance) return;
    _position = position;
    dirty = true;
}

void TransformBinder::SetRotation(const Engine::Quaternion& rotation) {
    HOTFIX(SetRotation, rotation);
    constexpr float SameFrom = 0.999999f;
    const Engine::Quaternion& old = _rotation;
    // For unit quaternions the sum is the cosine of half the angle between them, so turns under
    // about 0.16 degrees are passed over.
    if (rotation.x * old.x + rotation.y * old.y + rotation.z * old.z + rotation.w * old.w > SameFrom) return;
    _rotation = rotation;
    dirty = true;
}

void TransformBinder::UpdateTransformBinders() {
    HOTFIX_STATIC(TransformBinder, UpdateTransformBinders);
    std::erase_if(Engine::Service<TransformBinders>().list, [](const Engine::Ref<TransformBinder>& binder) {
        if (binder) binder->OnTransformUpdate();
        return !binder;
    });
}

void TransformBinder::OnTransformUpdate() {
    // Without needUpdateBind dirty stays up, for the view to read and clear.
    if (!needUpdateBind || !dirty || !_transform) return;
    dirty = false;
    _transform->SetPosition(_position);
    _transform->SetRotation(_rotation);
}
