#pragma once

#include "base/screens/hud/PortScreen.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

/// A player with the windows of his quests.
class QuestScreen : public PortScreen {
protected:
    void SetUp() override {
        Enter();
        PlayFor(2);
    }

    void Open(UIName window, Engine::DataPtr data = nullptr) {
        Windows().Show(window, std::move(data));
        PlayFor(1);
    }
    /// A message that the server would not send.
    template <class Message>
    void Hear(const Message& message, double secondsAfterwards = 0.5) {
        Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Message::Schema.messageId,
                                                                                  std::make_shared<Message>(message)));
        PlayFor(secondsAfterwards);
    }
    void Report(Standin::Deed deed, int subject, int times) {
        Standin::ReportDeed(OnServer(), deed, subject, times);
        PlayFor(0.5);
    }
    /// Of the tutorial: then the government's quests are recommended, and there are quests for gold.
    void FinishChapters() { SetChapters(2); }
    /// And their quests: 0 for unfinished, 1 for finished, 2 for rewarded.
    void SetChapters(int state) {
        const auto& progress = OnServer().Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>();
        Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY notice;
        notice.chapterQuestState = progress.chapterQuestState;
        notice.questState = progress.questState;
        for (const auto& chapter : notice.chapterQuestState) chapter->state = state;
        for (const auto& quest : notice.questState) quest->state = state;
        OnServer().Notify(notice);
        PlayFor(0.5);
    }
    static int Gold() { return int(Get<PlayerSystem>().Gold().Value()); }
};
