#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/collections/BitFlag.h"
#include "core/types/OrderedMap.h"
#include "core/types/Stopwatch.h"
#include "events/properties/SubscribableField.h"
#include "tutorial/NewbieQuestGroup.h"

enum class NewbieFlag : std::int32_t;

/// The player's progress in the tutorial, which the server keeps: flags, and the quests of the chapters. It is ready
/// before the login, and with each connection once the flags are there; the quests outlast a lost one.
class NewbieSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::NewbieSystem;

    using RewardCallback = Engine::Callback<void(bool isGiven)>;

    NewbieSystem();

    // Flags. The copy here changes when a request goes out, whatever the server answers.
    bool HasNewbieFlags() const { return _newbieFlag.has_value(); }
    /// False while none are loaded.
    bool GetNewbieFlagState(int flagId) const;
    bool GetNewbieFlagState(NewbieFlag flag) const { return GetNewbieFlagState(int(flag)); }
    /// Sets it in the next frame in which the flags are loaded, and again until the server has it.
    void RequestFinishNewbie(int id);
    void RequestResetFlag(int id);
    void RequestNewbieFlag();

    // Quests.
    const NewbieQuestGroup& NewbieQuests() const { return _newbieQuests; }
    void RequestNewbieQuestInfo();
    /// The callback hears whether the reward was given. Without an answer it wasn't.
    void RequestGetNewbieReward(int questId, RewardCallback onAnswered = {});
    /// Of the current chapter.
    void RequestChapterReward();
    void RequestNewbieQuestPVP(int questId);
    /// Of the last battle that a quest asked for; nothing until the server has answered.
    const std::optional<std::int64_t>& QuestBattleID() const { return _questBattleId; }

protected:
    void OnAttached() override;
    void OnDetached() override;
    bool DoInitProcess() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnFlags(const Wire::MSG_GS2CL_NEWBIE_LOAD_RESPONSE& response);
    void SetFlag(int id, bool isSet);
    void SendMark(int id, bool isSet);
    void SetLocalFlag(int id, bool isSet);
    void ClearAllFlags();

    void OnQuestInfo(const Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE& response);
    void OnQuestNotify(const Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY& notify);
    void OnQuestReward(const Wire::MSG_GS2CL_NEWBIE_QUEST_GET_REWARD_RESPONSE& response);
    void OnChapterReward(const Wire::MSG_GS2CL_NEWBIE_CHAPTER_QUEST_GET_REWARD_RESPONSE& response);
    void OnQuestBattle(const Wire::MSG_GS2CL_NEWBIE_QUEST_PVP_RESPONSE& response);
    void OnBuildingsChanged();
    void RefreshAnyQuestFinished();
    void AnnounceQuests();
    struct RewardRequest {
        RewardCallback onAnswered;
        Core::Stopwatch age;
    };
    /// Nobody answers any more.
    void EndRewardRequests();
    void DropOverdueRewardRequests();
    void EndFirstRewardRequest(bool isGiven);
    /// As soon as no lesson is in the way.
    void ShowChapterReward();
    void ShowChapterMovie(int movieId);
    void OnChapterMovieEnd();
    void StopListeningToScenes();

    NewbieQuestGroup _newbieQuests{*this};
    std::optional<BitFlag> _newbieFlag;
    std::vector<int> _allRequests;  ///< flags that wait to be set
    /// Flags that were set since the last load, with the connections that were lost over them. The next load tells
    /// whether the server has got them.
    Core::OrderedMap<int, int> _unconfirmed;
    std::uint64_t _playerId = 0;  ///< whose flags they are
    bool _areQuestsLoaded = false;
    CommonUtility::EventSystem::SubscribableField<bool> _anyNewbieQuestFinished;
    std::deque<RewardRequest> _rewardRequests;  ///< for the rewards of quests, in the order of the answers
    int _chapterId = 0;                         ///< whose reward was asked for
    int _rewardedChapterId = 0;                 ///< whose reward is still to be shown
    std::optional<std::int64_t> _questBattleId;
    Utility::Scene::ChangeSceneListener _listener;
    bool _hasRequestQuest = false;  ///< on the way into the game
};
