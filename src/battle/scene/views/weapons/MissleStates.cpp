/*
 * Lets a missile wait hidden or fly. Ready hides the object and shows it again on leaving; Track
 * remembers the resting place and moves the missile each frame, and its Exit puts it back and
 * reports the hit.
 */
#include "battle/scene/views/weapons/MissleStates.h"

#include "battle/scene/views/weapons/TheMissleControler.h"
#include "engine/script/Hotfix.h"

ReadyMissleState::ReadyMissleState(TheMissleControler& missile) : State(missile, Name) {}

void ReadyMissleState::Enter(const std::string& fromStateName) {
    HOTFIX(Enter, fromStateName);
    _stateProcessor.GetTransform().GetObject().SetActive(false);
}

void ReadyMissleState::Exit() {
    HOTFIX(Exit);
    _stateProcessor.GetTransform().GetObject().SetActive(true);
}

TrackMissleState::TrackMissleState(TheMissleControler& missile) : State(missile, Name), _missile(missile) {}

void TrackMissleState::Enter(const std::string& fromStateName) {
    HOTFIX(Enter, fromStateName);
    const Engine::Transform& transform = _missile.GetTransform();
    // Taken relative to the parent, so that the place still fits when the parent has moved during
    // the flight.
    _StartPosition = transform.LocalPosition();
    _StartRotation = transform.LocalRotation();
    _trackRestTime = _missile._maxLifeTime;
    // Both start from zero, so that a repeated flight speeds up afresh.
    _ratioAccRatioTime = _moveAccTime = 0;
    _missile.OnEnterTrack();
}

void TrackMissleState::Process(float deltaTime) {
    HOTFIX(Process, deltaTime);
    _trackRestTime -= deltaTime;
    // A lost target or lapsed time ends in Ready just like an arrival, so OnHit follows here too.
    if (_trackRestTime <= 0 || !_missile.TargetTransform) {
        _missile.ChangeState(ReadyMissleState::Name);
        return;
    }
    Engine::Transform& transform = _missile.GetTransform();
    const Engine::Vector3 target = _missile.TargetTransform->Position();
    Engine::Vector3 position = transform.Position();
    ProcessFaceTarget(transform, position, deltaTime, _missile._RotateAddRatioSpeed, target, _ratioAccRatioTime);
    // Works on a copy of the position: on arrival Exit puts the missile back, and writing the
    // flight's position then could undo that.
    if (ProcessTrackMovement(transform, deltaTime, target, _missile._maxMoveSpeed, _missile._moveAccelerationSpeed,
                             _moveAccTime, position))
        _missile.ChangeState(ReadyMissleState::Name);
    else
        transform.SetPosition(position);
}

void TrackMissleState::Exit() {
    HOTFIX(Exit);
    Engine::Transform& transform = _missile.GetTransform();
    transform.SetLocalPosition(_StartPosition);
    transform.SetLocalRotation(_StartRotation);
    _missile.OnHit();
}
