#pragma once

#include "battle/scene/entry/BattlePhase.h"

class BattleFight;
class BattleResults;
class BattleSceneEvent;

/// The phase between loading and fight: the windows of the battle, and in a stage the wait for the player's fleet.
class BattlePlanning : BattlePhase {
public:
    BattlePlanning(const BattlePhase& phase, BattleFight& fight, BattleResults& results)
        : BattlePhase(phase), _fight(fight), _results(results) {}

    void InitUI();
    void AwaitFleet() { _waitForStageInit = false; }
    bool HasFleet() const { return _waitForStageInit; }
    /// The server has accepted the player's fleet.
    void StartStage(const BattleSceneEvent& event);

private:
    void ShowBattleUI();
    void LookFromBehind(const Units& units);
    void ShowStageBattleUI();

    BattleFight& _fight;
    BattleResults& _results;
    bool _waitForStageInit = false;  ///< the server has accepted the fleet
};
