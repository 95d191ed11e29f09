#pragma once

#include <deque>

#include "core/state/StateSystem.h"
#include "tools/prototypes/crowd/IBehaviorInterface.h"

namespace CrowdBehavior {

class Base : public StateSystem::State {
public:
    Base(StateSystem::IStateProcessor& processor, std::string name, IBehaviorInterface& behaviorInterface)
        : State(processor, std::move(name)), theBehaviorInterface(behaviorInterface) {}

    void Enter(const std::string&) override {}
    void Process(float) override {}
    void Exit() override {}

protected:
    IBehaviorInterface& theBehaviorInterface;
};

/// The crowd alone moves the agent.
class Move : public Base {
    using Base::Base;
};

// No processor has these two: an agent that asks for them stays as it is.
class Idle : public Base {
    using Base::Base;
};
class Preforward : public Base {
    using Base::Base;
};

/// Leads the agent round to its target at an even pace, then sends it there.
class Turn : public Base {
public:
    using Base::Base;

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

    // Angles in the plane, in degrees from +x towards +z.
    /// From 0 up to 360.
    static float GetVectorYawAngle(const Engine::Vector3& direction);
    /// Adds one full turn at most.
    static float FilterAngle(float angle);
    static Engine::Vector3 GetDirectionFromAngle(float angle);
    /// A vector shorter than `fmax` shrinks by the square of the ratio; a longer one stays.
    static void TruncateScale(Engine::Vector3& vector, float fmax);

private:
    float _restRotateTime = 0, _rotateTime = 0;  ///< in seconds
    Engine::Vector3 _startDir, _targettDir;
};

/// Turns the agent while it creeps ahead, then sends it to where its target was at the beginning.
class RotateMoveToTarget : public Base {
public:
    using Base::Base;

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    static constexpr float _rotateSpeed = 120;  ///< degrees per second
    Engine::Vector3 _targetPoint;
    float _agentRadius = 0;
};

/// Leads the agent to the first corner of its way over the water, and marks the way.
class Steer : public Base {
public:
    using Base::Base;

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    bool ProcessNextPoint();
    /// Answers whether the agent can go straight to the corner from now on.
    bool ProcessTracking(float deltaTime);

    static constexpr float _rotateSpeed = 60;  ///< degrees per second
    std::deque<Engine::Vector3> _pathList;     ///< the corners after the present one
    Engine::Vector3 _destPoint;
    Engine::Vector3 _targetPoint;  ///< ahead of the agent, on its way round to the corner
    bool _processTracking = false;
};

}  // namespace CrowdBehavior
