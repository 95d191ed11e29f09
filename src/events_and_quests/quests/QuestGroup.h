#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "core/types/OrderedMap.h"
#include "events_and_quests/OutsideQuestInfo.h"
#include "protocol/messages/Forward.h"

enum class EQuestState : std::int32_t;

/// The government's quests that the player can see. Which they are, and which is recommended, the server decides.
class QuestGroup {
public:
    using Quest = std::shared_ptr<Wire::QuestState>;

    explicit QuestGroup(const Wire::MSG_GS2CL_QUEST_INFO_RESPONSE& response);

    int UnCollectedCount = 0;  ///< the rewards that wait, as the server counts them

    /// The first in this state, or null.
    Quest Get(EQuestState state) const;
    /// All, in no order of their own.
    std::vector<Quest> Get() const;
    /// The one that the main screen recommends.
    std::optional<OutsideQuestInfo> GetGuidanceQuest() const;

    /// Takes the place of the quest's record, or removes it.
    void Update(const Quest& quest);
    void Update(const Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE& response);
    void Update(const Wire::MSG_GS2CL_QUEST_INFO_NOTIFY& notify);
    /// Null for none.
    void SetOutsideQuest(const Wire::OutsideQuest* outsideQuest);

private:
    template <class Message>
    void Take(const Message& message);

    Core::OrderedMap<int, Quest> _questList;
    std::optional<OutsideQuestInfo> _outsideQuestInfo;
};
