#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/motion/Animator.h"

class MoveRect;
enum class EAlienState : std::int32_t;

/// Moves the model of an alien on the world map. An idle one rests, turns and swims about its place, an area of 3 × 3
/// in the space of its parent. One that is attacked faces the ships in the west and strikes, and in the end it dies.
class MonsterControl : public Engine::Component {
public:
    /// The three clips of an attack follow each other.
    struct MonsterAttackTypeInfo : Engine::Record {
        Engine::Field<std::vector<float>> clipTimes{this, "clipTimes"};  ///< in seconds
    };

    Engine::Field<MonsterAttackTypeInfo> type1{this, "type1"};
    Engine::Field<MonsterAttackTypeInfo> type2{this, "type2"};
    Engine::Field<MonsterAttackTypeInfo> type3{this, "type3"};
    /// On the object that moves. Its states are named by attack and clip, "2_1"; parameters lead to them.
    Engine::Field<Engine::Animator> cachedAnimator{this, "cachedAnimator"};
    // In seconds.
    Engine::Field<float> idleToMoveMixTime{this, "idleToMoveMixTime", 1};  ///< at rest before it swims off
    Engine::Field<float> idleToMoveRotateTime{this, "idleToMoveRotateTime", 0.4f};

    /// For a model that is lent again: forgets all that it did for others.
    void StartAnew();
    /// Another state than the last one starts the wandering anew.
    void Init(EAlienState state);
    /// Attack 1, 2 or 3, that many seconds after its start. A final hit ends in death, and then it hears of no more.
    void Play(int battleType, float startTime, bool finalHit);

    /// In the space of its parent.
    Engine::Vector3 NowMonsterPosition() const;
    Engine::Vector3 GetMonsterWorldPosition() const;

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override { DoUpdate(); }

private:
    static constexpr int _modAnimation = 7;  ///< steps in the cycle of an idle one
    static constexpr float _nextTimer = 5;   ///< seconds of each

    struct ClipResult {
        Engine::NameId state;
        float normalizedTime;
    };
    ClipResult GetClipResult(float startTime, int battleType) const;

    void DoUpdate();
    void Turn();
    void Swim();
    void BeginNextStep();

    void StartWander();
    void GetNextMoveTarget();
    /// Turns towards the target from here on.
    void BeginLeg();
    /// A random number of seconds, so that neighbours move out of step.
    void DelayFirstStep();

    Engine::Transform& Place() const { return cachedAnimator->GetTransform(); }

    const Engine::NameId _normalStep{"NormalStep"}, _battleStep{"BattleStep"}, _battleTrigger{"BattleTrigger"};
    const Engine::NameId _isBattleing{"IsBattleing"}, _isEnding{"Ending"}, _dieTrigger{"DieTrigger"};

    bool _isInitDone = false;
    EAlienState _preState{};
    int _battleType = 0;      ///< of the last attack; 0 for none
    double _battleStart = 0;  ///< in the game's time
    bool _stop = false;       ///< it dies
    int _animationFrameIndex = 0;
    float _animationTimer = 0;  ///< seconds of the step; below 0 before the first one begins

    // The way that it swims, in three legs.
    const MoveRect* _current = nullptr;  ///< the cell in which it was last; none at first
    std::array<Engine::Vector3, 3> _nextPoints;
    int _moveIndex = 1;       ///< of the leg, from 1
    bool _setTarget = false;  ///< this step has chosen its way
    Engine::Vector3 _lastTarget, _moveTarget;
    Engine::Quaternion _lastRotation, _targetRotation;
};
