#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"

namespace Engine {
class Transform;
}
class IWindingNode;
class WindingRoot;
struct WindingBugSetting;

/// One mover on a path. Its steering is plain arithmetic, for the worker; nodes and its object belong to the main
/// thread. The lock of its root keeps the two apart.
class WindingBot {
public:
    /// Starts on the root's first node. It moves also without an object.
    WindingBot(const WindingBugSetting& setting, WindingRoot& root, Engine::Transform* transform);

    // Worker.
    void LogicUpdate(float deltaTime);

    // Main thread.
    /// Puts the object where the steering has got to, and chooses the next node when one is reached.
    void PhysicalUpdate();
    Engine::Transform* Transform() const { return _transform; }

    Engine::Ref<IWindingNode> nextNode, currentNode;

private:
    float CalculateForward() const;
    /// Back towards the leg between the two nodes.
    float CalculateDragAngle() const;
    /// `remaining` is a squared distance.
    static float CalculateDragLength(float forward, float dragAngle, float remaining);
    void UpdateSpeed(float deltaTime);

    void Place();
    void ReachNode();

    const WindingBugSetting& _setting;
    WindingRoot& _root;
    const Engine::Ref<Engine::Transform> _transform;
    bool _isWaiting = false;
    float _waitingTime = 0;
    Engine::Vector3 _position, _currentPoint, _nextPoint;
    float _facingAngle = 0;
    float _speed = 0;
};
