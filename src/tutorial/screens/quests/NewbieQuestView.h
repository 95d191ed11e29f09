#pragma once

#include <memory>

#include "engine/loop/Routine.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tutorial/screens/quests/RewardViews.h"
#include "ui/loading/LoadingMaskManager.h"

class TraceEmission;
namespace TableManager {
class QuestSetting;
class RewardSetting;
}  // namespace TableManager

/// A quest of the tutorial with its progress, its rewards and the one thing that the player can do about it: let
/// himself be led there, fight its duel, or take the reward. A lock covers it until the reward of the quest before is
/// taken.
class NewbieQuestView : public BaseComponent {
public:
    /// Nothing changes for an unknown quest. `playUnlockAnim` opens the lock before the player's eyes.
    void RefreshView(int questId, bool playUnlockAnim);
    bool IsPlayingAnim() const { return _doUnlock.IsRunning(); }

    void OnGoQuest();
    void OnClickPVP();
    void OnGetReward();

    void OnCreated() override;

protected:
    void OnDisableFromBase() override;

private:
    static constexpr float UnlockSeconds = 2, BattleTimeOut = 5;

    void FollowShips(bool isDuel);
    void RefreshQuestState(bool playUnlockAnim);
    void RefreshLock(bool playUnlockAnim);
    Engine::Routine DoUnlock();

    void OnRewardAnswered(bool isGiven, const TableManager::RewardSetting* reward);
    void EmitRewards(const TableManager::RewardSetting& reward);
    void CheckLevelUp();

    void OnGoPVP();
    void BeginBattle(const TableManager::QuestSetting& quest);
    Engine::Routine WaitForBattle(const TableManager::QuestSetting& quest);
    void ShowBattle(const TableManager::QuestSetting& quest, const Wire::PlaybackPacket& playback);
    /// Gives the player his input back, if he waits for a battle.
    void EndWaiting();

    Engine::Field<LanguageSwitcher> _questTitle{this, "_questTitle"};
    Engine::Field<Engine::Text> _questProgress{this, "_questProgress"};
    RewardViews::Views _rewardViews{this, "_rewardViews"};
    Engine::Field<Engine::Button> _getRewardBtn{this, "_getRewardBtn", &NewbieQuestView::OnGetReward};
    Engine::Field<Engine::Button> _goQuestBtn{this, "_goQuestBtn", &NewbieQuestView::OnGoQuest};
    Engine::Field<Engine::Button> _goPVPBtn{this, "_goPVPBtn", &NewbieQuestView::OnClickPVP};
    Engine::Field<Engine::SceneObject> _gotAlreadyGo{this, "_gotAlreadyGo"};
    Engine::Field<TraceEmission> _emission{this, "_emission"};  ///< of the rewards, on their way to the player
    Engine::Field<Engine::Transform> _from{this, "_from"};
    Engine::Field<Engine::Transform> _to{this, "_to"};
    Engine::Field<ItemDisplayer> _itemDisplayer{this, "_itemDisplayer"};
    Engine::Field<Engine::Animator> _lockerAnimator{this, "_lockerAnimator"};

    int _questId = 0;
    const TableManager::QuestSetting* _questSetting = nullptr;
    Engine::RoutineHandle _doUnlock;
    Counted<EventListener> _listener;  ///< to the player's ships, while the quest is a duel
    Utility::LoadingMaskManager::Request _loadingRequest;
    bool _isWaitingForBattle = false;  ///< with all input paused
};
