#pragma once

#include <memory>
#include <vector>

#include "battle/scene/entry/BattlePhase.h"
#include "core/types/Stopwatch.h"

class BattleCloseups;
class BattleFight;
class BattleSceneEvent;
struct PVEResultInitData;

/// The last phase of a battle: its result, what the server says of it, the windows that show both, and the way out.
class BattleResults : BattlePhase {
public:
    BattleResults(const BattlePhase& phase, BattleFight& fight, BattleCloseups& closeups)
        : BattlePhase(phase), _fight(fight), _closeups(closeups) {}

    void TransitToShowResult();
    void ShowBattleResult();
    /// Answers whether the window has opened in this frame.
    bool ShowStageResult();
    void TakeStageResult(const BattleSceneEvent& event);
    /// The server has refused what was asked last.
    void OnRequestFailed();
    void OnBattleResponseError();
    void GoToStageMenu();

    void OnLogEvent(int frameCount, const std::shared_ptr<GameLogic::Simulator::EventLog>& log);
    void CloseLog();

private:
    void RequestBattleResult();
    void EndSilence();
    void OnVictoryClosed();
    void WriteAllFile();

    BattleFight& _fight;
    BattleCloseups& _closeups;
    bool _isResultRequested = false, _hasShowStageResult = false;
    Core::Stopwatch _sinceReport;
    std::shared_ptr<PVEResultInitData> _serverResponse;
    std::vector<std::shared_ptr<GameLogic::Simulator::EventLog>> _allLogs;
};
