#pragma once

#include "core/state/StateMachine.h"

class TheMissleControler;

/// The missile waits out of sight for its next flight.
class ReadyMissleState : public StateMachine::State {
public:
    static constexpr const char* Name = "Ready";

    explicit ReadyMissleState(TheMissleControler& missile);

    void Enter(const std::string& fromStateName) override;
    void Process(float) override {}
    void Exit() override;
};

/// The missile flies at its target, ever faster, and leaves for Ready when it arrives or its time is over. Then it is
/// back in its place.
class TrackMissleState : public StateMachine::State {
public:
    static constexpr const char* Name = "Track";

    explicit TrackMissleState(TheMissleControler& missile);

    void Enter(const std::string& fromStateName) override;
    void Process(float deltaTime) override;
    void Exit() override;

private:
    TheMissleControler& _missile;
    // Where it rests, from its parent.
    Engine::Vector3 _StartPosition;
    Engine::Quaternion _StartRotation;
    float _trackRestTime = 0;  ///< seconds
    // See the base.
    float _ratioAccRatioTime = 0, _moveAccTime = 0;
};
