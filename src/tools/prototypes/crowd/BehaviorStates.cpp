/*
 * Brings an agent round to its target by shifting, step by step, the destination its crowd
 * pursues. Enter samples the start of a manoeuvre through the behaviour interface, and Process
 * carries it on with the time of the frame. Turn and RotateMoveToTarget change to "Move" once they
 * have sent the agent to its target. Steer asks the navigation mesh for a way and leads the agent
 * no further than its first corner.
 */
#include "tools/prototypes/crowd/BehaviorStates.h"

#include <algorithm>
#include <cmath>

#include "battle/navigation/NAVMeshSystem.h"
#include "engine/maths/Quaternion.h"

namespace CrowdBehavior {

using Engine::Vector3;

namespace {

/// In degrees; 0 when one of them is no direction.
float AngleBetweenVectors(const Vector3& a, const Vector3& b) {
    // The lengths of both vectors cancel out in atan2, so neither has to be normalised, and a zero
    // vector gives 0 instead of a division by zero.
    return std::atan2(Length(Cross(a, b)), Dot(a, b)) / Engine::RadiansPerDegree;
}

/// How much of the turn fits into the step: 1 when all of it does.
float ShareOfTurn(float angle, float degreesPerSecond, float deltaTime) {
    // At 120 degrees per second a frame of 0.05 s turns 6 degrees; with 90 left that is a share of
    // 1/15. An angle of 0 gives 1 without a division.
    const float step = degreesPerSecond * deltaTime;
    return step < angle ? step / angle : 1;
}

constexpr float LookAhead = 100;

}  // namespace

void Turn::Enter(const std::string&) {
    constexpr float degreesPerSecond = 70;
    _targettDir = Normalized(theBehaviorInterface.GetTargetPosition() - theBehaviorInterface.GetSelfPosition());
    _startDir = theBehaviorInterface.GetSelfDirection();
    // A turn of 140 degrees takes 2 s. Both directions are fixed here, so the pace stays even
    // however the agent moves meanwhile.
    _rotateTime = _restRotateTime = AngleBetweenVectors(_startDir, _targettDir) / degreesPerSecond;
}

void Turn::Process(float deltaTime) {
    _restRotateTime = std::max(_restRotateTime - deltaTime, 0.0f);
    // Also ends a turn that had no angle at all, before a _rotateTime of 0 could become the
    // divisor below. The target is read anew, so the agent goes to where it is now, not to where
    // it was in Enter.
    if (_restRotateTime == 0) {
        theBehaviorInterface.SetDestPosition(theBehaviorInterface.GetTargetPosition());
        _stateProcessor.ChangeState("Move");
        return;
    }
    // With 1.5 s left of 2, the direction is a quarter of the way round.
    const Vector3 direction = Slerp(_startDir, _targettDir, 1 - _restRotateTime / _rotateTime);
    theBehaviorInterface.SetDestPosition(theBehaviorInterface.GetSelfPosition() + direction * LookAhead);
}

float Turn::GetVectorYawAngle(const Vector3& direction) {
    // atan2 answers from -180 to 180, so the one turn that FilterAngle adds is enough: -90 becomes
    // 270, and 0 becomes 360, which the remainder brings back to 0.
    return FilterAngle(std::atan2(direction.z, direction.x) / Engine::RadiansPerDegree);
}

float Turn::FilterAngle(float angle) {
    return std::fmod(angle <= 0 ? angle + 360 : angle, 360.0f);
}

Vector3 Turn::GetDirectionFromAngle(float angle) {
    const double radians = double(angle * Engine::RadiansPerDegree);
    return {float(std::cos(radians)), 0, float(std::sin(radians))};
}

void Turn::TruncateScale(Vector3& vector, float fmax) {
    const float square = Dot(vector, vector), most = fmax * fmax;
    if (square < most) vector *= square / most;
}

void RotateMoveToTarget::Enter(const std::string&) {
    _targetPoint = theBehaviorInterface.GetTargetPosition();
    _agentRadius = theBehaviorInterface.GetAgentCrowdRadius();
}

void RotateMoveToTarget::Process(float deltaTime) {
    const Vector3 position = theBehaviorInterface.GetSelfPosition(), toTarget = _targetPoint - position;
    const Vector3 direction = theBehaviorInterface.GetSelfDirection();
    const float share = ShareOfTurn(AngleBetweenVectors(direction, toTarget), _rotateSpeed, deltaTime);
    if (share < 1) {
        const Vector3 turned = Slerp(direction, toTarget, share);
        theBehaviorInterface.SetSelfDirection(turned);
        // Normalised first, so that the destination lies three radii ahead however far away the
        // target is.
        theBehaviorInterface.SetDestPosition(position + Normalized(turned) * (_agentRadius * 3));
    } else {
        theBehaviorInterface.SetDestPosition(_targetPoint);
        _stateProcessor.ChangeState("Move");
    }
}

void Steer::Enter(const std::string&) {
    NavigationPath path;
    NAVMeshSystem::GetNAVPath(theBehaviorInterface.GetSceneID(), PointValue(theBehaviorInterface.GetSelfPosition()),
                              PointValue(theBehaviorInterface.GetTargetPosition()), path);
    _pathList.clear();
    for (int index = 1; index < path.count; ++index) {  // the first is where the agent stands
        const PointValue& corner = path.points[std::size_t(index)];
        _pathList.emplace_back(corner.x, corner.y, corner.z);
    }
    // A way of fewer than two points leaves no corner; Process then skips the tracking and sets no
    // destination.
    _processTracking = ProcessNextPoint();
}

bool Steer::ProcessNextPoint() {
    if (_pathList.empty()) return false;
    _destPoint = _pathList.front();
    _pathList.pop_front();
    return true;
}

bool Steer::ProcessTracking(float deltaTime) {
    constexpr float arrivalRange = 5;
    const Vector3 position = theBehaviorInterface.GetSelfPosition(), toDest = _destPoint - position;
    if (Dot(toDest, toDest) <= arrivalRange * arrivalRange) return true;
    const Vector3 direction = theBehaviorInterface.GetSelfDirection();
    const float share = ShareOfTurn(AngleBetweenVectors(direction, toDest), _rotateSpeed, deltaTime);
    if (share >= 1) return true;
    _targetPoint = position + Normalized(Slerp(direction, toDest, share)) * LookAhead;
    theBehaviorInterface.SetDestPosition(_targetPoint);
    return false;
}

void Steer::Process(float deltaTime) {
    // The corner becomes the destination only once, since the flag falls in the same frame. The
    // corners left in _pathList serve for the marks alone.
    if (_processTracking && ProcessTracking(deltaTime)) {
        _processTracking = false;
        theBehaviorInterface.SetDestPosition(_destPoint);
    }
    if (!_processTracking) _stateProcessor.ChangeState("Idle");  // no processor has it, so this state goes on
    constexpr float markRadius = 10;
    theBehaviorInterface.DrawDebugSphere(_destPoint, markRadius, {0, 0, 1, 1});
    theBehaviorInterface.DrawDebugSphere(_targetPoint, markRadius, {0, 1, 0, 1});
    for (const Vector3& corner : _pathList) theBehaviorInterface.DrawDebugSphere(corner, markRadius, {1, 0, 0, 1});
}

}  // namespace CrowdBehavior
