/*
 * Checks, on a clock that the tests move, how OrvFatigueSystem warns of long play and in the end
 * closes the game. InitFatigueSystem takes the seconds played before, then the world runs minute
 * by minute while the minutes with a message are collected, until the time out event sets isOver.
 * A proof of age, a new day or Clear changes the course on the way.
 */
#include "account/playtime/OrvFatigueSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/TimeEvents.h"
#include "services/time/TimeManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::ElementsAre;
using testing::IsEmpty;

class OrvFatigueSystemTest : public testing::Test {
protected:
    OrvFatigueSystemTest() {
        EventSystem::Instance().RegisterListener<OnFatigueTimeOutEvent>([this] { isOver = true; });
        Utility::Time::TimeManager::Instance()->SetLoginTime();
    }
    /// Lets minutes pass and answers after how many of them there was a message, up to the end of the play time.
    std::vector<int> MinutesOfMessages(int minutes) {
        std::vector<int> found;
        for (int minute = 1; minute <= minutes && !isOver; ++minute) {
            world.Skip(60, 0.3);  // longer frames would slow down the time of the game
            if (TakeMessage()) found.push_back(minute);
        }
        return found;
    }
    bool TakeMessage() {
        auto& boxes = *Utility::MessageBoxManager::Instance();
        // Must be read before the cancel, which takes the message away so that the next minute
        // starts without one.
        const bool isShowing = boxes.IsShowing();
        boxes.CancelByName("OrvFatigueSystem");
        return isShowing;
    }
    void VerifyAdult() {
        sdk.Answer("OnRealNameVerificationLoaded", R"({"realNameVerificationState": 1, "isMinor": false})");
    }

    Utility::UI::WindowWorld world;
    OrvSdk::TestSdk sdk{world};
    OrvFatigueSystem system;
    bool isOver = false;
};

TEST_F(OrvFatigueSystemTest, WarnsEachHourAndEndsTheGameAfterThreeHoursAndThreeMinutes) {
    system.InitFatigueSystem(0);
    EXPECT_THAT(MinutesOfMessages(200), ElementsAre(60, 120, 180, 183));
    EXPECT_TRUE(isOver);
}

TEST_F(OrvFatigueSystemTest, CountsWhatTheServerKnows) {
    struct Case {
        int recorded;
        std::vector<int> messages;
    };
    // The marks lie at 3600, 7200, 10,800 and 10,980 seconds. With 7080 recorded, 120 seconds are
    // missing to the second, 3720 to the third and 3900 to the last, hence minutes 2, 62 and 65.
    // With 10,900 only the last is ahead, 80 seconds away, so it falls into minute 2; 11,000 is
    // past them all.
    for (const Case& c : {Case{3590, {1, 61, 121, 124}}, Case{7080, {2, 62, 65}}, Case{10900, {2}}, Case{11000, {1}}}) {
        // One system serves all cases, so the flag and the login time have to be set back before
        // each.
        isOver = false;
        Utility::Time::TimeManager::Instance()->SetLoginTime();
        system.InitFatigueSystem(c.recorded);
        EXPECT_EQ(MinutesOfMessages(200), c.messages) << c.recorded;
        EXPECT_TRUE(isOver) << c.recorded;
    }
}

TEST_F(OrvFatigueSystemTest, LeavesAdultsInPeace) {
    system.InitFatigueSystem(0);
    EXPECT_THAT(MinutesOfMessages(61), ElementsAre(60));
    VerifyAdult();
    EXPECT_THAT(MinutesOfMessages(200), IsEmpty());
    EXPECT_FALSE(isOver);
}

TEST_F(OrvFatigueSystemTest, BeginsAnewWithTheDayAndEndsWhenCleared) {
    system.InitFatigueSystem(0);
    EXPECT_THAT(MinutesOfMessages(50), IsEmpty());
    Utility::Time::TimeManager::Instance()->SetLoginTime();
    EventSystem::Instance().SendEvent(PassDayEvent::Allocate(), EventSystem::ForceNow);
    // Had the 50 minutes before the new day still counted, the warning would come in minute 10.
    EXPECT_THAT(MinutesOfMessages(61), ElementsAre(60));
    system.Clear();
    EXPECT_THAT(MinutesOfMessages(200), IsEmpty());
}

TEST_F(OrvFatigueSystemTest, TheGameEndsAlsoWhenTheBackKeyClosesTheMessage) {
    system.InitFatigueSystem(11000);
    // 11,000 seconds are past the limit, so the last message is open before a single frame has
    // run.
    EXPECT_TRUE(Utility::MessageBoxManager::Instance()->OnEscape());
    world.Step();
    EXPECT_TRUE(world.GetScenes().Find("InitialScene"));
}

}  // namespace
