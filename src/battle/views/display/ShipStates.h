#pragma once

#include "battle/views/display/ShipBehavior.h"

namespace AISystem {

/// Sails within range of the enemy, then stays there and shoots.
class MoveToTarget : public ShipBehavior {
public:
    using ShipBehavior::ShipBehavior;

    Engine::Vector2 TargetPosition() const { return _targetPosition; }

    void Process(float deltaTime) override;

protected:
    /// Wishes to sail there. Answers whether the ship arrives.
    bool ProcessMoveTargetPosition(float deltaTime, Engine::Vector2 targetPosition);
    void ProcessShoot(float deltaTime);

    Engine::Vector2 _targetPosition;

private:
    Engine::Vector2 GetTargetShootPoint() const;

    float _resetShootTime = 0;  ///< in seconds, until it may shoot again
};

/// Sails around the enemy, at the range of its guns.
class EncircleWithTarget final : public MoveToTarget {
public:
    using MoveToTarget::MoveToTarget;

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    void ProcessNextPoint();

    float _restSyncTime = 0;  ///< in seconds, until the next point of the circle
};

/// Drifts until the shot that killed it arrives, then breaks apart.
class Death final : public ShipBehavior {
public:
    using ShipBehavior::ShipBehavior;

    float DethTime = 0;  ///< in seconds
    bool IsFinishBroken() const { return _finishBroken; }

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    float _restDeathTime = 0;
    bool _finishBroken = false;
};

class Idle final : public ShipBehavior {
public:
    using ShipBehavior::ShipBehavior;

    void Process(float) override {}
};

/// Surfaces.
class Floating final : public ShipBehavior {
public:
    using ShipBehavior::ShipBehavior;

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    static constexpr float _floatingTime = 1;  ///< in seconds
    float _restFloatingTime = 0;
};

}  // namespace AISystem
