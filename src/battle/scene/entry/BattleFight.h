#pragma once

#include <deque>
#include <string>
#include <vector>

#include "battle/scene/entry/BattlePhase.h"
#include "events/properties/SubscribableField.h"
#include "services/time/ITimeGroup.h"

class UserInputEvent;

/// The battle as it runs: its time, the player's orders, and the values that the screen shows of it.
class BattleFight : BattlePhase {
public:
    explicit BattleFight(const BattlePhase& phase) : BattlePhase(phase) {}

    void PublishValues();
    void WithdrawValues();
    void Begin();
    void DoBattleFinish(GameLogic::BattleResult result);
    bool IsDecided() const { return _isTriggerFinish; }
    GameLogic::BattleResult Result() const { return _battleResult; }
    bool IsWon() const { return _battleResult == GameLogic::BattleResult::Attacker; }

    /// One frame's time.
    void Update();
    void UpdateBattle(float step);
    void UpdateFinishedBattle();
    void UpdateCountdown();
    void UpdateFightForceChange();
    void UpdateTacticsPoint(bool check);

    void OnUserInput(const UserInputEvent& event);
    void HandUserInput();
    /// Those that wait name units.
    void ForgetOrders() { _cachedUserInput.clear(); }

private:
    /// An order of the player, whose unit may have ended when its turn comes.
    struct CachedInput {
        GameLogic::UserInputData data;
        GameLogic::Handle<GameLogic::IUnit> target;
    };

    Utility::Time::ITimeGroup::Ptr _timeGroup;
    std::deque<CachedInput> _cachedUserInput;
    std::vector<GameLogic::BattleModule::ModifyData> _modifyPlayer;
    float _updateForceDuration = 0;  ///< real seconds since the last update
    bool _isTriggerFinish = false;
    GameLogic::BattleResult _battleResult = GameLogic::BattleResult::Attacker;

    CommonUtility::EventSystem::SubscribableField<int> _tacticsPoint, _attackerForce, _defenderForce,
        _attackerDynamicForce, _defenderDynamicForce, _defenderBaseDynamicForce;
    CommonUtility::EventSystem::SubscribableField<float> _elapsedTime;
    CommonUtility::EventSystem::SubscribableField<std::string> _remainTime;
};
