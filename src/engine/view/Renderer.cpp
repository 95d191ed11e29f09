#include "engine/view/Renderer.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/view/Visibility.h"

namespace Engine {

void Renderer::OnEnabled() {
    GetRuntime().Service<Visibility>().Join(*this);
}

void Renderer::OnDisabled() {
    GetRuntime().Service<Visibility>().Leave(*this);
}

Bounds Renderer::ToWorld(const Bounds& local) const {
    const Transform& transform = GetTransform();
    const Vector3 right = transform.VectorToWorld({local.size.x, 0, 0}),
                  up = transform.VectorToWorld({0, local.size.y, 0}),
                  forward = transform.VectorToWorld({0, 0, local.size.z});
    const auto reach = [&](float Vector3::*axis) {
        return std::abs(right.*axis) + std::abs(up.*axis) + std::abs(forward.*axis);
    };
    return {transform.ToWorld(local.center), {reach(&Vector3::x), reach(&Vector3::y), reach(&Vector3::z)}};
}

}  // namespace Engine
