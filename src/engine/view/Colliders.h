#pragma once

#include <vector>

#include "engine/view/Collider.h"
#include "engine/view/Layers.h"

namespace Engine {

/// Ray casts against all enabled colliders: `runtime.Service<Colliders>()`.
/// The interface finds the colliders under a pointer here, as the main camera sees them.
class Colliders {
public:
    explicit Colliders(Runtime& runtime);

    /// The nearest hit.
    std::optional<RayHit> RayCast(const Ray& ray, float longest = Unlimited, LayerMask layers = RayCastLayers) const;
    /// All hits, the nearest first.
    std::vector<RayHit> RayCastAll(const Ray& ray, float longest = Unlimited, LayerMask layers = RayCastLayers) const;

    std::span<Collider* const> Enabled() const { return _enabled.All(); }

private:
    friend class Collider;

    ActiveList<Collider> _enabled;
};

}  // namespace Engine
