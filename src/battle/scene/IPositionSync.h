#pragma once

namespace Engine {
class Transform;
}

/// A widget of the battle's overlay that stays over a unit.
class IPositionSync {
public:
    /// Its unit is gone.
    virtual void Destroy() = 0;
    virtual void DoUpdate(float deltaTime) = 0;
    /// Moves it to its unit and turns it like the face transform.
    virtual void SyncPosition(const Engine::Transform& targetTransform, const Engine::Transform& faceTransform,
                              int distanceFromTargetHeight) = 0;
    // Out of sight and back, from the next SyncPosition on.
    virtual void MoveToFar() = 0;
    virtual void MoveToOrigin() = 0;

protected:
    ~IPositionSync() = default;
};
