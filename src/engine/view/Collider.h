#pragma once

#include <limits>
#include <optional>

#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"
#include "engine/view/ActiveList.h"
#include "engine/view/RayHit.h"

namespace Engine {

constexpr float Unlimited = std::numeric_limits<float>::infinity();

/// A shape that ray casts hit while it is enabled. It moves, turns and grows with its object.
class Collider : public Component, public ActiveList<Collider>::Member {
public:
    /// Of this collider alone, enabled or not. A ray that begins inside hits nothing.
    std::optional<RayHit> RayCast(const Ray& ray, float longest = Unlimited) const;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    friend class Colliders;

    struct Contact {
        float distance;
        Vector3 normal;
    };
    virtual std::optional<Contact> Meet(const Ray& ray) const = 0;
};

class BoxCollider final : public Collider {
public:
    // In the space of the object.
    Field<Vector3> center{this, "center"};
    Field<Vector3> size{this, "size", Vector3::One()};

private:
    std::optional<Contact> Meet(const Ray& ray) const override;
};

/// Stays round when its object is scaled unevenly: the largest scale counts.
class SphereCollider final : public Collider {
public:
    // In the space of the object.
    Field<Vector3> center{this, "center"};
    Field<float> radius{this, "radius", 0.5f};

private:
    std::optional<Contact> Meet(const Ray& ray) const override;
};

}  // namespace Engine
