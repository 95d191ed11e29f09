/*
 * Supplies states with helpers for moving and turning, and drives the current state from the
 * engine's callbacks. OnStart fills the state map and enters the default state, after which
 * OnFrame processes whichever state is current. The helpers keep no data of their own: elapsed
 * times and the position live in the caller's variables and must be passed again on each call.
 */
#include "core/state/StateMachine.h"

#include <algorithm>

#include "engine/loop/Runtime.h"

namespace StateMachine {

using Engine::Quaternion;
using Engine::Vector3;

bool State::CheckLineMoveArrive(const Vector3& currentPosition, const Vector3& targetPosition,
                                const Vector3& nextPosition, float approachRange) {
    const auto isNear = [&](const Vector3& position) {
        const Vector3 way = targetPosition - position;
        return Dot(way, way) <= approachRange * approachRange;
    };
    // The last test catches a step that jumps over the target. From 0 to 40 with the target at 15
    // and a range of 10, neither end is near, but 15 * 25 is positive, so it has arrived.
    return isNear(nextPosition) || isNear(currentPosition) ||
           Dot(targetPosition - currentPosition, nextPosition - targetPosition) >= 0;
}

void State::ProcessFaceTarget(Engine::Transform& transform, const Vector3& destPosition, float deltaTime,
                              float rotateAddRatioSpeed, const Vector3& targetPosition, float& outRatioAccRatioTime) {
    Vector3 direction = targetPosition - destPosition;
    // A negative time marks a finished turn, after which the object faces the target directly.
    // Start a new turn with 0.
    if (outRatioAccRatioTime >= 0) {
        const float time = outRatioAccRatioTime + deltaTime;
        // The ratio is half the acceleration times the time squared: speed 2 after 0.5 seconds
        // gives 0.25 of the angle still left.
        const float ratio = time * (rotateAddRatioSpeed * 0.5f * time);
        outRatioAccRatioTime = ratio >= 1 ? -1 : time;
        if (ratio < 1) {
            const Vector3 forward = transform.Forward();
            direction = Slerp(Quaternion(), Quaternion::FromTo(forward, direction), ratio) * forward;
        }
    }
    // On the target itself there is nowhere to turn.
    if (direction != Vector3()) transform.SetRotation(Quaternion::LookRotation(direction));
}

bool State::ProcessTrackMovement(const Engine::Transform& transform, float deltaTime, const Vector3& targetPosition,
                                 float maxMoveSpeed, float moveAccelerationSpeed, float& outMoveAccTime,
                                 Vector3& destPosition) {
    constexpr float approachRange = 10;
    outMoveAccTime += deltaTime;
    const float step = std::min(maxMoveSpeed, outMoveAccTime * moveAccelerationSpeed);
    const Vector3 next = destPosition + transform.Forward() * step;
    // On arrival destPosition keeps its old value, so the last step is not taken.
    if (CheckLineMoveArrive(destPosition, targetPosition, next, approachRange)) return true;
    destPosition = next;
    return false;
}

void StateProcessor::OnStart() {
    // The states are added only once, because NamedStates throws for a repeated name. The map must
    // be filled before the default state can be found.
    if (_hasStates) return;
    _hasStates = true;
    SetStateMap();
    ChangeState(GetDefaultStateName());
}

void StateProcessor::OnFrame() {
    // There is no current state before OnStart. The switch stops processing alone; debug drawing
    // goes on.
    if (State* const state = _stateMaps.Current(); state && _enableUpdateAI) state->Process(GetRuntime().Time().delta);
}

void StateProcessor::OnDrawDebugInfo() {
    if (State* const state = _stateMaps.Current()) state->OnDrawDebugInfo();
}

}  // namespace StateMachine
