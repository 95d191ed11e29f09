#pragma once

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// Sails its object from one random place around its start to the next, as the ships of the show do.
class TestRotateShip : public Engine::Component {
public:
    /// Picks the next place, at least half of the distance away from the start.
    void ProcessNextTargetPosition();
    Engine::Vector2 TargetPosition() const { return _targetPosition; }

    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Transform* _selfTransform = nullptr;
    // On the water: x and z of the scene.
    Engine::Vector2 _targetPosition, _startPosition;
    Engine::Field<float> _rotateSpeed{this, "_rotateSpeed", 10};
    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 1};  ///< units a frame
    Engine::Field<float> _accelerationMoveSpeed{this, "_accelerationMoveSpeed", 1};
    Engine::Field<float> _scopeDistance{this, "_scopeDistance", 1000};
    Engine::Field<float> _outMoveAccTime{this, "_outMoveAccTime"};
};
