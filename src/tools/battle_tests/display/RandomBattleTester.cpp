/*
 * Makes up both sides from the seed and steps their battle until resetBattle is set. TakeReset
 * then only changes the state; OnFrame, on finding it, ends the battle, waits out the pause and
 * hands over to BattleTester again with the state staticData.
 */
#include "tools/battle_tests/display/RandomBattleTester.h"

#include <algorithm>

#include "battle/samples/PVPBattleArmyCreater.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Battles.h"

void RandomBattleTester::FightAtRandom(int minLevel, int maxLevel) {
    constexpr int MostArmies = 500;
    // Limits a count to between 1 and 500 and takes one off: 50 gives 49, 0 gives 0 and 900 gives
    // 499.
    const auto besideTheFirst = [=](int count) { return std::clamp(count, 1, MostArmies) - 1; };
    _battleModuleDriver->Module().Context().switches.NO_DAMAGE_FLAG = !needDamage;
    PVPBattleArmyCreater creator(randomSeed, false, {.minLevel = minLevel, .maxLevel = maxLevel});
    const auto armies = creator.CreateFakeAllArmy(besideTheFirst(defenderCount), besideTheFirst(attackerCount));
    armies->defender.swap(armies->garrison);
    FightBetween(*armies);
}

bool RandomBattleTester::TakeReset() {
    if (!resetBattle.Change(false)) return false;
    state = Tool_BattleState::waitRestart;
    return true;
}

void RandomBattleTester::UpdateBattle() {
    const float step = TimeStep(pauseGame ? 0 : timeScale);
    if (!pauseGame) Advance(step);
}

void RandomBattleTester::OnFrame() {
    constexpr float PauseBeforeRestart = 3;
    if (state != Tool_BattleState::waitRestart) return BattleTester::OnFrame();
    if (_battleModuleDriver) {
        EndBattle();
        doRestart.Raise();
    }
    _restartTimer += GetRuntime().Time().delta;
    if (_restartTimer <= PauseBeforeRestart) return;
    _restartTimer = 0;
    state = Tool_BattleState::staticData;
}
