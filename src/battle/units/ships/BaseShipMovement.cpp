/*
 * Brings a ship to its destination. An order passes through the cruise control to HeadFor, which
 * stores the point and hands it to the crowd agent, while CheckDestination may bend the way around
 * ships that lie still. CalculateSteering turns the hull and sets the target speed through SpeedUp
 * and SpeedDown. The agent is created by the first call of RecastCrowdAgent, so code that uses it
 * directly has to reckon with null.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <span>

#include "battle/ai/BaseShipAI.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/IBattleModule.h"
#include "battle/movement/ShipCruisePVE.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/ships/ShipCourse.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

void BaseShip::HandleFinalDestination(Vector3 destination) {
    if (IsDead()) return;
    shipCruiseControl->HandleFinalDestination(destination);
    HeadFor(destination);
}

void BaseShip::HeadFor(Vector3 destination) {
    destination.SetY(_destination.y());
    _destination = destination;
    // Before the ship has joined the crowd the point is only stored.
    if (_recastAgent) _recastAgent->UpdateTargetTransform(_destination);
    BattleModule()->WriteLog<Simulator::PositionEventLog>(*this, _destination);
}

void BaseShip::CheckDestination(Vector3& destination) {
    constexpr float stillDistance = 0.00001f;
    // A ship that is to stop needs no way around others. Its chosen side stays as it was.
    if (targetSpeed == 0 || !_recastAgent) return;

    const int ownIndex = _recastAgent->agentIndex();
    const Vector3 own = _recastAgent->Position();
    std::array<int, 5> neighbors{};
    const int found = NAVMeshSystem::GetNeighbors(NAVMeshID, ownIndex, neighbors);
    for (const int index : std::span(neighbors).first(std::size_t(found))) {
        if (index == ownIndex) continue;
        CrowdAgent::RecastCrowdAgent* const neighbor = _recastAgent->GetAgentByIndex(index);
        const CrowdAgent::ShipCrowdAgent* const other = neighbor ? neighbor->AsShipAgent() : nullptr;
        if (!other || other->AgentMoveDistance > stillDistance) continue;
        const Vector3 blocker = other->Position();
        // The blocker matters if it is nearer to the course than both radii together: with radii
        // of 1.5 and 1, a ship 2 units off the line is in the way and one 3 units off is not.
        const bool isInTheWay =
            pointToLine(own, destination, blocker) < other->agentRadius() + _recastAgent->agentRadius();
        if (isInTheWay && StepAside(own, blocker, destination)) return;
    }
    // Reached only when no neighbor made the ship step aside, so the next one may be passed on
    // either side.
    _canChangeDirection = true;
}

// The point lies 3 units from the blocker, turned 80 degrees from the line back to this ship. With
// the ship at z = 0 and the blocker at z = 10, it is at about z = 9.48 and 2.95 to the side. If
// neither side is on the mesh, the destination remains unchanged.
bool BaseShip::StepAside(const Vector3& own, const Vector3& blocker, Vector3& destination) {
    constexpr float _avoidRotateAngle = 80, _avoidToDistance = 3;
    const int preferred = !_canChangeDirection                           ? _nowCheckDirection
                          : pointOnSideOfLine(own, destination, blocker) ? 1
                                                                         : -1;
    for (const int side : {preferred, -preferred}) {
        const Quaternion turn = Quaternion::AngleAxis(float(side) * _avoidRotateAngle, Vector3::up());
        const Vector3 beside = blocker + turn * ((own - blocker).normalized() * _avoidToDistance);
        if (!NAVMeshSystem::CheckIsValidPoly(NAVMeshID, beside.Flattened(), MIN_CHECK_POLY_VALID_RANGE)) continue;
        // The side that worked is kept, even if it was the second choice, so that the ship does
        // not waver between the two from call to call.
        _nowCheckDirection = side;
        _canChangeDirection = false;
        destination = beside;
        return true;
    }
    return false;
}

bool BaseShip::CheckTooFar() const {
    return Vector3::HorizontalDistanceSqr(Vector3::zero(), unitPosition()) > _setting->WarnRange * _setting->WarnRange;
}

float BaseShip::GetRoundabouPathHeight(float distance) {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // Grows with the distance toward RoundaboutPathTakeHigh_1 without reaching it. If that is 10
    // and the factor 0.1, a distance of 10 gives 10 / (1 + 1) = 5 and one of 30 gives 7.5.
    return float(constants.RoundaboutPathTakeHigh_1 /
                 (1 / (double(distance) * constants.RoundaboutPathTakeHigh_3) + 1));
}

void BaseShip::SpeedUp() {
    targetSpeed = _maximumSpeed;
    _slowDownToStop = false;
}

void BaseShip::SpeedDown() {
    targetSpeed = 0;
    _slowDownToStop = true;
}

float BaseShip::MoveSpeed() {
    // Starts from the default speed each time, or the effects would pile up on the previous
    // result.
    resultSpeed = _defaultSpeed;
    IBattleModule::HandleValue(BattleEffectAffectedAbility::BattleSpeed, resultSpeed, effects);
    return resultSpeed;
}

float BaseShip::SuperMoveSeed() const {
    return _setting->BattleSuperSpeed + _info->ShipBattleAbility->BattleSpeed;
}

void BaseShip::SetDirection(float heading) {
    // Changes only the stored angle; the hull follows when CalculateSteering next writes it to the
    // transform.
    if (heading != Direction()) _eularRotation.SetY(heading);
}

void BaseShip::SetEularRotation(const Vector3& angles) {
    _eularRotation = angles;
    Transform().SetEulerAngles(angles);
}

void BaseShip::CalculateSteering(float elapsedTime, const Vector3& wantedDirection) {
    constexpr double _calculateNeedSlowAngel = 20;  // beyond it a turn is a hard one
    constexpr double _steerSpeedUpRate = 3;         // of the rudder, in a hard turn
    constexpr float _calculateSpeedRate = 0.2f;     // of the top speed; a ship brakes no further for a turn

    const float heading = Direction();
    const double difference = ShipCruiseBase::YawDifference(wantedDirection, heading);
    const double size = std::abs(difference), side = difference < 0 ? -1 : 1;
    _notFaceTarget = size > _calculateNeedSlowAngel;

    double turn = 0;
    if (size > 0) {
        if (!_shipAI->InAttackRange()) {
            // With a top speed of 10 it brakes only while the agent is faster than 2. Below that
            // it speeds up again, so a hard turn does not end in a standstill.
            const bool brakes =
                _notFaceTarget && _recastAgent && _maximumSpeed * _calculateSpeedRate < _recastAgent->AgentSpeed;
            brakes ? SpeedDown() : SpeedUp();
        }
        const double step = double(elapsedTime) * SteerAngleSpeed * (_notFaceTarget ? _steerSpeedUpRate : 1);
        // The rudder is measured toward the wanted side. If it still lies 6 degrees to the other
        // side, a step of 2 brings it from -6 to -4, so it has to swing back through the middle
        // first.
        const double rudder = std::min<double>(side * _currentSteering + step, MaxSteerAngle);
        _currentSteering = side * rudder;
        // A rudder larger than the remaining angle is replaced by that angle: 8 degrees of rudder
        // with 5 to go count as 5.
        turn = rudder <= size ? float(_currentSteering) : difference;
    }

    const int factor = size > 80 ? 4 : size > 60 ? 3 : size > 40 ? 2 : 1;
    const double roundedTurn = std::nearbyint(turn * 1000) / 1000;
    // The turn is a rate per second. With 50 degrees to go the factor is 2, so a rudder of 10
    // turns the hull by 0.4 degrees in 0.02 seconds.
    _eularRotation.SetY(float(heading + elapsedTime * (factor * roundedTurn)));
    Transform().SetEulerAngles(_eularRotation);
}

void BaseShip::Move(float elapsedTime) {
    useCalculateMove = false;
    shipCruiseControl->ShipMove(elapsedTime);
}

Handle<ShipCruiseBase> BaseShip::CreateCruiseControl() {
    return Context().Make<ShipCruisePVE>();
}

CrowdAgent::ShipCrowdAgent* BaseShip::RecastCrowdAgent() {
    if (!_recastAgent && IsUseNavigationSystem() && !IsDestroyed()) _recastAgent = CreateAgent();
    return _recastAgent.Get();
}

Handle<CrowdAgent::ShipCrowdAgent> BaseShip::CreateAgent() {
    // The cruise control has to exist before the first agent is asked for.
    Handle<CrowdAgent::ShipCrowdAgent> agent = shipCruiseControl->CreateAgent();
    agent->ChangeSpeed(_maximumSpeed, AccelerateSpeed);
    return agent;
}

// The agent runs ahead of the hull. While the ship is stopped it would sail on alone, or be pushed away by others.
void BaseShip::HoldAgent(float deltaTime) {
    _recastAgent->SetPosition(unitPosition());
    _recastAgent->lastPosition = unitPosition();
    // The new target is barely ahead of the bow, 0.06 units at 0.02 seconds a frame, and replaces
    // the far one that the agent would make for.
    if (_lastCanUpdate) _recastAgent->UpdateTargetTransform(unitPosition() + Transform().forward() * deltaTime * 3);
}

}  // namespace GameLogic
