// A player in his port loses the connection, and the client comes back by itself.

#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/TestScreen.h"
#include "base/screens/hud/PortScreen.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {
namespace {

class BadConnectionTest : public PortScreen {
protected:
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(Enter());
        LeaveWindows();
        PlayFor(5);  // the client gives up on a server that hangs up at once each time
    }
    bool CanPress() { return IsInReach(Named(UIName::MainUI, "Scene")); }
};

TEST_F(BadConnectionTest, HeSeesThatTheGameWaitsUntilItIsBack) {
    ASSERT_TRUE(CanPress());
    server.Spoil(Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST::Schema.messageId, Fault::Late);
    server.Cut(OnServer());
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    EXPECT_TRUE(Until([this] { return !CanPress(); }, 0.2)) << "it would be lost";
    Until([] { return false; }, 1.1);
    EXPECT_FALSE(Manager().IsGameConnected());
    EXPECT_TRUE(Named(UIName::LoadingMask, "_image").IsActive());
    server.Jump(Server::LateBy);
    AwaitConnection();
    EXPECT_TRUE(CanPress());
}

TEST_F(BadConnectionTest, TheStartOfTheGameDoesNotWaitForAConnectionThatIsGivenUp) {
    server.Spoil(Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST::Schema.messageId, Fault::Late);
    server.Cut(OnServer());
    ASSERT_TRUE(PlayUntil([this] { return !CanPress(); }));
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
    EXPECT_THAT(Utility::OpenMasks(), testing::Not(testing::Contains("SystemManager_Reconnect")));
}

TEST_F(BadConnectionTest, AServerThatRefusesForGoodLeavesAWayOut) {
    const int request = Wire::MSG_CL2GS_LOAD_SPACE_REQUEST::Schema.messageId;
    server.Spoil(request, Fault::Busy, 1000);
    server.Cut(OnServer());
    const auto button = [this] { return IsInReach(Named(UIName::SystemMessageBox, "_positiveButtonGo")); };
    ASSERT_TRUE(PlayUntil(button, 600, 0.5));
    server.Spoil(request, Fault::Busy, 0);
    Tap(UIName::SystemMessageBox, "_positiveButtonGo");
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60));
    AwaitConnection();
    EXPECT_TRUE(PlayUntil([this] { return CanPress(); }));
}

TEST_F(BadConnectionTest, HeSeesWhatHeHasPaidBeforeHeCanPayAgain) {
    const auto gold = [] { return Get<PlayerSystem>().Gold().Value(); };
    const auto before = gold();
    server.Spoil(Wire::MSG_CL2GS_BUY_GOODS_REQUEST::Schema.messageId, Fault::Cut);
    Get<ItemSystem>().BuyItem(*TableManager::StoreSettings::Get(1021), 3);
    const auto isPaid = [&] { return AmountOf(OnServer(), Currency::Gold) < before; };
    ASSERT_TRUE(PlayUntil([&] { return isPaid() && CanPress(); }));
    EXPECT_EQ(gold(), AmountOf(OnServer(), Currency::Gold));
    EXPECT_TRUE(Manager().IsAllSystemReady());
}

}  // namespace
}  // namespace Standin
