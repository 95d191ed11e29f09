#pragma once

#include "tools/battle_tests/display/BattleTester.h"

/// Shows a large battle between players whose armies are made up from a seed. The same seed gives the same armies, also
/// after a restart.
class RandomBattleTester : public BattleTester {
public:
    Engine::Field<int> randomSeed{this, "randomSeed"};
    Engine::Field<float> timeScale{this, "timeScale", 1};
    /// Each is used within 1 and 500.
    Engine::Field<int> attackerCount{this, "attackerCount", 50};
    Engine::Field<int> defenderCount{this, "defenderCount", 50};
    Engine::Field<bool> resetBattle{this, "resetBattle"};  ///< ends the battle; a few seconds later the next one begins
    Engine::Field<bool> needDamage{this, "needDamage"};    ///< from the next battle on
    Engine::Event<> doRestart{this, "doRestart"};          ///< a battle has ended for the next one

    void OnFrame() override;

protected:
    using BattleTester::BattleTester;

    /// Between armies of ships of these levels.
    void FightAtRandom(int minLevel, int maxLevel);
    bool TakeReset() override;
    void UpdateBattle() override;

private:
    float _restartTimer = 0;  ///< seconds since the battle ended
};
