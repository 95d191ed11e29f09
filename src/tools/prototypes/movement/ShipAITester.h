#pragma once

#include "core/state/StateMachine.h"
#include "engine/template/Field.h"
#include "tools/prototypes/movement/IMoveShipState.h"

/// A ship that wanders about, to see how many of them a device can draw.
class ShipAITester : public StateMachine::StateProcessor, public IMoveShipState {
public:
    float GetRotateAddRatioSpeed() const override { return _RotateAddRatioSpeed; }
    float GetMoveAccelerationSpeed() const override { return _moveAccelerationSpeed; }
    float GetMaxMoveSpeed() const override { return _maxMoveSpeed; }
    float GetMovementScopeRaidus() const override { return _movementScopeRaidus; }

protected:
    void SetStateMap() override;
    std::string GetDefaultStateName() const override { return "Move"; }

private:
    Engine::Field<float> _RotateAddRatioSpeed{this, "_RotateAddRatioSpeed", 0.8f};
    Engine::Field<float> _moveAccelerationSpeed{this, "_moveAccelerationSpeed", 5};
    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 200};
    Engine::Field<float> _movementScopeRaidus{this, "_movementScopeRaidus", 1000};
    // Scenes may set these, but nothing reads them.
    Engine::Field<float> _perlinRatioHeight{this, "_perlinRatioHeight", 20};
    Engine::Field<float> _perlinTimeSpeed{this, "_perlinTimeSpeed", 1};
};
