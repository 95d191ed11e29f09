#pragma once

#include "engine/template/Field.h"

namespace Engine {

/// A loose piece of a model, which flies and tumbles. It hits nothing.
class RigidBody final : public Component {
public:
    static constexpr float Gravity = 9.81f;

    Field<bool> usesGravity{this, "usesGravity", true};
    Field<bool> isKinematic{this, "isKinematic"};  ///< stays where it is put
    Field<float> mass{this, "mass", 1};
    Vector3 velocity;  ///< in the world, per second
    Vector3 spin;      ///< the axis, as long as the degrees per second

    /// Pushes it away from a point in the world for the time of one fixed step. The force falls evenly to nothing at
    /// the radius; with a radius of 0 it is the same everywhere.
    void AddExplosion(float force, const Vector3& center, float radius);

    void OnFrame() override;
};

}  // namespace Engine
