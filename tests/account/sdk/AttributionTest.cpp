/*
 * Checks the events that go to the attribution service and to Facebook around signing in. The
 * tests sign accounts in through the scripted SDK, move the clock and read the resulting calls,
 * which are forgotten once read. What was already sent is remembered in the stored settings, by
 * account or for the whole device, and the tests look at those entries or spoil them on purpose.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/AppEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/TestSdk.h"
#include "core/types/TimeZone.h"
#include "engine/device/StoredSettings.h"

namespace OrvSdk {
namespace {

using Facebook::AppEvent;
using testing::ElementsAre;
using testing::IsEmpty;

class AttributionTest : public testing::Test {
protected:
    AttributionTest() {
        // Starts one hour before midnight. With the zone fixed to UTC, the local day changes at
        // the same moment on every machine.
        world.GetClock().SetToday(std::chrono::sys_days(std::chrono::year(2026) / 5 / 4) + std::chrono::hours(23));
        AppEvent::InitializeAppEvent();
    }
    /// The names of the events that went to the attribution service.
    std::vector<std::string> Sent() {
        std::vector<std::string> names;
        for (const std::string& text : device.Calls())
            if (const auto call = nlohmann::json::parse(text); call[0] == "sendAppsflyerTrack")
                names.push_back(call[1]);
        return names;
    }

    const TimeZone zone{"UTC0"};
    Engine::TestWorld world;
    TestSdk device{world};
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
};

TEST_F(AttributionTest, AnEventIsSentOnceForEachAccountOrDevice) {
    EXPECT_FALSE(sdk.SendAppsFlyerEventWhenNeverSent("first_joinguild", true)) << "nobody has signed in";
    device.SignIn("42");
    Sent();
    // The flag ties the event to the account: 43 may send it again after 42 did. Without the flag
    // it is sent once for the device, whoever signs in.
    EXPECT_TRUE(sdk.SendAppsFlyerEventWhenNeverSent("first_joinguild", true));
    EXPECT_FALSE(sdk.SendAppsFlyerEventWhenNeverSent("first_joinguild", true));
    EXPECT_TRUE(sdk.SendAppsFlyerEventWhenNeverSent("installed", false));
    device.SignIn("43");
    Sent();
    EXPECT_TRUE(sdk.SendAppsFlyerEventWhenNeverSent("first_joinguild", true));
    EXPECT_FALSE(sdk.SendAppsFlyerEventWhenNeverSent("installed", false));
    // The account is part of the stored name only for an event that is tied to it.
    EXPECT_EQ(world.Service<Engine::StoredSettings>().Integer("afb@first_joinguild_43"), 1);
    EXPECT_EQ(world.Service<Engine::StoredSettings>().Integer("afb@installed"), 1);
}

TEST_F(AttributionTest, SignInsTellOfTheFirstDays) {
    // Waits add up from one call to the next, since each moves on from the current time of the
    // clock.
    const auto signInAfter = [&](std::chrono::minutes wait) {
        world.GetClock().SetToday(world.GetClock().Today() + wait);
        device.SignIn("42");
        return Sent();
    };
    using namespace std::chrono_literals;
    EXPECT_THAT(signInAfter(0min), ElementsAre("SIGN_UP", "ORV_LAUNCH"));
    EXPECT_THAT(signInAfter(59min), IsEmpty()) << "the same day";
    // 23:59 plus two minutes is 00:01 on 5 May. Little more than an hour has passed since the
    // first sign-in, so the calendar day decides, not a span of 24 hours.
    EXPECT_THAT(signInAfter(2min), ElementsAre("DAY2_RETENTION", "ORV_LAUNCH")) << "two hours later, the next day";
    EXPECT_THAT(signInAfter(24h), ElementsAre("ORV_LAUNCH"));

    // An unreadable date must not silence the account for ever.
    world.Service<Engine::StoredSettings>().Set("DailyLaunch42", "soon");
    EXPECT_THAT(signInAfter(0min), ElementsAre("ORV_LAUNCH"));
    // The sign-in before this one replaced the unreadable date with a good one, so the same day is
    // silent again.
    EXPECT_THAT(signInAfter(0min), IsEmpty());
}

TEST_F(AttributionTest, FacebookHearsTheDetails) {
    device.SignIn("42", "2");
    EXPECT_THAT(device.Calls(),
                testing::Contains(nlohmann::json{"sendFacebookEvent", "fb_mobile_complete_registration",
                                                 R"({"ORVID":"42","fb_registration_method":"GOOGLE_PLAY"})"}
                                      .dump()));
    AppEvent::LogCompleteTutorialEvent("complete_pve_1_3", "13", true);
    // The amount passes through a float: 16777217 is one more than 2 to the 24th, which a float
    // cannot hold, and arrives as 16777216.
    AppEvent::LogSpendCreditsEvent("Flag", "7", Facebook::SpendingCreditType::Product, 16777217);
    // An empty name keeps the one from the previous call, so Facebook hears "Flag" once more.
    AppEvent::LogSpendCreditsEvent("", "RepairShip", Facebook::SpendingCreditType::Time, 5);
    // Calls are compared as text, so an amount must be given as a floating-point number to be
    // written as 5.0.
    const auto call = [](auto... parts) { return nlohmann::json{"sendFacebookEvent", parts...}.dump(); };
    EXPECT_THAT(
        device.Calls(),
        ElementsAre(
            call("fb_mobile_tutorial_completion",
                 R"({"ORVID":"42","fb_content":"complete_pve_1_3","fb_content_id":"13","fb_success":1})"),
            call("fb_mobile_spent_credits", 16777216.0,
                 R"({"ORVID":"42","fb_content":"Flag","fb_content_id":"7","fb_content_type":"product"})"),
            call("fb_mobile_spent_credits", 5.0,
                 R"({"ORVID":"42","fb_content":"Flag","fb_content_id":"RepairShip","fb_content_type":"time"})")));
}

}  // namespace
}  // namespace OrvSdk
