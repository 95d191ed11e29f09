#include "events_and_quests/screens/quests/GovermentUI.h"

#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "events_and_quests/screens/quests/GoldenQuestController.h"
#include "events_and_quests/screens/quests/GovermentRewardPanel.h"
#include "events_and_quests/screens/quests/QuestScreen.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "tools/standin/rules/items/Stock.h"
#include "ui/effects/TraceObject.h"
#include "ui/lists/ListScrollRect.h"
#include "views/items/ItemInfoBindView.h"

namespace {

using enum EQuestState;
using Standin::Deed;
using testing::ElementsAre;

class GovermentUITest : public QuestScreen {
protected:
    using Quests = std::vector<std::pair<int, EQuestState>>;

    // Each call replaces the quests of the call before, and an empty list means that all are done.
    // The server does not learn of it, so rewards claimed at the server need Report instead.
    void Know(const Quests& quests) {
        Wire::MSG_GS2CL_QUEST_INFO_RESPONSE response;
        response.nResult = 1;
        for (const auto& [id, state] : quests) {
            const auto quest = std::make_shared<Wire::QuestState>();
            quest->questId = id;
            quest->state = int(state);
            response.questState.push_back(quest);
        }
        Hear(response);
    }
    /// From the top.
    static std::vector<std::string> Rows() {
        std::vector<Engine::SceneObject*> rows;
        for (Engine::Transform* const row :
             Window(UIName::GovermentUI).GetInChildren<ListScrollRect>()->content->Children())
            if (row->GetObject().IsActive()) rows.push_back(&row->GetObject());
        // Sorted by height on the screen, since the order of the children need not be the order
        // that is seen. The greatest y is the top row.
        std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->GetTransform().Position().y; });
        std::vector<std::string> texts;
        for (const auto* const row : rows) texts.push_back(TextOf(*row));
        return texts;
    }
    // The ids of the items in the reward panel, which belong to the selected quest. The window has
    // to be open, as the panel is used without a check.
    static std::vector<int> Rewards() {
        std::vector<int> ids;
        const auto* const panel = Window(UIName::GovermentUI).GetInChildren<GovermentRewardPanel>();
        for (const auto* const view : panel->GetObject().GetAllInChildren<ItemInfoBindView>()) ids.push_back(view->id);
        return ids;
    }

    void OpenGoldPage() { Open(UIName::GovermentUI, std::make_shared<QuestInitData>(QuestToggleType::GoldenQuest)); }
    // The client may lose its connection over such a leap. The first 1.5 seconds give it time to
    // notice, as otherwise the condition could still hold from before the leap. The last 1.5
    // seconds let the windows take up the new data.
    void PassHours(int hours) {
        world.Step(hours * 3600.);
        PlayFor(1.5);
        PlayUntil([] { return Manager().IsGameConnected() && Get<AchievementSystem>().IsReady(); });
        PlayFor(1.5);
    }
    // Takes the name of the button's object, such as "accept", whereas Tap with a single text
    // takes the label, such as "Accept".
    static bool IsOffered(std::string_view button) { return Named(UIName::GovermentUI, button).IsActive(); }
};

TEST_F(GovermentUITest, QuestsStandBelowTheTitleOfTheirState) {
    Open(UIName::GovermentUI);
    // Given in the reverse of the order expected, so the window has to sort by state. Three quests
    // make five rows: the one with eInside stands on top without a title, and the other two have a
    // title each.
    Know({{5001, eGrowth}, {3001, eFinished}, {1001, eInside}});
    EXPECT_THAT(Rows(), ElementsAre("Build the Headquarters up to level\u00A02", "FINISHED",
                                    "Research Crop rotation to level\u00A01", "GROWTH", testing::_));
    // The rows of the first list must be gone, titles included.
    Know({{2001, eArmy}});
    EXPECT_THAT(Rows(), ElementsAre("FLEET", "Build 50 ships of the Tern class"));
}

TEST_F(GovermentUITest, WhoHasDoneAllQuestsReadsItBesideNoRewards) {
    const auto texts = [] { return TextsOf(Window(UIName::GovermentUI)); };
    const auto isDone = testing::Contains("You have done them all.");
    Open(UIName::GovermentUI);
    EXPECT_THAT(texts(), testing::Not(isDone));
    EXPECT_THAT(Rewards(), testing::Not(testing::IsEmpty()));
    // The first pass empties the list under an open window, the second opens a new window when the
    // list is already empty. These are two ways to the same text, and both have to clear the
    // rewards.
    for (const bool isOpenedAnew : {false, true}) {
        if (isOpenedAnew) Windows().DestroyUI(UIName::GovermentUI);
        Know({});
        Open(UIName::GovermentUI);
        EXPECT_THAT(texts(), isDone) << isOpenedAnew;
        EXPECT_THAT(Rewards(), testing::IsEmpty()) << isOpenedAnew;
    }
}

TEST_F(GovermentUITest, OnlyUnfinishedGrowthIsCounted) {
    // Counts objects by name in the whole window, so a count of 1 for two quests shows that one
    // row has the part and the other has not.
    const auto shown = [](std::string_view name) {
        return std::ranges::count_if(Window(UIName::GovermentUI).GetAllInChildren<Engine::Transform>(),
                                     [&](const auto* place) { return place->GetObject().Name() == name; });
    };
    Open(UIName::GovermentUI);
    Know({{5001, eGrowth}, {1001, eCity}});
    EXPECT_EQ(shown("ProgressText"), 1);
    EXPECT_EQ(shown("ReceiveButton"), 0);
    // Once finished, the growth quest gives up its counter for the button, while the city quest
    // still has neither.
    Know({{5001, eFinished}, {1001, eCity}});
    EXPECT_EQ(shown("ProgressText"), 0);
    EXPECT_EQ(shown("ReceiveButton"), 1);
}

TEST_F(GovermentUITest, AFinishedQuestIsRewardedInItsRow) {
    FinishChapters();
    // Done at the server and not through Know, because the server has to agree that the quest is
    // finished before it pays.
    Report(Deed::BuildShips, 201, 50);
    Open(UIName::GovermentUI);
    const auto food = Standin::StockOf(OnServer(), 21);
    Tap(UIName::GovermentUI, "ReceiveButton");
    EXPECT_GE(Standin::StockOf(OnServer(), 21), food + 500);
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::PiggyPopUI); })) << "the piggy bank grows with it";
}

TEST_F(GovermentUITest, TheRewardOfTheVeryLastQuestFliesToo) {
    Open(UIName::GovermentUI);
    Know({{3001, eFinished}});
    Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE response;
    response.nResult = 1;
    // The answer lists the only known quest with state 0, after which no quest is left to select
    // and the panel is empty.
    response.questState = {std::make_shared<Wire::QuestState>()};
    response.questState.front()->questId = 3001;
    response.questState.front()->state = 0;
    // A tenth of a second instead of the usual half, so that the flying items are looked for while
    // they may still be on their way.
    Hear(response, 0.1);
    EXPECT_THAT(Window(UIName::GovermentUI).GetAllInChildren<TraceObject>(), testing::Not(testing::IsEmpty()));
    EXPECT_THAT(Rewards(), testing::IsEmpty());
}

TEST_F(GovermentUITest, TheLastQuestIsSelectedWhenTheSelectedRowIsGone) {
    Open(UIName::GovermentUI);
    // The two quests differ in their number of rewards, three and four, so the size tells which of
    // them is selected.
    Know({{1001, eCity}, {2003, eArmy}});
    EXPECT_THAT(Rewards(), testing::SizeIs(3));
    // The bottom row is the army quest, which the next list no longer contains.
    Tap(Rows().back());
    EXPECT_THAT(Rewards(), testing::SizeIs(4));
    Know({{9001, eFinished}});
    // A title and the one quest that is left.
    EXPECT_EQ(Rows().size(), 2);
    std::vector<int> expected;
    // The expected ids come from the tables by way of the quest's RewardIndex, so a change of the
    // rewards there does not break the test. Their order is compared too.
    for (const auto& item : TableManager::RewardSettings::GetItems(TableManager::QuestSettings::Get(9001)->RewardIndex))
        expected.push_back(item->Id);
    EXPECT_EQ(Rewards(), expected);
}

TEST_F(GovermentUITest, UnknownQuestsCloseTheWindowOnce) {
    Open(UIName::GovermentUI);
    // Two unknown quests in one message, yet a single hint is expected. The known third one does
    // not keep the window open.
    Know({{777001, eCity}, {777002, eArmy}, {1001, eFinished}});
    EXPECT_FALSE(IsShown(UIName::GovermentUI));
    const auto hints = [] {
        return std::ranges::count(TextsOf(Window(UIName::HintUI)),
                                  "The game's data were out of date. Please try again.");
    };
    EXPECT_EQ(hints(), 1);
    Know({{777001, eArmy}});
    EXPECT_EQ(hints(), 1) << "nobody has opened the window again";
    // The client still holds the unknown quest, so the window closes again as soon as it is
    // opened.
    Open(UIName::GovermentUI);
    EXPECT_FALSE(IsShown(UIName::GovermentUI));
}

TEST_F(GovermentUITest, AQuestForGoldFromItsOfferToItsReward) {
    OpenGoldPage();
    EXPECT_TRUE(Named(UIName::GovermentUI, "NotOpenDesc").IsActive());
    // The page has shown that it is locked, so the window is opened anew after the chapters are
    // finished.
    Windows().DestroyUI(UIName::GovermentUI);
    FinishChapters();
    OpenGoldPage();
    EXPECT_FALSE(IsOffered("accept"));

    std::vector<GoldenQuestInfo> quests;
    // Place 1 holds an offer in these tests, whether or not a quest has been accepted, and place 0
    // holds the accepted one. With fewer than two quests, at() throws and the test fails.
    Get<AchievementSystem>().GoldQuestGroup().GetSortedQuest(quests);
    Tap(quests.at(1).TitleText());
    Tap("Accept");
    EXPECT_TRUE(IsOffered("giveUp"));
    EXPECT_NE(TextOf(Named(UIName::GovermentUI, "progress")), "");
    EXPECT_THAT(TextsOf(Window(UIName::GovermentUI)), testing::Contains(testing::MatchesRegex("..:..:..")).Times(2))
        << "the time that is left, and that until the next offer";
    EXPECT_FALSE(IsOffered("claim"));
    // The test does not look at what the accepted quest asks for, but reports four kinds of deed
    // twenty times each.
    for (const Deed deed : {Deed::DefeatAlien, Deed::ClearStage, Deed::TradeAtPort, Deed::HelpMember})
        Report(deed, 0, 20);
    EXPECT_TRUE(IsOffered("claim")) << "the news come to the selected quest";
    const int gold = Gold();
    Tap(UIName::GovermentUI, "claim");
    EXPECT_GT(Gold(), gold);
    EXPECT_FALSE(IsOffered("claim"));
}

TEST_F(GovermentUITest, OneQuestForGoldAtATimeUntilItIsGivenUpOrTooLate) {
    FinishChapters();
    OpenGoldPage();
    auto& board = *Window(UIName::GovermentUI).GetInChildren<GoldenQuestController>();
    std::vector<GoldenQuestInfo> quests;
    // Sorts afresh at each call, because offers and states change between the calls. The list
    // stays in quests, where the test reads the state of the offer afterwards.
    const auto choose = [&](std::size_t place) {
        Get<AchievementSystem>().GoldQuestGroup().GetSortedQuest(quests);
        board.SelectQuest(quests.at(place));
        PlayFor(0.2);
    };
    // A failed ASSERT_TRUE leaves this lambda and not the test, which goes on with the next line.
    const auto acceptTheOffer = [&] {
        choose(1);
        Tap("Accept");
        ASSERT_TRUE(IsOffered("giveUp"));
    };
    acceptTheOffer();
    // The next offer comes after a while.
    PassHours(2);
    choose(1);
    ASSERT_EQ(quests.at(1).state, EGoldQuestState::eIdle);
    EXPECT_FALSE(IsOffered("accept"));
    EXPECT_TRUE(IsOffered("reject"));
    // Back to the accepted quest, since the buttons belong to the selected one. Giving up asks
    // first, hence Agree.
    choose(0);
    Tap(UIName::GovermentUI, "giveUp");
    Agree();
    EXPECT_EQ(Get<AchievementSystem>().GoldQuestGroup().CurrentQuest().state, EGoldQuestState::eNONE);

    acceptTheOffer();
    // Nine hours are more than the quest allows. It then stays as the current one with eTimeOut
    // until "fail" is tapped.
    PassHours(9);
    ASSERT_EQ(Get<AchievementSystem>().GoldQuestGroup().CurrentQuest().state, EGoldQuestState::eTimeOut);
    Tap(UIName::GovermentUI, "fail");
    EXPECT_EQ(Get<AchievementSystem>().GoldQuestGroup().CurrentQuest().state, EGoldQuestState::eNONE);
}

TEST_F(GovermentUITest, ButtonsAreAboutTheQuestThatIsSeen) {
    FinishChapters();
    OpenGoldPage();
    // Taken once and read again after the window has been destroyed and reopened, so the test
    // relies on the controller living on. Inactive objects are searched as well.
    auto& board = *Window(UIName::GovermentUI).GetInChildren<GoldenQuestController>(Engine::Inactive::Include);
    std::vector<GoldenQuestInfo> quests;
    Get<AchievementSystem>().GoldQuestGroup().GetSortedQuest(quests);
    Tap(quests.at(1).TitleText());
    Windows().DestroyUI(UIName::GovermentUI);
    PlayFor(0.5);
    // Opened without QuestInitData this time, and still the offer selected before has to come back
    // together with its buttons.
    Open(UIName::GovermentUI);
    EXPECT_EQ(board.SelectedQuest().questId, quests.at(1).questId);
    EXPECT_TRUE(IsOffered("accept"));

    Tap("Decline");
    // An id of 0 stands for no selection, and without one there is nothing to accept.
    EXPECT_EQ(board.SelectedQuest().questId, 0);
    EXPECT_FALSE(IsOffered("accept"));
}

}  // namespace
