#pragma once

#include <string>

#include "engine/template/Field.h"

namespace Engine {
class Collider;
class RigidBody;
}  // namespace Engine

/// Blows a model apart. Its pieces fly for three seconds and then stay where they are.
class ExplosionController : public Engine::Component {
public:
    Engine::Field<float> _minForce{this, "_minForce"};
    Engine::Field<float> _maxForce{this, "_maxForce"};
    Engine::Field<float> _radius{this, "_radius"};
    Engine::Field<float> _destroyDelay{this, "_destroyDelay"};  ///< in seconds; with 0 the pieces stay
    /// The object itself when it is not set.
    Engine::Field<Engine::Transform> _explosionPos{this, "_explosionPos", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::Collider> _explosionMeshColliders{this, "_explosionMeshColliders"};
    /// All bodies below the object when none is listed.
    Engine::FieldList<Engine::RigidBody> _explosionRigidbodys{this, "_explosionRigidbodys"};

    void Explode();
    /// For the end of an effect, which tells its path.
    void Explode(const std::string& path);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Settle();

    int timerKey = 0;
};
