#pragma once

#include <memory>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/properties/SubscribableField.h"
#include "events_and_quests/quests/GoldenQuestGroup.h"

class QuestGroup;

/// Keeps the government's quests and the quests for gold as the server tells them; a request by itself changes nothing.
/// It is ready once the question for the government's is answered.
class AchievementSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::AchievementSystem;

    AchievementSystem() : NetworkSubsystemBase(SystemId) {}

    /// Null until the first load; each load makes a new one.
    const std::shared_ptr<::QuestGroup>& QuestGroup() const { return _questGroup; }
    const GoldenQuestGroup& GoldQuestGroup() const { return _goldenQuestGroup; }
    /// Published as UncollectedQuestCount.
    void SetUncollectedQuestCount(int count);

    void RequestQuestInfo();
    void RequestGetReward(int questId);

    // The quests for gold.
    void RequestGoldQuestInfo();
    void RequestAcceptQuest(int questId);
    void RequestGetGoldQuestReward(int questId);
    /// An offer.
    void RequestDeleteQuest(int questId);
    /// The one that was accepted.
    void RequestGiveUpQuest(int questId);

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    template <class Request>
    void RequestAbout(int questId);
    template <class Event, class Message>
    void TakeGoldQuests(const Message& message);

    void OnQuestInfo(const Wire::MSG_GS2CL_QUEST_INFO_RESPONSE& response);
    void OnQuestNotify(const Wire::MSG_GS2CL_QUEST_INFO_NOTIFY& notify);
    void OnQuestReward(const Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE& response);
    void OnGoldQuestInfo(const Wire::MSG_GS2CL_GOLD_QUEST_INFO_RESPONSE& response);
    void OnGoldQuestNotify(const Wire::MSG_GS2CL_GOLD_QUEST_INFO_NOTIFY& notify);
    void OnGoldQuestReward(const Wire::MSG_GS2CL_GOLD_QUEST_GET_REWARD_RESPONSE& response);
    void OnGoldQuestAccept(const Wire::MSG_GS2CL_GOLD_QUEST_ACCEPT_RESPONSE& response);
    void OnGoldQuestDelete(const Wire::MSG_GS2CL_GOLD_QUEST_DELETE_RESPONSE& response);
    void OnGoldQuestGiveUp(const Wire::MSG_GS2CL_GOLD_QUEST_GIVEUP_RESPONSE& response);

    std::shared_ptr<::QuestGroup> _questGroup;
    CommonUtility::EventSystem::SubscribableField<int> _uncollectedQuestCount;
    GoldenQuestGroup _goldenQuestGroup;
};
