/*
 * Opens the quest windows at chosen points of a player's progress. Most samples change the
 * player's kept responses in the login callback, then open a window and mostly let some time pass.
 * The gold quest samples also go through AchievementSystem, to accept a quest and to find the one
 * to select. They name quests by position in the sorted list, so they depend on its order.
 */
#include <string>

#include "app/subsystems/SystemManagerExtension.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "events_and_quests/screens/quests/GoldenQuestController.h"
#include "protocol/messages/Store.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

namespace {

using Standin::Deed;

/// The quests for gold are open to him.
void FinishChapters(Standin::Player& player) {
    // Writes through the pointers into the kept response itself, so it belongs in the login
    // callback, before a window is opened.
    for (const auto& chapter : player.Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>().chapterQuestState)
        chapter->state = 2;
}

/// Of a group of its own.
void AddOffer(Standin::Player& player) {
    const auto offer = std::make_shared<Wire::GoldQuestState>();
    offer->group = 2;
    offer->questId = 1;
    offer->state = int(EGoldQuestState::eIdle);
    player.Kept<Wire::MSG_GS2CL_GOLD_QUEST_INFO_RESPONSE>().goldQuestState.push_back(offer);
}

void OpenGoldQuests(Samples::Stage& stage, std::size_t selected) {
    // The controller is dereferenced at once, so the window must have it among its children as
    // soon as it opens.
    auto& board = *stage.Open(UIName::GovermentUI, std::make_shared<QuestInitData>(QuestToggleType::GoldenQuest))
                       .GetInChildren<GoldenQuestController>();
    stage.Skip(1);
    std::vector<GoldenQuestInfo> quests;
    GetSubsystem<AchievementSystem>()->GoldQuestGroup().GetSortedQuest(quests);
    // A list that is too short makes at() throw instead of reading past the end: index 2, as in
    // busy, needs at least three quests.
    board.SelectQuest(quests.at(selected));
    stage.Skip(1);
}

void AcceptGoldQuest(Samples::Stage& stage) {
    std::vector<GoldenQuestInfo> quests;
    GetSubsystem<AchievementSystem>()->GoldQuestGroup().GetSortedQuest(quests);
    // OpenGoldQuests fetches the sorted list anew after this, so index 1 here and an index passed
    // there need not mean the same quest.
    GetSubsystem<AchievementSystem>()->RequestAcceptQuest(quests.at(1).questId);
    stage.Settle();
}

}  // namespace

WINDOW_SAMPLE(GovermentUI, quests) {
    stage.LogIn([](Standin::Player& player) { Standin::ReportDeed(player, Deed::BuildShips, 201, 60); });
    stage.Open(UIName::GovermentUI);
    stage.Skip(1);
}

WINDOW_SAMPLE(GovermentUI, allDone) {
    stage.LogIn([](Standin::Player& player) {
        // Takes away the current quests; the numbers set below, for chains 1 to 5, concern what
        // would follow them.
        player.Kept<Wire::MSG_GS2CL_QUEST_INFO_RESPONSE>().questState.clear();
        for (const char* chain : {"1", "2", "3", "4", "5"})
            player.Number(std::string("last quest of chain ") + chain) = 1;  // nothing comes after it
    });
    stage.Open(UIName::GovermentUI);
}

WINDOW_SAMPLE(GovermentUI, closed) {
    // Without FinishChapters, unlike the gold quest samples below, so the chapters keep the states
    // they have at login.
    stage.LogIn();
    stage.Open(UIName::GovermentUI, std::make_shared<QuestInitData>(QuestToggleType::GoldenQuest));
}

WINDOW_SAMPLE(GovermentUI, offer) {
    stage.LogIn(&FinishChapters);
    OpenGoldQuests(stage, 1);
}

WINDOW_SAMPLE(GovermentUI, running) {
    stage.LogIn(&FinishChapters);
    AcceptGoldQuest(stage);
    OpenGoldQuests(stage, 0);
}

WINDOW_SAMPLE(GovermentUI, busy) {
    stage.LogIn([](Standin::Player& player) {
        FinishChapters(player);
        AddOffer(player);
    });
    AcceptGoldQuest(stage);
    OpenGoldQuests(stage, 2);
}

WINDOW_SAMPLE(SevenDaysUI, start) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel 1 2");
    stage.Open(UIName::SevenDaysUI);
    stage.Skip(1);
}

WINDOW_SAMPLE(SevenDaysUI, boxes) {
    stage.LogIn([](Standin::Player& player) {
        auto& event = player.Kept<Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE>();
        // Takes off 10 * 24 * 3600 = 864000, the seconds of ten days, which is more than the seven
        // of the event.
        event.startTimeOffset = event.startTimeOffset - 10 * 24 * 3600;
        event.rewardEventId = {101, 102, 103, 201, 202, 203, 301, 302, 303, 401};
        event.rewardGiftLevel = {1};
    });
    stage.Open(UIName::SevenDaysUI);
    stage.Skip(1);
}

// For the main screen.
WINDOW_SAMPLE(AchievementGuidanceItem, place) {
    stage.LogIn(&FinishChapters);
    // The item refers to the box by to=@store, so that word and the name of the box must change
    // together.
    stage.OpenLines(R"(Screen
  AchievementGuidanceItem at=center to=@store
  Box name=store size=control at=topRight)");
    stage.Skip(1);
}

WINDOW_SAMPLE(AchievementGuidanceItem, reward) {
    stage.LogIn([](Standin::Player& player) {
        FinishChapters(player);
        Standin::ReportDeed(player, Deed::BuildShips, 201, 60);
    });
    stage.OpenLines(R"(Screen
  AchievementGuidanceItem at=center to=@store
  Box name=store size=control at=topRight)");
    stage.Skip(1);
}
