/*
 * Plays the window of the first days: its quests, the points they give, the boxes opened with
 * points, and the days that open and end. Quests are finished by a console command or for gold,
 * and days go by through the world's clock. The window stays open during most of this, so the
 * tests also show that it follows the news.
 */
#include "events_and_quests/screens/quests/SevenDaysUI.h"

#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/quests/QuestScreen.h"
#include "events_and_quests/screens/quests/SevenDaysListItem.h"
#include "events_and_quests/screens/quests/SevenDaysToggle.h"
#include "events_and_quests/screens/quests/TreasureBoxItem.h"
#include "protocol/messages/ErrorCodes.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

class SevenDaysUITest : public QuestScreen {
protected:
    // One day is 86,400 seconds in a single step. The client may lose its connection over it, so
    // play goes on until it is back and the activities are ready, and a little longer for the
    // window.
    void LetDaysPass(int days) {
        world.Step(days * 24 * 3600.);
        PlayFor(1.5);
        PlayUntil([] { return Manager().IsGameConnected() && Get<ActivitySystem>().IsReady(); });
        PlayFor(1.5);
    }
    static constexpr int Food = 21;

    // Each toggle that can be used adds 1, as a bool counts as a number here.
    static int OpenDays() {
        int days = 0;
        for (const auto* const tab : Window(UIName::SevenDaysUI).GetAllInChildren<SevenDaysToggle>())
            days += tab->Get<Engine::Toggle>()->IsInteractable();
        return days;
    }
    static std::size_t Quests() { return Window(UIName::SevenDaysUI).GetAllInChildren<SevenDaysListItem>().size(); }
};

TEST_F(SevenDaysUITest, RewardsGivePointsAndPointsOpenABox) {
    using Event = Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE;
    // Changed in the server's own record, while Hear below tells the client. Both need the same
    // points for the sums to agree.
    OnServer().Kept<Event>().rewardEventId = {201, 202};  // 24 points
    // A copy, so that the result code does not get into the server's record.
    Event known = OnServer().Kept<Event>();
    known.nResult = 1;
    Hear(known);
    Command("pm passpvestage 5");
    Open(UIName::SevenDaysUI);
    const auto texts = [](std::string_view name) {
        std::vector<std::string> shown;
        for (const auto* const text : Window(UIName::SevenDaysUI).GetAllInChildren<Engine::TextGraphic>())
            if (text->GetObject().Name() == name) shown.push_back(text->GetText());
        return shown;
    };
    EXPECT_EQ(texts("QuestName").at(0).substr(0, 11), "Clear stage") << "what can be claimed comes first";
    EXPECT_EQ(texts("AlertText"), std::vector<std::string>{"1"});
    const auto food = Standin::StockOf(OnServer(), Food);
    Tap(UIName::SevenDaysUI, "ReceiveButton");
    EXPECT_GE(Standin::StockOf(OnServer(), Food), food + 500);
    // The 24 points from before and 11 for this quest.
    EXPECT_EQ(texts("AccumulatePoint"), std::vector<std::string>{"35"});
    // Tap throws when it finds nothing to tap, which serves here as proof that no second reward is
    // waiting.
    EXPECT_THROW(Tap(UIName::SevenDaysUI, "ReceiveButton"), std::runtime_error) << "there is no other";

    const auto& box = Window(UIName::SevenDaysUI).GetInChildren<TreasureBoxItem>()->GetObject();
    // With too few points the box shows its contents. The same tap opens it at the end of the
    // test.
    Tap(box);
    EXPECT_TRUE(IsShown(UIName::ItemHintUI)) << "it tells what is inside";
    Windows().DestroyUI(UIName::ItemHintUI);
    PlayFor(0.5);

    constexpr int Price = 50;
    // Pays away all gold but the price of the finishes left: 100 remain and one finish makes it
    // 50, then 50 remain and the last makes it 0. The second finish is thus paid with the very
    // last gold.
    for (int left = 2; left > 0; --left) {
        EXPECT_EQ(Standin::Pay(OnServer(), {{Standin::GoldItem, Gold() - left * Price}}), EErrorCode::eEC_Success);
        PlayFor(0.5);
        Tap(UIName::SevenDaysUI, "InstantFinishButton");
        Agree();
        PlayFor(0.5);
        EXPECT_EQ(Gold(), (left - 1) * Price);
    }
    const auto isOpen = [] { return Named(UIName::SevenDaysUI, "opened").IsActive(); };
    // Enough points alone do not open the box, it still waits for the tap.
    EXPECT_FALSE(isOpen());
    Tap(box);
    EXPECT_TRUE(isOpen());
}

TEST_F(SevenDaysUITest, AQuestThatIsDoneWhileHeIsAskedCostsNothing) {
    Open(UIName::SevenDaysUI);
    for (const auto* const row : Window(UIName::SevenDaysUI).GetAllInChildren<SevenDaysListItem>())
        if (TextOf(row->GetObject()).starts_with("Clear stage"))
            Tap(Engine::ObjectNamed(row->GetObject(), "InstantFinishButton"));
    // The question has to be open before the command finishes the quest, or the case would not
    // arise.
    ASSERT_TRUE(Utility::MessageBoxManager::Instance()->IsShowing());
    Command("pm passpvestage 5");
    // Read after the command, so that gold from the stage itself is not counted.
    const int gold = Gold();
    Agree();
    PlayFor(0.5);
    EXPECT_EQ(Gold(), gold);
    // This is a check as well, since the tap throws if the quest has no reward to give.
    Tap(UIName::SevenDaysUI, "ReceiveButton");
}

TEST_F(SevenDaysUITest, DaysOpenAndEndWhileTheWindowIsShown) {
    Open(UIName::SevenDaysUI);
    EXPECT_EQ(OpenDays(), 1);
    EXPECT_EQ(Quests(), 3);
    LetDaysPass(1);
    ASSERT_TRUE(IsShown(UIName::SevenDaysUI));
    EXPECT_EQ(OpenDays(), 2);
    // Nine days in all. The quests are gone by then, but the window stays for the chests.
    LetDaysPass(8);
    EXPECT_EQ(Quests(), 0);
    EXPECT_TRUE(Named(UIName::SevenDaysUI, "FinishAlert").IsActive());
    EXPECT_EQ(TextOf(Named(UIName::SevenDaysUI, "CountdownTitleText")), "Time left for your chests");
    Command("pm resetsevendays");
    EXPECT_EQ(OpenDays(), 1);
    EXPECT_EQ(Quests(), 3);
}

}  // namespace
