#pragma once

#include "engine/template/Field.h"

namespace Engine {

/// A loose piece of a model. Nothing here computes how it flies: what it is told is kept for whoever draws it.
class RigidBody final : public Component {
public:
    struct Explosion {
        float force;
        Vector3 center;  ///< in the world
        float radius;
    };

    Field<bool> usesGravity{this, "usesGravity", true};
    Field<bool> isKinematic{this, "isKinematic"};  ///< stays where it is put
    Vector3 velocity;

    void AddExplosion(float force, const Vector3& center, float radius) {
        _explosions.push_back({force, center, radius});
    }
    std::span<const Explosion> Explosions() const { return _explosions; }

private:
    std::vector<Explosion> _explosions;
};

}  // namespace Engine
