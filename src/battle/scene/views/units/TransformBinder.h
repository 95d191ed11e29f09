#pragma once

#include "engine/object/Transform.h"

/// Where the battle has its unit, and by which way that reaches the unit's object: once a frame, if there is news.
class TransformBinder : public Engine::Tracked {
public:
    bool dirty = false;           ///< news that has not been written
    bool needUpdateBind = false;  ///< without it somebody else moves the object, and clears `dirty`

    /// Takes over its placement. The flags stay.
    void SetTransform(Engine::Transform& transform);

    const Engine::Vector3& position() const { return _position; }
    void SetPosition(const Engine::Vector3& position);
    const Engine::Quaternion& rotation() const { return _rotation; }
    void SetRotation(const Engine::Quaternion& rotation);
    Engine::Vector3 forward() const { return _rotation * Engine::Vector3::Forward(); }

    /// Writes all that is new into the objects. The scene does so after the battle's step and before the camera's.
    static void UpdateTransformBinders();

private:
    void OnTransformUpdate();

    Engine::Ref<Engine::Transform> _transform;
    Engine::Vector3 _position;
    Engine::Quaternion _rotation;
    bool _isListed = false;
};
