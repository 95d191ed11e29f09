#pragma once

#include <cstddef>
#include <memory>
#include <set>
#include <vector>

#include "battle/scene/camera/CutsceneBattleData.h"
#include "battle/scene/entry/BattlePhase.h"
#include "engine/loop/Routine.h"

namespace TableManager {
class CutsceneIndexSetting;
}
class BattleFight;
class BattleUnitEvent;
class BlockCutsceneEvent;
class CutsceneQueueData;
class SwitchCutsceneEvent;

/// Close-ups of killing shots, in battles that the player only watches. While one plays, the battle stands still; the
/// time that the shot takes has passed before.
class BattleCloseups : BattlePhase {
public:
    using Armies = std::vector<std::shared_ptr<Wire::AllArmy>>;

    BattleCloseups(const BattlePhase& phase, BattleFight& fight) : BattlePhase(phase), _fight(fight) {}

    // While the scene loads.
    void GetNeededCutsceneResource(const Armies& armies);
    Engine::Routine DoLoadCutsceneTemplate(int& loadingCount);
    bool IsLoaded() const { return _cutsceneLoadFinish; }

    // What the entry hears.
    void OnRecvSwitchCutscene(const SwitchCutsceneEvent& event);
    void OnRecvBlockCutscene(const BlockCutsceneEvent& event);
    void OnBattleUnitEvent(const BattleUnitEvent& event);

    /// Plays the one that was chosen, if there is one and it may be seen.
    void SwitchToCloseupCamera();
    void DropCutscene();
    /// What lasts beyond the scene is as it was.
    void LeaveCutscene();
    void ForgetUnits();

private:
    /// Null when there is none.
    static const TableManager::CutsceneIndexSetting* GetCutsceneIndexByShipAndWeapon(int shipId, int weaponId);
    void ShowScenery(bool show);
    void PlayCutscene();
    void PlayNextCutsceneQueue();
    void EndCutscene();

    BattleFight& _fight;
    std::set<int> _needCutscene;  ///< the resources of those that may play
    bool _cutsceneLoadFinish = false;
    bool _cameraBlock = false;  ///< the big map is open
    // The one that is chosen or plays.
    std::shared_ptr<CutsceneQueueData> _currentCutsceneData;
    BattleField::CutsceneBattleData _cutsceneData;
    std::size_t _nextCutsceneIndex = 0;
    float _cutsceneDelaySecond = 0;  ///< how long the shot takes
    bool _isPlayingCutscene = false;
};
