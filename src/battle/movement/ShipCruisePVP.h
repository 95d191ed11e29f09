#pragma once

#include "battle/movement/ShipCruiseBase.h"

namespace GameLogic {

/// A cruise by the ship's own acceleration and rudder, which only consults the agent. No kind of ship chooses it at
/// present.
class ShipCruisePVP : public ShipCruiseBase {
public:
    Handle<CrowdAgent::ShipCrowdAgent> CreateAgent() override;
    void HandleFinalDestination(Vector3& destination) override;
    void ShipSteering(float deltaTime) override;
    void ShipMove(float deltaTime) override { CalculateMove(deltaTime); }
    void CalculateMove(float elapsedTime) override;

private:
    double SpeedChange(float elapsedTime);
};

/// The same, but it never turns toward its target.
class SubmarineCruisePVP final : public ShipCruisePVP {
public:
    void ShipSteering(float deltaTime) override;
};

}  // namespace GameLogic
