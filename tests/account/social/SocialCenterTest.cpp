#include "account/social/SocialCenter.h"

#include "app/settings/StaticGameSetting.h"
#include "base/model/PortClient.h"
#include "protocol/messages/Store.h"
#include "tutorial/NewbieSystem.h"

namespace Standin {
namespace {

using Utility::SocialCenter::SocialCenter;

class SocialCenterTest : public PortClient {
protected:
    // The switch has to be set before the login, so that the client starts up with it. It is a
    // field without a setter here and is written by its name.
    void Start(bool isSwitchedOn) {
        Engine::WriteField(Utility::StaticGameSetting::Instance()->DebugSetting(), "_useSocialCenter",
                           Engine::Value(isSwitchedOn));
        LogIn();
    }
    void SignIn() {
        // The callback counts how often it is called and ignores its argument.
        SocialCenter::Instance()->SignIn(SocialCenter::SignInCallback::Unowned([this](bool) { ++signIns; }));
        Settle();
    }
    DeviceStandIn& Device() { return world.Service<DeviceStandIn>(); }

    int signIns = 0;
};

TEST_F(SocialCenterTest, NobodySignsInWhileItIsSwitchedOff) {
    Start(false);
    SignIn();
    EXPECT_FALSE(SocialCenter::Instance()->IsAuthenicated());
    EXPECT_EQ(signIns, 0);
}

// The failed attempt leaves only a complaint, the second one succeeds and is told, and the third
// finds the player signed in already. Three attempts thus give one call.
TEST_F(SocialCenterTest, OnlyANewSuccessIsToldAndThePlayerIsAskedOnce) {
    Start(true);
    Device().SetManner("authenticateGames", DeviceStandIn::Manner::Failing);
    SignIn();
    EXPECT_THAT(Complaints(), testing::Contains(testing::HasSubstr("Authenticate Fail: the service is down")));
    Device().SetManner("authenticateGames", DeviceStandIn::Manner::Prompt);
    SignIn();
    SignIn();
    EXPECT_EQ(signIns, 1);

    EXPECT_TRUE(SocialCenter::Instance()->CanAskLogin());
    // Whether the player was asked is stored as a newbie flag. The question is withdrawn once the
    // flag has settled, not by the sign-in itself.
    Get<NewbieSystem>().RequestFinishNewbie(int(NewbieFlag::HasAskGoogleSocial));
    Settle();
    EXPECT_FALSE(SocialCenter::Instance()->CanAskLogin());
}

TEST_F(SocialCenterTest, AnAchievementIsCompletedWhenItsTriggerFindsItsConditionMet) {
    Start(true);
    // A reference to the live records, so each check below sees the current state.
    const auto& achievements = Device().Records().achievements;
    SetLevel(HeadquartersSpace, 2);
    SignIn();
    // Stage 9 meets no condition and stage 10 does. The exact match afterwards also shows that
    // level 2, reached before the sign-in, completed nothing; level 3 brings the second
    // achievement.
    Command("pm passpvestage 9");
    EXPECT_TRUE(achievements.empty());
    Command("pm passpvestage 10");
    Settle();
    EXPECT_THAT(achievements, testing::ElementsAre(testing::Pair("achievement_bay_cleared", 100)));
    SetLevel(HeadquartersSpace, 3);
    Settle();
    EXPECT_TRUE(achievements.contains("achievement_first_upgrade"));
}

}  // namespace
}  // namespace Standin
