#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

namespace ProtocolDefine {
struct MSG_GS2CL_QUEST_INFO_NOTIFY;
}

/// The server updated the player's quests, and the quest group has taken the update in.
EVENT(NotifyQuestInfoEvent, (std::shared_ptr<const ProtocolDefine::MSG_GS2CL_QUEST_INFO_NOTIFY>)Notify);

/// A row of the administration's quest list was selected. Scripts may replace its methods.
class QuestItemClickEvent : public CommonUtility::EventSystem::EventBase<QuestItemClickEvent> {
public:
    static CommonUtility::EventSystem::Counted<QuestItemClickEvent> Allocate(int listIndex, int questId);

    int ListIndex() const;
    void SetListIndex(int listIndex);
    int QuestId() const;
    void SetQuestId(int questId);

private:
    int _listIndex = 0;
    int _questId = 0;
};

/// The golden quests were loaded or changed.
EVENT_MADE_BY(Generate, OnGoldenQuestNotify);

// What the player did with a golden quest.
EVENT_MADE_BY(Generate, OnGoldenQuestAccepted);
EVENT_MADE_BY(Generate, OnGoldenQuestReward);
EVENT_MADE_BY(Generate, OnGoldenQuestDeleted);
EVENT_MADE_BY(Generate, OnGoldenQuestGiveUp);
