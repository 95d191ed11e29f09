/*
 * Moves an alien's model frame by frame while it is idle, and hands it to the animator while it
 * fights. The idle cycle has seven steps of five seconds: 0 and 2 choose a way and turn, 1 and 3
 * swim along it in three legs, and 4 to 6 rest. Play breaks into this cycle, and DoUpdate then
 * waits for as long as the animator reports a battle. A model that is lent again needs StartAnew,
 * then Init, then Play, because only StartWander lifts the _stop that a final hit has left.
 */
#include "world/scene/aliens/MonsterControl.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "world/scene/aliens/MoveRect.h"

ENGINE_COMPONENT(MonsterControl);

using Engine::Vector3;

void MonsterControl::StartAnew() {
    HOTFIX(StartAnew);
    // Cleared before the component is enabled, so that OnEnabled finds no attack of the former
    // alien to replay.
    _battleType = 0;
    SetEnabled(true);
    cachedAnimator->SetEnabled(true);
    cachedAnimator->Restart();
    Place().SetLocalPosition({});
    Place().SetLocalRotation({});
    _current = nullptr;
    // Lets the next Init through even if it brings the same state as the last one.
    _isInitDone = false;
}

void MonsterControl::Init(EAlienState state) {
    HOTFIX(Init, state);
    // A repeated state must not disturb a running way or attack. A new state goes on to
    // StartWander, which also forgets the attack, so Play has to be called again afterwards.
    if (_isInitDone && state == _preState) return;
    _isInitDone = true;
    _preState = state;
    DelayFirstStep();
    StartWander();
    _animationFrameIndex = 0;
    _setTarget = false;
    // Left up from an earlier death, this flag would make DoUpdate switch the animator off again.
    cachedAnimator->SetFlag(_isEnding, false);
    cachedAnimator->SetEnabled(true);
}

void MonsterControl::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_battleType == 0) return;
    // The animator has forgotten everything while the map was covered, but the fight went on.
    const bool finalHit = std::exchange(_stop, false);
    // Play returns at once while _stop is set, so the flag was taken down above and is handed over
    // as the final hit. For an attack begun at 100 and a clock at 103, Play gets 3 and works out
    // 100 as the start again.
    Play(_battleType, float(GetRuntime().Time().now - _battleStart), finalHit);
}

void MonsterControl::OnStart() {
    HOTFIX(OnStart);
    DelayFirstStep();
    // After an earlier Init or Play the way is already chosen, and only the delay is drawn anew.
    if (!std::exchange(_isInitDone, true)) StartWander();
}

void MonsterControl::DelayFirstStep() {
    HOTFIX(DelayFirstStep);
    constexpr int MostSeconds = 4;
    // The upper bound is exclusive, so the timer starts at a whole number from -4 to 0. With -3
    // the first step ends after 8 seconds instead of 5.
    _animationTimer = -float(Engine::Service<Engine::Random>().Between(0, MostSeconds + 1));
}

Vector3 MonsterControl::NowMonsterPosition() const {
    HOTFIX(NowMonsterPosition);
    return Place().LocalPosition();
}

Vector3 MonsterControl::GetMonsterWorldPosition() const {
    HOTFIX(GetMonsterWorldPosition);
    return Place().Position();
}

// An idle one.

void MonsterControl::DoUpdate() {
    HOTFIX(DoUpdate);
    // Comes before the test of _stop, which is already set while a dying alien plays to its end.
    if (cachedAnimator->Flag(_isEnding)) {
        SetEnabled(false);
        cachedAnimator->SetEnabled(false);
        return;
    }
    if (_stop || cachedAnimator->Flag(_isBattleing)) return;
    switch (_animationFrameIndex) {
        case 0:
        case 2:
            Turn();
            break;
        case 1:
        case 3:
            Swim();
            break;
        default:  // it rests
            break;
    }
    _animationTimer += GetRuntime().Time().delta;
    if (_animationTimer >= _nextTimer) BeginNextStep();
}

void MonsterControl::BeginNextStep() {
    HOTFIX(BeginNextStep);
    // The last frame of a turn falls short of the target, so the rest is made up here. The next
    // swim then starts with equal last and target rotations and sets off straight.
    if (_setTarget) Place().SetLocalRotation(_targetRotation);
    _lastRotation = Place().LocalRotation();
    _animationFrameIndex = (_animationFrameIndex + 1) % _modAnimation;
    _animationTimer = 0;
    cachedAnimator->SetInteger(_normalStep, _animationFrameIndex);
    _setTarget = false;
    _moveIndex = 1;
}

void MonsterControl::Turn() {
    HOTFIX(Turn);
    // The way is chosen once in a step. _lastTarget must be set before BeginLeg, which takes the
    // direction from it.
    if (!std::exchange(_setTarget, true)) {
        _lastTarget = NowMonsterPosition();
        GetNextMoveTarget();
        BeginLeg();
        _moveIndex = 1;
    }
    // At the end of the step.
    const float turning = _animationTimer - (_nextTimer - idleToMoveRotateTime);
    // With the default of 0.4 seconds the turn begins at 4.6 and is half done at 4.8.
    if (turning > 0) Place().SetLocalRotation(Slerp(_lastRotation, _targetRotation, turning / idleToMoveRotateTime));
}

void MonsterControl::Swim() {
    HOTFIX(Swim);
    constexpr float TurnShare = 3.f / 8;  // of a leg
    // With the default rest of 1 second each of the three legs takes 4 / 3 seconds. At 3 seconds
    // into the step it has swum for 2, which is 1.5 legs, so it is halfway along the second.
    const float legSeconds = (_nextTimer - idleToMoveMixTime) / float(_nextPoints.size());
    const float swimming = _animationTimer - idleToMoveMixTime;
    if (swimming <= 0) return;
    if (swimming > float(_moveIndex) * legSeconds && _moveIndex < int(_nextPoints.size())) {
        _lastTarget = _moveTarget;
        _moveTarget = _nextPoints[std::size_t(_moveIndex++)];
        BeginLeg();
    }
    // Held at 1, so that a long frame does not carry the model past the target before the next leg
    // begins.
    const float leg = std::min(swimming / legSeconds - float(_moveIndex - 1), 1.f);
    Place().SetLocalRotation(Slerp(_lastRotation, _targetRotation, leg / TurnShare));
    Place().SetLocalPosition(Mix(_lastTarget, _moveTarget, leg));
}

void MonsterControl::StartWander() {
    HOTFIX(StartWander);
    _stop = false;
    _battleType = 0;
    _lastTarget = NowMonsterPosition();
    GetNextMoveTarget();
    BeginLeg();
    Place().SetLocalRotation(_targetRotation);
}

void MonsterControl::GetNextMoveTarget() {
    HOTFIX(GetNextMoveTarget);
    // Outside the area the last known cell stays, and the way leads back in from there.
    if (const MoveRect* const cell = MoveRect::At(NowMonsterPosition())) _current = cell;
    if (_current) {
        // Never straight back.
        const MoveRect &first = _current->GetNextRect(), &second = first.GetNextRect(_current);
        const MoveRect& third = second.GetNextRect(&first);
        _nextPoints = {first.GetRandomInside(), second.GetRandomInside(), third.GetRandomInside()};
    } else {
        // With no cell known all points are the present position, so the model stays where it is
        // and BeginLeg keeps its rotation.
        _nextPoints.fill(NowMonsterPosition());
    }
    _moveTarget = _nextPoints.front();
}

void MonsterControl::BeginLeg() {
    HOTFIX(BeginLeg);
    _lastRotation = Place().LocalRotation();
    const Vector3 way = _moveTarget - _lastTarget;
    // A way of no length has no direction to look in.
    _targetRotation = way == Vector3() ? _lastRotation : Engine::Quaternion::LookRotation(way);
}

// One that is attacked.

void MonsterControl::Play(int battleType, float startTime, bool finalHit) {
    HOTFIX(Play, battleType, startTime, finalHit);
    constexpr float FromStart = 0.1f;
    if (_stop) return;
    if (!std::exchange(_isInitDone, true)) {
        Debug::LogWarning("Play if (_isInitDone == false)");
        StartWander();
    }
    _lastRotation = Engine::Quaternion::LookRotation(-Vector3::Right());
    Place().SetLocalRotation(_lastRotation);
    cachedAnimator->SetFlag(_dieTrigger, finalHit);
    // At its start the attack is entered through the animator's parameters. Later on it jumps into
    // the middle of a clip, past the trigger, and so sets the flag that holds DoUpdate back
    // itself.
    if (startTime < FromStart) {
        cachedAnimator->SetInteger(_battleStep, battleType);
        cachedAnimator->SetFlag(_battleTrigger, true);
    } else {
        const ClipResult clip = GetClipResult(startTime, battleType);
        cachedAnimator->SetFlag(_isBattleing, true);
        cachedAnimator->PlayFrom(clip.state, clip.normalizedTime);
    }
    _animationFrameIndex = 0;
    _animationTimer = 0;
    _setTarget = false;
    _battleType = battleType;
    _battleStart = GetRuntime().Time().now - startTime;
    _stop = finalHit;
}

// Walks through the clips and takes off the length of each one that is over. With lengths 2, 3 and
// 1, attack 2 at 4 seconds gives "2_2" at 2 / 3. A clip of length 0 is passed over, so nothing is
// divided by zero.
MonsterControl::ClipResult MonsterControl::GetClipResult(float startTime, int battleType) const {
    HOTFIX(GetClipResult, startTime, battleType);
    const MonsterAttackTypeInfo& attack = battleType == 1 ? *type1 : battleType == 2 ? *type2 : *type3;
    const auto nameOf = [battleType](std::size_t clip) {
        return Engine::NameId(std::to_string(battleType) + "_" + std::to_string(clip));
    };
    const std::vector<float>& lengths = attack.clipTimes;
    for (std::size_t i = 0; i < lengths.size(); ++i) {
        if (startTime < lengths[i]) return {nameOf(i + 1), startTime / lengths[i]};
        startTime -= lengths[i];
    }
    // Past the end it stays on the last frame of the last clip. Without any lengths it names clip
    // 1.
    return {nameOf(std::max<std::size_t>(lengths.size(), 1)), 1};
}
