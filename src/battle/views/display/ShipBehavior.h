#pragma once

#include "battle/views/display/IShipBehavior.h"
#include "core/state/StateSystem.h"

namespace AISystem {

/// Base of the states of a ship's mind, with the rules of moving on the plane.
class ShipBehavior : public StateSystem::State {
public:
    ShipBehavior(StateSystem::IStateProcessor& stateProcessor, std::string stateName, IShipBehavior& ship)
        : State(stateProcessor, std::move(stateName)),
          _shipBehaviorInterface(ship),
          _selfRVOAgent(ship.GetTargetRVOAgent()) {}

    void Enter(const std::string&) override {}
    void Exit() override {}

    /// The direction, turned a little from where it points towards the target.
    static Engine::Vector2 ProcessFaceTarget(Engine::Vector2 selfDirection, Engine::Vector2 selfPosition,
                                             Engine::Vector2 targetPosition, float rotateSpeed, float deltaTime);
    /// Moves the position ahead by the speed, whatever the time; that only counts up. Answers whether it is near the
    /// target then.
    static bool ProcessTrackMovement(Engine::Vector2 selfDirection, float deltaTime, Engine::Vector2 targetPosition,
                                     float maxMoveSpeed, float moveAccelerationSpeed, float& outMoveAccTime,
                                     Engine::Vector2& outDestPosition);
    /// Whether a way as long as the next step, but straight at the target, comes near the target or passes it.
    static bool CheckLineMoveArrive(Engine::Vector2 currentPosition, Engine::Vector2 targetPosition,
                                    Engine::Vector2 nextPosition, float approachRange);

    // The ratio counts for the first value.
    static float Lerp(float a, float b, float ratio) { return a * ratio + (1 - ratio) * b; }
    static Engine::Vector2 Lerp(Engine::Vector2 a, Engine::Vector2 b, float ratio) {
        return {Lerp(a.x, b.x, ratio), Lerp(a.y, b.y, ratio)};
    }
    static float Clamp(float val, float min, float max) { return val < min ? min : val > max ? max : val; }
    /// Between two directions, along the arc.
    static Engine::Vector2 Slerp(Engine::Vector2 first, Engine::Vector2 second, float ratio);

protected:
    IShipBehavior& _shipBehaviorInterface;
    CrowdAgent& _selfRVOAgent;
};

/// The same test for places on the plane and in space.
template <class Vector>
bool ArrivesStraight(const Vector& current, const Vector& target, const Vector& next, float approachRange) {
    const Vector way = target - current;
    const Vector passed = current + Normalized(way) * Length(next - current) - target;
    const float squaredRange = approachRange * approachRange;
    return Dot(passed, passed) <= squaredRange || Dot(way, way) <= squaredRange || Dot(way, passed) >= 0;
}

}  // namespace AISystem
