#pragma once

#include "core/state/StateMachine.h"

class IMoveShipState;

/// A state of a ship that keeps its height.
class BaseShipState : public StateMachine::State {
public:
    BaseShipState(StateMachine::IStateProcessor& processor, std::string name);

    void Enter(const std::string&) override {}
    void Process(float) override {}
    void Exit() override {}

protected:
    Engine::Vector3 PositionAtStartHeight() const;

    Engine::Transform& _selfTransform;
    const float _startHeight;
};

/// The ship does nothing.
class IdleShipState : public BaseShipState {
    using BaseShipState::BaseShipState;
};

/// Sails from one random place to the next, all of them around where the ship began.
class MoveShipState : public BaseShipState {
public:
    /// Without an interface the ship creeps.
    MoveShipState(StateMachine::IStateProcessor& processor, std::string name, const IMoveShipState* moveShipState);

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;

private:
    void ChooseTarget();

    const IMoveShipState* const _moveShipStateInterface;
    Engine::Vector3 _startPosition, _targetPosition;
    float _ratioAccRatioTime = 0;  ///< see StateMachine::State::ProcessFaceTarget
    float _moveAccTime = 0;        ///< in seconds, of all ways together
};
