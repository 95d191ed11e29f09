#include "account/notifications/NotificationSystem.h"

#include "base/model/PortClient.h"
#include "core/types/TimeZone.h"
#include "protocol/messages/Store.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/player/ActivitySettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::Key;
using testing::Not;

class NotificationSystemTest : public PortClient {
protected:
    static NotificationSystem& Notifications() { return Get<NotificationSystem>(); }
    const auto& Pending() { return world.Service<DeviceStandIn>().Records().notifications; }
    /// -1 unless it is pending.
    double SecondsUntil(int id) {
        // The reminder's time is in seconds and the server's clock in milliseconds: a time of 1000
        // seen at 400,000 gives 600. As a missing reminder gives -1, a check for more than 0 also
        // proves that it is pending.
        return Pending().contains(id) ? double(Pending().at(id).time - server.Now() / 1000) : -1;
    }
    std::uint64_t MaskOnServer() {
        return OnServer().Kept<Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE>().setting;
    }
};

// 1016 and 1018 are counted in local calendar days. The coming night loses an hour, so one day
// ahead is 23 hours or 82,800 seconds, and three days are 71 hours or 255,600 seconds.
TEST_F(NotificationSystemTest, TheDeviceHoldsThemOnlyWhileTheGameIsInTheBackground) {
    const TimeZone zone("AAA0BBB,J362/1,J60");  // whose clocks are put forward in the coming night
    StartJob(OnServer(), EScheduleType::eFix_Ship, 100);
    // Of the two ships the later one sets the reminder: 1003 is expected after 900 seconds, not
    // after 100.
    StartJob(OnServer(), EScheduleType::eFix_Ship, 900);
    StartJob(OnServer(), EScheduleType::eHide_Army, 1000);
    for (const auto& buff : TableManager::CapitalBuffSettings::GetAll())
        StartJob(OnServer(), EScheduleType::eCapitalBuff, buff.BuffTypeIndex == 5 ? 500 : 5000, {buff.CapitalBuffID});
    LogIn();
    // Energy is lowered while stamina stays full, so 1011 is expected below and 1012 is not.
    Command("pm addattr energy -10");
    EXPECT_TRUE(Pending().empty());

    world.SetPaused(true);
    for (const auto& [id, seconds] : {std::pair{1003, 900}, {1010, 400}, {1002, 500}, {1016, 82'800}, {1018, 255'600}})
        EXPECT_NEAR(SecondsUntil(id), seconds, 3) << id;
    EXPECT_GT(SecondsUntil(1011), 0);
    EXPECT_THAT(Pending(), Not(Contains(Key(1001)))) << "too late to remind of the shield";
    EXPECT_THAT(Pending(), Not(Contains(Key(1012)))) << "the stamina is full";

    world.SetPaused(false);
    EXPECT_TRUE(Pending().empty());
}

// No pause comes before the quit, so ApplicationPrepareQuit itself has to hand over the reminders.
// Stamina is lowered this time, which is why 1012 is among them.
TEST_F(NotificationSystemTest, QuittingLeavesThemOnTheDevice) {
    constexpr int Market = 10011, MarketSpace = 5;
    BuildingOn(OnServer(), MarketSpace)->id = Market;
    BuildingOn(OnServer(), MarketSpace)->level = 1;
    LogIn();
    Command("pm addattr stamina -10");
    Notifications().ApplicationPrepareQuit();
    for (const int id : {1009, 1012, 1016}) EXPECT_GT(SecondsUntil(id), 0) << id;
}

TEST_F(NotificationSystemTest, TheServerHearsOfEachChangeAndOfAReturnThatItMissed) {
    using Status = Wire::MSG_CL2GS_UTILITY_STATUS_NOTIFY;
    // In this message 1 reports that the game went to the background and 0 that it came back; -1
    // is the test's own mark for nothing heard.
    int status = -1;
    // The rules are shared by all tests, so the usual handler is put back at the end. Otherwise
    // later ones would call a lambda that refers to variables of this test.
    auto& rule = const_cast<Rules&>(Rules::All()).requests.at(&Status::Schema).apply;
    const auto usualRule = std::exchange(rule, [&](Player&, const Protocol::Object& notify, Protocol::Object*) {
        status = static_cast<const Status&>(notify).status;
        return EErrorCode::eEC_Success;
    });
    // Waits until the client has noticed the cut before it changes the pause state, since an
    // earlier change could still go out over the old connection. Answers the last status that
    // arrived, or -1.
    const auto reportWithoutConnection = [&](std::initializer_list<bool> pauses) {
        server.Cut(OnServer());
        EXPECT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        for (const bool pause : pauses) Notifications().ApplicationPauseStateChanged(pause);
        Settle();
        return std::exchange(status, -1);
    };
    LogIn();
    for (const bool pause : {true, false}) {
        Notifications().ApplicationPauseStateChanged(pause);
        Settle();
        EXPECT_EQ(std::exchange(status, -1), int(pause));
    }
    EXPECT_EQ(reportWithoutConnection({true}), -1);
    EXPECT_EQ(reportWithoutConnection({false}), 0);
    EXPECT_EQ(reportWithoutConnection({}), -1) << "it went out already";
    // Just the last status is kept, so this proves that 1 came last, not whether a 0 came before
    // it.
    EXPECT_EQ(reportWithoutConnection({false, true}), 1);
    rule = usualRule;
}

TEST_F(NotificationSystemTest, SwitchesAreKeptByTheDeviceOrByTheServer) {
    LogIn();
    for (const int id : {1016, 2001, 2003, 2005}) Notifications().SetNotifyEnable(id, false);
    Command("refreshnotification");
    EXPECT_THAT(Pending(), testing::AllOf(Contains(Key(1017)), Not(Contains(Key(1016)))));
    // Bit 0 belongs to 2001, bit 1 to 2002 and so on, and a set bit means on. With 2001 and 2003
    // off, bits 1 and 3 remain.
    EXPECT_EQ(MaskOnServer(), 0b1010u);
    EXPECT_TRUE(Notifications().IsNotifyEnable(2005)) << "the table lacks it";

    // Changed on the server alone, so the client learns of it through Reconnect: bit 0 is set and
    // bit 1 is not.
    OnServer().Kept<Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE>().setting = 0b101;
    Reconnect();
    EXPECT_TRUE(Notifications().IsNotifyEnable(2001));
    EXPECT_FALSE(Notifications().IsNotifyEnable(2002));
    Command("refreshnotification");
    EXPECT_TRUE(Pending().empty()) << "all are switched off";
}

TEST_F(NotificationSystemTest, AWonderIsAnnouncedAndItsEndTwiceTheLeadAhead) {
    LogIn();
    Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE list;
    list.nResult = EErrorCode::eEC_Success;
    Wire::ClientActivityInfo& wonder = AddTo(list.infos);
    wonder.type = EActivityType::eWONDER;
    wonder.id = TableManager::ActivitySettings::GetAll().begin()->ActivityID;
    // This clock counts in seconds, unlike server.Now(), which SecondsUntil divides by 1000.
    wonder.joinPeriodStartTime = OnServer().Now() + 10'000;
    wonder.joinPeriodEndTime = OnServer().Now() + 20'000;
    Hear(list);
    Notifications().RefreshPushNotifications();
    // The lead comes to 3600 seconds: 10,000 - 3600 = 6400 for 1013 and 20,000 - 3600 = 16,400 for
    // 1015. 1014 falls on the start itself.
    for (const auto& [id, seconds] : {std::pair{1013, 6400}, {1014, 10'000}, {1015, 16'400}})
        EXPECT_NEAR(SecondsUntil(id), seconds, 3) << id;

    // The reference points into list, so the same message goes out with a new status. The periods
    // are unchanged, and the status alone removes 1015.
    wonder.status = Wire::EClientActivityStatus::eFINALIZATION;
    Hear(list);
    Notifications().RefreshPushNotifications();
    EXPECT_THAT(Pending(), Not(Contains(Key(1015))));
}

}  // namespace
}  // namespace Standin
