#pragma once

#include <optional>

#include "battle/field/BlendValueQueue.h"
#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"

namespace GameLogic {

namespace CrowdAgent {
class ShipCrowdAgent;
}

/// How a ship turns what its crowd agent proposes into a heading and a position. In each frame the ship calls
/// ShipSteering and then ShipMove. A ship without an agent moves as if the agent stood where the ship is.
class ShipCruiseBase : public Pooled {
public:
    /// It does not hold the ship.
    void Initialize(BaseShip& cruiseTarget);
    /// Once the ship stands in its battle, with its greatest speed known.
    void OnShipCreate();

    virtual Handle<CrowdAgent::ShipCrowdAgent> CreateAgent() = 0;
    /// May put another point in its place before the ship stores it.
    virtual void HandleFinalDestination(Vector3& destination) = 0;
    virtual void ShipSteering(float deltaTime) = 0;
    virtual void ShipMove(float deltaTime) = 0;
    /// Moves the ship along its bow.
    virtual void CalculateMove(float elapsedTime) = 0;

    /// Moves the ship along its targetVector, no farther than the point that it approaches is away.
    void RecastMove(float elapsedTime);
    /// Turns the ship toward this direction at its rate. After a sharp turn it turns faster until its next destination.
    void RecastSteering(float elapsedTime, const Vector3& forwardVector);
    /// The degrees, from -180 to 180 and cut to hundredths, by which a ship of this yaw must turn to face the
    /// direction.
    static double YawDifference(const Vector3& direction, float yaw);

    BaseShip* Target() const { return _target; }
    /// Null until the ship has one.
    CrowdAgent::ShipCrowdAgent* Agent() const;
    const Vector3& ApproachDistance() const { return approachingDistance; }

protected:
    /// Below this squared length a vector has no direction worth steering for.
    static constexpr float Negligible = 0.00001f;

    ShipCruiseBase();

    /// The agent's velocity while the ship is to follow it, else null.
    const Vector3* FollowedVelocity() const;
    /// The agent's speed while the ship is to follow it, else the ship's own wish.
    float WantedSpeed() const;
    /// Whether the ship was told to stop and its agent stands.
    bool HasStopped() const;
    // Both along the water.
    Vector3 WayToDestination() const;
    /// To the destination when there is no target.
    Vector3 WayToAttackTarget() const;

    BaseShip* _target = nullptr;
    float movementFreezeSqr = 0;  ///< a ship that is nearer than this to its agent stands still
    bool sharpTurningChecking = false;
    Vector3 approachingDistance;                  ///< from the ship to the point that it moves toward
    std::optional<Vector3> lastBlendingPosition;  ///< where the agent was when the ship last took a new heading
    BlendValueQueue<Vector3> smoothPositionQueue{Memory()};
};

}  // namespace GameLogic
