#pragma once

#include "battle/movement/ShipCruiseBase.h"

namespace GameLogic {

/// The cruise of every surface ship, in every kind of battle: the agent leads and the ship trails it. In a stage a
/// destination gives way to the next corner of the path to it.
class ShipCruisePVE : public ShipCruiseBase {
public:
    Handle<CrowdAgent::ShipCrowdAgent> CreateAgent() override;
    void HandleFinalDestination(Vector3& destination) override;
    void ShipSteering(float deltaTime) override;
    void ShipMove(float deltaTime) override;
    /// Only logs an error: these ships follow their agents.
    void CalculateMove(float elapsedTime) override;

protected:
    void SetLimitedSpeed(float speed);
    /// Whether the ship's mind is in Lock or Attack.
    bool IsFighting() const;

private:
    Vector3 HeadingUnderWay();
};

/// The cruise of every submarine: it moves along its own bow and stays on the water.
class SubmarineCruisePVE final : public ShipCruisePVE {
public:
    void ShipSteering(float deltaTime) override;
    void ShipMove(float deltaTime) override { CalculateMove(deltaTime); }
    void CalculateMove(float elapsedTime) override;
};

}  // namespace GameLogic
