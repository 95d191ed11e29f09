/*
 * Opens the maintenance window on a fixed day in 2030 and checks its texts, its requests for a new
 * configuration and where it leads. Open fills in the configuration, sets the clock and shows the
 * window, either for maintenance or as a login tip. The tests then click or let time pass, and
 * read what was asked of the SDK from sdk.Calls.
 */
#include "app/loading/MaintainanceMessageBoxUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/GameApp.h"
#include "core/types/TimeZone.h"
#include "ui/TestWidget.h"
#include "ui/windows/UIManager.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Utility::UI::MaintainMsgBoxInitData;
using Utility::UI::UIManager;

class MaintainanceMessageBoxUITest : public testing::Test {
protected:
    MaintainanceMessageBoxUITest() { GameApp::SetInitialized(true); }

    MaintainanceMessageBoxUI& Open(MaintainMsgBoxInitData::Type type, Engine::Callback<void()> onLogin = {}) {
        OrvSdk::CustomConfig config;
        config.Update.isMaintain = {"1", "2030-01-01 00:00", "2030-01-01 02:00"};
        config.Update.maintainItemNum = "300";
        config.Messages.content.maintain = "{0} to {1}: {3} gold";
        config.LoginBox.startTime = "2030-01-02 00:00";
        config.LoginBox.endTime = "2030-01-02 02:00";
        config.Messages.content.loginTips = "closed from {0}";
        // 06:00 UTC is the middle of the maintenance: the configuration is five hours behind UTC,
        // so its 00:00 to 02:00 are 05:00 to 07:00 UTC. One hour is left.
        world.GetClock().SetToday(std::chrono::sys_days(std::chrono::year(2030) / 1 / 1) + std::chrono::hours(6));
        UIManager::Instance()->Show(UIName::MaintainanceMessageBoxUI,
                                    std::make_shared<MaintainMsgBoxInitData>(type, config, onLogin));
        world.Skip(0.2);
        return static_cast<MaintainanceMessageBoxUI&>(*UIManager::Instance()->GetUI(UIName::MaintainanceMessageBoxUI));
    }
    static std::string TextOf(const MaintainanceMessageBoxUI& window) {
        return Find<Engine::Text>(window, "maintainContentText").GetText();
    }

    // The sign is that of POSIX, where UTC-1 lies east of Greenwich. It stands before the world so
    // that the zone holds from the world's start to its end.
    const TimeZone zone{"UTC-1"};  // an hour ahead
    Engine::TestWorld world;
    OrvSdk::TestSdk sdk{world};
};

TEST_F(MaintainanceMessageBoxUITest, TellsTheTimesInTheDevicesTimeZone) {
    const auto& window = Open(MaintainMsgBoxInitData::Type::Maintain);
    // 00:00 in the configuration is 05:00 UTC and 06:00 on this device. {3} takes maintainItemNum,
    // and the text leaves out {2}.
    EXPECT_EQ(TextOf(window), "2030-01-01 06:00 to 2030-01-01 08:00: 300 gold");
}

TEST_F(MaintainanceMessageBoxUITest, AsksForNewTimesAtMostEveryFiveSeconds) {
    auto& window = Open(MaintainMsgBoxInitData::Type::Maintain);
    // Calls hands over what was noted and empties the list, so this drops whatever opening the
    // window has asked for.
    sdk.Calls();
    window.OnRefreshClick();
    window.OnRefreshClick();
    EXPECT_THAT(sdk.Calls(), ElementsAre(R"(["loadAppConfig"])"));
    world.Skip(5.1);
    window.OnRefreshClick();
    EXPECT_THAT(sdk.Calls(), ElementsAre(R"(["loadAppConfig"])"));
    sdk.Answer("OnLoadConfigFailed", "no connection");
    window.OnRefreshClick();  // a failure may be tried again at once
    EXPECT_THAT(sdk.Calls(), ElementsAre(R"(["loadAppConfig"])"));
}

TEST_F(MaintainanceMessageBoxUITest, AsksByItselfWhenTheTimeIsOver) {
    Open(MaintainMsgBoxInitData::Type::Maintain);
    sdk.Calls();
    // After 59 minutes the end at 07:00 UTC is still a minute away; two more minutes pass it, and
    // that gives a single request.
    world.Skip(60 * 59, 1);
    EXPECT_THAT(sdk.Calls(), IsEmpty());
    world.Skip(60 * 2, 1);
    EXPECT_THAT(sdk.Calls(), ElementsAre(R"(["loadAppConfig"])"));
}

TEST_F(MaintainanceMessageBoxUITest, BeginsTheGameAnewOnceItIsOpen) {
    world.GetScenes().Define("InitialScene", [](Engine::Scene&) {});
    auto& window = Open(MaintainMsgBoxInitData::Type::Maintain);
    const auto refresh = [&](const char* state, const char* end) {
        const nlohmann::json times{{"state", state}, {"startAt", "2030-01-01 00:00"}, {"endAt", end}};
        const nlohmann::json custom{{"Update", {{"isMaintain", times}}},
                                    {"Messages", {{"content", {{"maintain", "{1}"}}}}}};
        // The click makes the window wait for a configuration, which the next line delivers.
        // Skipping 6 seconds afterwards gets past the five-second limit, so that the next refresh
        // is not refused.
        window.OnRefreshClick();
        sdk.Answer("OnConfigLoaded", nlohmann::json{{"rawString", custom.dump()}}.dump());
        world.Skip(6);
        return world.GetScenes().Active().Name() == "InitialScene";
    };
    EXPECT_FALSE(refresh("1", "2030-01-01 03:00"));
    // The text is now only {1}, the end: 03:00 is 08:00 UTC and 09:00 here. State "1" keeps the
    // window open with its new times, while "0" below leads back to InitialScene.
    EXPECT_EQ(TextOf(window), "2030-01-01 09:00");
    EXPECT_TRUE(refresh("0", "2030-01-01 03:00"));
}

TEST_F(MaintainanceMessageBoxUITest, ATipLeadsToTheLogin) {
    int logins = 0;
    auto& window = Open(MaintainMsgBoxInitData::Type::LoginTip, Engine::Callback<void()>::Unowned([&] { ++logins; }));
    // A tip takes its times from LoginBox, not from the maintenance: 00:00 on the second becomes
    // 06:00.
    EXPECT_EQ(TextOf(window), "closed from 2030-01-02 06:00");
    window.OnLoginClick();
    EXPECT_EQ(logins, 1);
    EXPECT_FALSE(window.IsVisible());
}

}  // namespace
