/*
 * Checks which milestones are reported to the attribution service and to Facebook, and that each
 * is told once. The tests feed the player's progress through callbacks, properties and statistics,
 * call a check and compare what Sent() finds in the SDK's call log. Sent() empties that log, so
 * each comparison covers only the calls since the previous one. The last test lets the simulated
 * clock run over midnight instead of calling the check again.
 */
#include "account/sdk/AppsFlyerEvent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/AppEvent.h"
#include "account/sdk/PlayerProgress.h"
#include "account/sdk/TestSdk.h"
#include "core/types/TimeZone.h"
#include "events/properties/PropertyManager.h"
#include "protocol/messages/Session.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

namespace OrvSdk {
namespace {

using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace std::chrono_literals;

class AppsFlyerEventTest : public testing::Test {
protected:
    static constexpr auto Created = std::chrono::sys_days(std::chrono::year(2026) / 10 / 23) + 20h;

    AppsFlyerEventTest() {
        world.GetClock().SetToday(Created);
        Facebook::AppEvent::InitializeAppEvent();
        device.SignIn("42");
        // Signing in reports events of its own, which are dropped here so that a test starts with
        // an empty log.
        Sent();
    }
    /// What went to the attribution service, with what Facebook heard of it.
    std::vector<std::string> Sent() {
        // Keeps the order of the calls, so a milestone shows up as its name followed by the
        // Facebook details.
        std::vector<std::string> events;
        for (const std::string& text : device.Calls()) {
            const auto call = nlohmann::json::parse(text);
            if (call[0] == "sendAppsflyerTrack") events.push_back(call[1]);
            if (call[0] != "sendFacebookEvent") continue;
            // The details are JSON text inside the call, hence the second parse. This fits only
            // events without an amount, since an amount would take this place in the call. The
            // account is removed because it is the same everywhere.
            auto details = nlohmann::json::parse(call[2].get<std::string>());
            details.erase("ORVID");
            events.push_back(details.dump());
        }
        return events;
    }

    Engine::TestWorld world;
    TestSdk device{world};
    PlayerProgress& progress = world.Service<PlayerProgress>();
};

TEST_F(AppsFlyerEventTest, EveryLevelThatWasPassedIsToldOnce) {
    AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
    EXPECT_THAT(Sent(), IsEmpty()) << "the buildings are not there yet";
    int level = 2;
    // The callback reads the local variable by reference, so raising the level later is all it
    // takes to make progress.
    progress.headquartersLevel = [&] { return level; };
    AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
    EXPECT_THAT(Sent(), IsEmpty());

    // The level jumps from 2 to 4, and both 3 and 4 must be told, not just the level reached.
    level = 4;
    AppsFlyerEvent::s_lock_appsFlyer() = true;
    AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
    EXPECT_THAT(Sent(), IsEmpty()) << "a robot plays";
    // The levels reached under the lock are told now, so a locked check must not mark them as
    // done. The lock is shared by the whole process and has to be released for later tests.
    AppsFlyerEvent::s_lock_appsFlyer() = false;
    AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
    EXPECT_THAT(Sent(), ElementsAre("upgrade_headquarter_lv3", R"({"fb_description":"upgrade_headquarter_lv3"})",
                                    "upgrade_headquarter_lv4", R"({"fb_description":"upgrade_headquarter_lv4"})"));
    AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
    EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(AppsFlyerEventTest, MilestonesBeginAtTheirAmount) {
    // The amounts lie at or near a limit: 50000 is exactly the 50k milestone, while level 9 has
    // passed 5 and 8 and is itself what Facebook hears.
    const CommonUtility::EventSystem::SubscribableField<std::int64_t> power{50000};
    const CommonUtility::EventSystem::SubscribableField<std::int32_t> level{9};
    PropertyManager::Instance().AddProperty(PropertyKey::PlayerTotalPower, power);
    PropertyManager::Instance().AddProperty(PropertyKey::PlayerLevel, level);
    progress.captainCount = [] { return 2; };
    progress.partCount = [] { return 1; };
    progress.chapterState = [](int chapter) { return chapter == 1 ? 2 : 0; };
    progress.stageStars = [](int stage) { return stage == 13 ? 1 : 0; };
    const auto statistics = std::make_shared<Wire::StatisticsData>();
    progress.statistics = [&] { return statistics; };
    // Just short of 300, this must add no event to those of the statistics check below.
    statistics->produceShip = 299;
    statistics->questTotalFinish = 30;
    statistics->attackL2Alien = 1;

    struct Case {
        void (*check)();
        std::vector<std::string> events;
    };
    // The lists are compared whole, so an extra event fails a case as much as a missing one.
    for (const Case& c :
         {Case{&AppsFlyerEvent::CheckPowerAppsFlyerEvent,
               {"reach_power_50k", R"({"fb_description":"reach_power_50k"})"}},
          Case{&AppsFlyerEvent::CheckPlayerLevelAppsFlyerEvent,
               {"reach_commander_lv5", R"({"fb_level":"9"})", "reach_commander_lv8", R"({"fb_level":"9"})"}},
          Case{&AppsFlyerEvent::CheckCaptainNumAppsFlyerEvent,
               {"own_commanders_2", R"({"fb_description":"own_commanders_2"})"}},
          Case{&AppsFlyerEvent::CheckBuildEquipmentAppsFlyerEvent,
               {"first_build_equipment", R"({"fb_description":"first_build_equipment"})"}},
          Case{&AppsFlyerEvent::CheckChapterAppsFlyerEvent,
               {"complete_tutorial_chapter1",
                R"({"fb_content":"complete_tutorial_chapter1","fb_content_id":"1","fb_success":1})"}},
          Case{&AppsFlyerEvent::CheckStageAppsFlyerEvent,
               {"complete_pve_1_3", R"({"fb_content":"complete_pve_1_3","fb_content_id":"13","fb_success":1})"}},
          Case{&AppsFlyerEvent::CheckStatisticsInfoAppsFlyerEvent,
               {"complete_quests_30", R"({"fb_level":"complete_quests_30"})", "first_attack_monster_lv2",
                R"({"fb_level":"first_attack_monster_lv2"})"}}}) {
        c.check();
        EXPECT_EQ(Sent(), c.events);
    }
}

TEST_F(AppsFlyerEventTest, APlayerWhoStaysOnlineIsRetainedAtMidnight) {
    const TimeZone zone("AAA0BBB-0:02,M3.5.0,M10.5.0/23:59");  // at 23:59 its clocks go back by two minutes
    Utility::Time::TimeManager::Instance()->SetServerTime(
        std::chrono::duration_cast<std::chrono::seconds>(Created.time_since_epoch()).count(), 0, false);
    const auto statistics = std::make_shared<Wire::StatisticsData>();
    progress.statistics = [&] { return statistics; };
    AppsFlyerEvent::CheckContinuousLogin();  // knows neither day yet
    // The creation time is counted in seconds from WireTimeStart, not from the Unix epoch.
    statistics->playerCreateTime =
        int(std::chrono::duration_cast<std::chrono::seconds>(Created.time_since_epoch()).count() -
            Utility::Time::WireTimeStart);
    statistics->continuousLoginDays = 2;

    // Two days later at 23:58.
    world.GetClock().SetToday(Created + 48h + 236min);
    // The second call must neither count the day again nor cause a second count at midnight, which
    // would give 4 instead of 3.
    AppsFlyerEvent::CheckContinuousLogin();
    AppsFlyerEvent::CheckContinuousLogin();
    EXPECT_THAT(Sent(), IsEmpty());
    // It was 23:58 summer time, or 23:56 UTC. One minute later the clocks fall back from 23:59 to
    // 23:57, so midnight is 240 seconds away instead of 120. After 182 seconds the day must still
    // be the second; 62 more make 244, just past midnight.
    world.Skip(182, 0.25);
    EXPECT_EQ(statistics->continuousLoginDays, 2);
    world.Skip(62, 0.25);
    EXPECT_EQ(statistics->continuousLoginDays, 3);
    EXPECT_THAT(Sent(), ElementsAre("day3_retention", R"({"fb_level":"day3_retention"})"));
}

}  // namespace
}  // namespace OrvSdk
