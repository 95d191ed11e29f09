#include "events_and_quests/screens/quests/SevenDaysUI.h"

#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/quests/QuestScreen.h"
#include "events_and_quests/screens/quests/SevenDaysListItem.h"
#include "events_and_quests/screens/quests/SevenDaysToggle.h"

namespace {

class SevenDaysUITest : public QuestScreen {
protected:
    void LetDaysPass(int days) {
        world.Step(days * 24 * 3600.);
        PlayFor(1.5);
        PlayUntil([] { return Manager().IsGameConnected() && Get<ActivitySystem>().IsReady(); });
        PlayFor(1.5);
    }
    static int OpenDays() {
        int days = 0;
        for (const auto* const tab : Window(UIName::SevenDaysUI).GetAllInChildren<SevenDaysToggle>())
            days += tab->Get<Engine::Toggle>()->IsInteractable();
        return days;
    }
    static std::size_t Quests() { return Window(UIName::SevenDaysUI).GetAllInChildren<SevenDaysListItem>().size(); }
};

TEST_F(SevenDaysUITest, DaysOpenAndEndWhileTheWindowIsShown) {
    Open(UIName::SevenDaysUI);
    EXPECT_EQ(OpenDays(), 1);
    EXPECT_EQ(Quests(), 3);
    LetDaysPass(1);
    ASSERT_TRUE(IsShown(UIName::SevenDaysUI));
    EXPECT_EQ(OpenDays(), 2);
    LetDaysPass(8);
    EXPECT_EQ(Quests(), 0);
    EXPECT_TRUE(Named(UIName::SevenDaysUI, "FinishAlert").IsActive());
    EXPECT_EQ(TextOf(Named(UIName::SevenDaysUI, "CountdownTitleText")), "Open your boxes before");
    Command("pm resetsevendays");
    EXPECT_EQ(OpenDays(), 1);
    EXPECT_EQ(Quests(), 3);
}

}  // namespace
