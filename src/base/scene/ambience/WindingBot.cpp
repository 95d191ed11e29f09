/*
 * Moves an object from node to node in two halves. LogicUpdate turns, changes speed and advances
 * _position towards _nextPoint; PhysicalUpdate puts the result on the object and, within
 * touchRange, has ReachNode choose the following node, which gives LogicUpdate its next leg. Both
 * halves use the position, the leg's points and the waiting state, so they must not run at the
 * same time.
 */
#include "base/scene/ambience/WindingBot.h"

#include "base/scene/ambience/IWindingNode.h"
#include "base/scene/ambience/WindingBugSetting.h"
#include "base/scene/ambience/WindingRoot.h"
#include "base/scene/ambience/WindingUtility.h"
#include "core/log/Debug.h"
#include "engine/device/Random.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

using Engine::Vector3;

WindingBot::WindingBot(const WindingBugSetting& setting, WindingRoot& root, Engine::Transform* transform)
    : currentNode(root.FirstNode()), _setting(setting), _root(root), _transform(transform) {
    if (!currentNode) return;
    _position = _currentPoint = currentNode->GetPosition();
    nextNode = root.GetSortedNode(currentNode, nullptr);
    if (nextNode) _nextPoint = nextNode->GetPosition();
    // An object from the pool must not be seen where it was last.
    if (_transform) Place();
}

void WindingBot::LogicUpdate(float deltaTime) {
    HOTFIX(LogicUpdate, deltaTime);
    if (_isWaiting) {
        _waitingTime -= deltaTime;
        if (_waitingTime > 0) return;
        // After a wait the mover sets off at its lowest speed, not at the one it arrived with.
        _speed = _setting.minSpeed;
        _isWaiting = false;
    }
    _facingAngle = CalculateForward();
    UpdateSpeed(deltaTime);
    _position += WindingUtility::AngleToDirection(_facingAngle) * (_speed * deltaTime);

    const float done = std::sqrt(WindingUtility::DistanceSqr(_currentPoint, _position));
    // Shortened by touchRange so that the full height is reached when the node counts as touched.
    // On a leg of 11 with a range of 1, 5 units done is halfway up. A length of 0 would divide by
    // zero and takes the next node's height instead.
    const float leg = std::sqrt(WindingUtility::DistanceSqr(_currentPoint, _nextPoint)) - _setting.touchRange;
    _position.y = Engine::Mix(_currentPoint.y, _nextPoint.y, leg == 0 ? 1 : std::clamp(done / leg, 0.0f, 1.0f));
}

float WindingBot::CalculateForward() const {
    HOTFIX(CalculateForward);
    float heading = WindingUtility::CalculateAngle(_position, _nextPoint);
    // Whether the node still lives is for the main thread to ask.
    if (currentNode.WasSet()) {
        const float dragAngle = CalculateDragAngle();
        const float aside = CalculateDragLength(heading, dragAngle, WindingUtility::DistanceSqr(_position, _nextPoint));
        if (aside > 0) heading = WindingUtility::LerpAngle(heading, dragAngle, aside / _setting.dragRange);
    }
    // Turns by a part of the difference per call, not per second, so the step rate affects how
    // tightly a mover turns.
    return WindingUtility::LerpAngle(_facingAngle, heading, _setting.rotateForce);
}

float WindingBot::CalculateDragAngle() const {
    HOTFIX(CalculateDragAngle);
    return WindingUtility::CalculateAngle(_currentPoint, _nextPoint) -
           90 * WindingUtility::CalculatePointSide(_currentPoint, _nextPoint, _position);
}

float WindingBot::CalculateDragLength(float forward, float dragAngle, float remaining) {
    HOTFIX_STATIC(WindingBot, CalculateDragLength, forward, dragAngle, remaining);
    // The share of the remaining way that points along the drag direction, which is the distance
    // beside the leg. A squared distance of 25 at 60 degrees gives 2.5, and with a dragRange of 20
    // that bends the heading by an eighth.
    return std::abs(std::cos(WindingUtility::DeltaAngle(forward, dragAngle) * WindingUtility::PerDegree)) *
           std::sqrt(remaining);
}

void WindingBot::UpdateSpeed(float deltaTime) {
    HOTFIX(UpdateSpeed, deltaTime);
    // At 0.3 per second, going from 2 to 5 takes 10 seconds.
    const float change = _setting.accelerate * deltaTime;
    _speed = WindingUtility::IsInRange(_position, _nextPoint, _setting.brakeRange)
                 ? std::max<float>(_speed - change, _setting.minSpeed)
                 : std::min<float>(_speed + change, _setting.maxSpeed);
}

void WindingBot::PhysicalUpdate() {
    HOTFIX(PhysicalUpdate);
    if (_isWaiting || !_transform) return;
    Place();
    // Retries on each update while no next node is known, without naming a previous one.
    if (!nextNode)
        nextNode = _root.GetSortedNode(currentNode, nullptr);
    else if (WindingUtility::IsInRange(_position, _nextPoint, _setting.touchRange))
        ReachNode();
    else
        return;
    if (nextNode) _nextPoint = nextNode->GetPosition();
}

void WindingBot::Place() {
    HOTFIX(Place);
    _transform->SetPosition(_position);
    _transform->SetRotation(Engine::Quaternion::AngleAxis(_facingAngle - 90, -Vector3::Up()));
}

void WindingBot::ReachNode() {
    HOTFIX(ReachNode);
    // PhysicalUpdate has already returned if there is no object, so _transform is set when this is
    // called from there.
    if (_setting.hasReachedEvent) Engine::Operations::CallAll(_transform->GetObject(), "OnReachNode");
    if (!nextNode) return;  // the handler has destroyed it
    // The wait is set before the new leg is chosen, so the leg is normally ready when the wait
    // ends.
    if (nextNode->Action() == WindingAction::Idle) {
        _isWaiting = true;
        _waitingTime = Engine::Service<Engine::Random>().Between(nextNode->MinTime(), nextNode->MaxTime());
    }
    IWindingNode* const previous = std::exchange(currentNode, nextNode);
    _currentPoint = currentNode->GetPosition();
    // The node just left is passed along so that the root can take it into account.
    nextNode = _root.GetSortedNode(currentNode, previous);
    if (!nextNode)
        CommonUtility::Debug::LogWarningFormat("GetSortedNode fail From: {0} To: {1}", currentNode->name(),
                                               previous ? previous->name() : std::string());
}
