/*
 * Finds where a ray enters a box or a sphere. RayCast asks the shape's Meet for the distance and
 * the normal, applies the limit and builds the full hit; Colliders also calls Meet directly to
 * compare shapes. While enabled, a collider stands in that service's list. Ray directions are
 * expected to have length 1, so that distances are world units.
 */
#include "engine/view/Collider.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/view/Colliders.h"

namespace Engine {

ENGINE_COMPONENT(Collider);
ENGINE_COMPONENT(BoxCollider);
ENGINE_COMPONENT(SphereCollider);

void Collider::OnEnabled() {
    GetRuntime().Service<Colliders>()._enabled.Add(*this);
}

void Collider::OnDisabled() {
    GetRuntime().Service<Colliders>()._enabled.Remove(*this);
}

std::optional<RayHit> Collider::RayCast(const Ray& ray, float longest) const {
    const auto contact = Meet(ray);
    // A contact exactly at the limit still counts.
    if (!contact || contact->distance > longest) return {};
    return RayHit{const_cast<Collider*>(this), ray.At(contact->distance), contact->normal, contact->distance};
}

std::optional<Collider::Contact> BoxCollider::Meet(const Ray& ray) const {
    // In the space of the object the box is upright. The direction is not brought back to length 1 there, so distances
    // along it stay those of the world.
    const Transform& transform = GetTransform();
    const Vector3 origin = transform.ToLocal(ray.origin) - center.Get();
    const Vector3 direction = transform.VectorToLocal(ray.direction);
    if (direction == Vector3()) return {};

    // Each axis gives a span in which the ray is between two sides; the box is hit where all spans
    // overlap. From x = -5 in direction 1 with half 1, middle is 5 and reach 1, so the span runs
    // from 4 to 6. The latest entry wins and its axis names the side that was hit.
    float enters = -Unlimited, leaves = Unlimited;
    float Vector3::*side = nullptr;
    for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float half = std::abs(size.Get().*axis) / 2;
        if (direction.*axis == 0) {
            // A ray parallel to these sides either misses them for good or is not limited by them.
            if (std::abs(origin.*axis) > half) return {};
            continue;
        }
        const float middle = -origin.*axis / direction.*axis, reach = std::abs(half / direction.*axis);
        if (middle - reach > enters) {
            enters = middle - reach;
            side = axis;
        }
        leaves = std::min(leaves, middle + reach);
    }
    // A negative entry means that the ray begins inside or that the box lies behind it.
    if (enters < 0 || enters > leaves) return {};

    // The side's normal stands upright on its two edges, also when the object is scaled unevenly.
    const auto edge = [&transform](const Vector3& axis) { return Normalized(transform.VectorToWorld(axis)); };
    const Vector3 right = edge(Vector3::Right()), up = edge(Vector3::Up()), forward = edge(Vector3::Forward());
    const Vector3 normal = Normalized(side == &Vector3::x   ? Cross(up, forward)
                                      : side == &Vector3::y ? Cross(forward, right)
                                                            : Cross(right, up));
    // The cross product may point either way, so the normal is turned against the ray.
    return Contact{enters, Dot(normal, ray.direction) > 0 ? -normal : normal};
}

std::optional<Collider::Contact> SphereCollider::Meet(const Ray& ray) const {
    const Vector3 scale = GetTransform().WorldScale();
    const float worldRadius = std::abs(radius) * std::max({scale.x, scale.y, scale.z});
    const Vector3 toCenter = GetTransform().ToWorld(center) - ray.origin;
    const float nearest = Dot(toCenter, ray.direction);
    // The offset from the center to the ray's closest point. For radius 0.5, a center 10 ahead and
    // a miss of 0.3, inside is 0.25 - 0.09 = 0.16, and the ray enters at 10 - 0.4 = 9.6.
    const Vector3 miss = toCenter - ray.direction * nearest;
    const float inside = worldRadius * worldRadius - Dot(miss, miss);
    if (worldRadius == 0 || inside < 0) return {};
    const float distance = nearest - std::sqrt(inside);
    // The entry lies behind the origin, so the ray begins inside or points away.
    if (distance < 0) return {};
    return Contact{distance, Normalized(ray.At(distance) - GetTransform().ToWorld(center))};
}

}  // namespace Engine
