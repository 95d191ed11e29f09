// A player in his port loses the connection, and the client comes back by itself.

#include "app/settings/ApplicationState.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/TestScreen.h"
#include "app/subsystems/TestSystem.h"
#include "base/screens/hud/PortScreen.h"
#include "engine/object/Data.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/MessageIds.h"
#include "ships/ShipyardInitInfo.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tools/standin/rules/player/Profile.h"
#include "ui/hints/HintManager.h"

namespace Standin {
namespace {

// The tests share one pattern: Spoil arms a fault for a message id, Cut drops the player's
// connection, and then PlayUntil watches what he can press, read or pay. A fault has to be armed
// before the cut or the order that is meant to run into it.
class BadConnectionTest : public PortScreen {
protected:
    // Enter may fail fatally, and a fatal failure leaves only the function it happens in. The
    // wrapper makes SetUp stop there too.
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(Enter());
        LeaveWindows();
        PlayFor(5);  // the client gives up on a server that hangs up at once each time
    }
    // A mask or a box over the port takes Scene out of reach. The tests therefore use this both to
    // see that the player is locked out and to see that he is let in again.
    bool CanPress() { return IsInReach(Named(UIName::MainUI, "Scene")); }
    /// A box of the game.
    bool CanAnswer() { return IsInReach(Named(UIName::MessageBox, "_positiveButtonGo")); }
    /// The button of the box that leads back to the start.
    bool CanGiveUp() { return IsInReach(Named(UIName::SystemMessageBox, "_positiveButtonGo")); }
    // The box must be in reach already, so CanGiveUp has to hold before this is called. The count
    // of 0 lifts the fault first, because the way back to the port loads it again and would
    // otherwise run into the same refusal.
    void GiveUp() {
        server.Spoil(Port, Fault::Busy, 0);
        Tap(UIName::SystemMessageBox, "_positiveButtonGo");
        EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60));
        AwaitConnection();
        EXPECT_TRUE(PlayUntil([this] { return CanPress(); }));
    }

    // Orders through the subsystem without a shop window, so it also works while a mask covers the
    // screen or the connection is gone.
    static void Buy() { Get<ItemSystem>().BuyItem(*TableManager::StoreSettings::Get(1021), 1); }

    /// What each new connection loads.
    static constexpr int Port = int(EMsgType::MSG_CL2GS_LOAD_SPACE_REQUEST);
    static constexpr int Purchase = int(EMsgType::MSG_CL2GS_BUY_GOODS_REQUEST);
    // A dropped connection is taken up again with this request, so a fault on it hits the return
    // and not the loading that follows.
    static constexpr int NewLogin = int(EMsgType::MSG_CL2GS_QUICK_LOGIN_REQUEST);
};

TEST_F(BadConnectionTest, HeSeesThatTheGameWaitsUntilItIsBack) {
    // Gives VipText something to lose: if the subsystems were emptied during the reload, the text
    // could fall back and differ from before.
    Command("pm addattr vipexp 3000");
    LeaveWindows();
    const auto vipAndJobs = [] {
        return TextOf(Named(UIName::MainUI, "VipText")) + ", " + TextOf(Named(UIName::MainUI, "HintText"));
    };
    const auto before = vipAndJobs();
    ASSERT_TRUE(CanPress());
    // The login of the next connection is held back until the clock jumps by LateBy further down.
    // That keeps the client disconnected long enough to look at the mask.
    server.Spoil(NewLogin, Fault::Late);
    server.Cut(OnServer());
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    EXPECT_TRUE(Until([this] { return !CanPress(); }, 0.2)) << "it would be lost";
    // The condition cannot come true, so this only lets time pass. The picture is checked after
    // that wait and not together with the lock.
    Until([] { return false; }, 1.1);
    EXPECT_FALSE(Manager().IsGameConnected());
    const auto& picture = Named(UIName::LoadingMask, "_image");
    EXPECT_TRUE(picture.IsActive());
    // Armed before the jump releases the login, so that the loading after it meets a busy server
    // as well. The picture has to stay through that second trouble too.
    server.Spoil(Port, Fault::Busy);
    server.Jump(Server::LateBy);
    const auto isIn = [] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); };
    bool isPictureGone = false;
    std::string meanwhile = before;
    // Readiness is checked first, so the frame in which the client is back is not sampled and the
    // picture may go in it. Both findings are kept once made: a picture that vanishes for one
    // frame still counts, and a changed text is kept for the failure message.
    ASSERT_TRUE(PlayUntil([&] {
        if (isIn()) return true;
        isPictureGone |= !picture.IsActive();
        if (vipAndJobs() != before) meanwhile = vipAndJobs();
        return false;
    }));
    EXPECT_FALSE(isPictureGone) << "he has to wait on";
    EXPECT_EQ(meanwhile, before);
    AwaitConnection();
    EXPECT_TRUE(CanPress());
}

TEST_F(BadConnectionTest, NothingIsLockedWhileAllIsLoadedAgain) {
    constexpr int Shipyard = 21;
    Command("pm setcitybuildinglevel 21 2");
    LeaveWindows();
    // TechUI needs no data to open, while the shipyard window is told which yard, which kind of
    // work and which type of ship it shows.
    const std::pair<UIName, Engine::DataPtr> windows[] = {
        {UIName::ShipProduceUI,
         ShipyardInitInfo::Allocate(Shipyard, ShipManufactureType::Produce, EShipType::EDestroyer)},
        {UIName::TechUI, {}}};
    for (const auto& [window, data] : windows) {
        SCOPED_TRACE(Core::EnumText(window));
        Windows().Show(window, data);
        // The structured binding is captured under a new name, which also works with compilers
        // that cannot capture one directly.
        ASSERT_TRUE(PlayUntil([&name = window] { return IsShown(name); }));
        PlayFor(6);
        const auto before = TextsOf(Window(window));
        server.Cut(OnServer());
        ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
        // Starts equal to before and is overwritten only by a differing text, so a flicker in the
        // middle of the reload is still reported at the end.
        auto meanwhile = before;
        ASSERT_TRUE(world.PumpUntil([&, &name = window] {
            if (TextsOf(Window(name)) != before) meanwhile = TextsOf(Window(name));
            return Manager().IsGameConnected() && Manager().IsAllSystemReady();
        }));
        EXPECT_EQ(meanwhile, before);
        Windows().DestroyUI(window);
    }
}

TEST_F(BadConnectionTest, TheStartOfTheGameDoesNotWaitForAConnectionThatIsGivenUp) {
    // With the login held back, the attempt to reconnect is still open when the player is sent to
    // the start.
    server.Spoil(NewLogin, Fault::Late);
    server.Cut(OnServer());
    ASSERT_TRUE(PlayUntil([this] { return !CanPress(); }));
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
    // No time passes between the call and this check, so the mask of the reconnection has to be
    // gone when ForceGoToLevel0 returns.
    EXPECT_THAT(Utility::OpenMasks(), testing::Not(testing::Contains("SystemManager_Reconnect")));
}

TEST_F(BadConnectionTest, AServerThatRefusesForGoodLeavesAWayOut) {
    // This box is the probe for CanAnswer: it is out of reach while the connection is lost and
    // must be back in reach afterwards. A touch beside it must not close it, or there would be
    // nothing left to find.
    Utility::MessageBoxManager::Ask({.title = "Stop the work?", .closesByTouchOutside = false});
    const auto loseConnection = [this] {
        server.Spoil(Port, Fault::Busy, 1000);
        server.Cut(OnServer());
        ASSERT_TRUE(PlayUntil([this] { return CanGiveUp(); }, 600, 0.5));
    };
    loseConnection();
    // Nobody taps the system box here. The client has to go on trying behind it and take it away
    // by itself once the server answers.
    server.Spoil(Port, Fault::Busy, 0);
    EXPECT_TRUE(PlayUntil([this] { return CanAnswer(); }, 60)) << "the server has recovered";
    loseConnection();
    GiveUp();
}

TEST_F(BadConnectionTest, AConnectionThatBreaksWheneverItLoadsLeavesAWayOut) {
    // The connection comes about, but the port does not load, which is a different failure from a
    // server that refuses.
    server.Spoil(Port, Fault::Silent, 1000);
    server.Cut(OnServer());
    int frames = 0;
    const auto breakOften = [&] {
        // Frames count only while the client is connected, because the left side is tested first.
        // Each connection is thus cut after some frames of loading: at the 16th connected frame,
        // the 32nd, and so on.
        if (Manager().IsGameConnected() && ++frames % 16 == 0) server.Cut(OnServer());
        return CanGiveUp();
    };
    ASSERT_TRUE(PlayUntil(breakOften, 240, 0.5));
    // The cuts have ended with breakOften, so the client can connect again, but its loading is
    // still silent. The way out must not vanish with the new connection.
    PlayFor(10);
    EXPECT_TRUE(CanGiveUp()) << "also once it is connected again";
    GiveUp();
}

TEST_F(BadConnectionTest, HeSeesWhatHeHasPaidBeforeHeCanPayAgain) {
    const auto gold = [] { return Get<PlayerSystem>().Gold().Value(); };
    const auto before = gold();
    // The server carries out the purchase and the connection breaks before the answer arrives, so
    // only loading again can tell the client what was paid.
    server.Spoil(Purchase, Fault::Cut);
    Get<ItemSystem>().BuyItem(*TableManager::StoreSettings::Get(1021), 3);
    const auto isPaid = [&] { return AmountOf(OnServer(), Currency::Gold) < before; };
    // Waits for the first moment in which the box can be answered. From then on he could order
    // again, so his gold must match the server's by that moment and not some time later.
    ASSERT_TRUE(PlayUntil([&] { return isPaid() && CanAnswer(); }));
    EXPECT_EQ(gold(), AmountOf(OnServer(), Currency::Gold));
    EXPECT_TRUE(Manager().IsAllSystemReady());
}

TEST_F(BadConnectionTest, HeIsToldOnceThatAnOrderMayBeLost) {
    // Each happen has to end with a connection that is lost or about to be lost, because the loop
    // waits for a new one. isTold says whether the box about the last order must follow.
    struct Case {
        const char* name;
        std::function<void()> happen;
        bool isTold;
    };
    // The cases run one after another in the same session, so what one leaves behind, such as a
    // fault or an open box, would reach the next.
    const Case cases[] = {{"nothing is ordered", [&] { server.Cut(OnServer()); }, false},
                          {"the answer is lost, and the next connection as well",
                           [&] {
                               server.Spoil(Purchase, Fault::Cut);
                               // Strikes when the next connection loads the port, so the news of
                               // the lost order has to outlast a second break and still come only
                               // once.
                               server.Spoil(Port, Fault::Cut);
                               Buy();
                           },
                           true},
                          {"the order is lost, and he has to try again himself",
                           [&] {
                               server.Spoil(Purchase, Fault::Silent);
                               server.Spoil(NewLogin, Fault::Cut, 100);
                               Buy();
                               PlayFor(1);
                               server.Cut(OnServer());
                               ASSERT_TRUE(PlayUntil([this] { return CanGiveUp(); }));
                               // Lifted before the tap, since the remaining ones of the 100 faults
                               // would cut the player's own attempt as well.
                               server.Spoil(NewLogin, Fault::Cut, 0);
                               Tap(UIName::SystemMessageBox, "_positiveButtonGo");
                           },
                           true},
                          {"the order is never sent",
                           [&] {
                               server.Cut(OnServer());
                               // Without this wait the order could still go out on the old
                               // connection, and the case would be one of a lost order and not of
                               // an unsent one.
                               ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
                               Buy();
                           },
                           true},
                          {"the order was not answered, and he was told to try again",
                           [&] {
                               server.Spoil(Purchase, Fault::Silent);
                               Buy();
                               // Only passes time, in steps of 0.5, until the client has stopped
                               // waiting for the answer.
                               PlayUntil([] { return false; }, 35, 0.5);
                               server.Cut(OnServer());
                           },
                           true},
                          {"he tried again, and only one of the two was answered",
                           [&] {
                               server.Spoil(Purchase, Fault::Silent);
                               Buy();
                               PlayUntil([] { return false; }, 35, 0.5);
                               // The fault was armed without a count and is used up by the first
                               // order, so this second one is answered. The first stays open, and
                               // he must still hear of it.
                               Buy();
                               PlayFor(1);
                               server.Cut(OnServer());
                           },
                           true},
                          {"the client looks at the server's clock",
                           [&] {
                               // A request is left unanswered here too, but it is no order, so its
                               // loss is none of the player's concern.
                               server.Spoil(int(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST), Fault::Cut);
                               Get<TestSystem>().RequestServerTimeSync();
                           },
                           false},
                          {"the order was answered",
                           [&] {
                               Buy();
                               // Leaves time for the answer. Cut at once, the order would count as
                               // lost.
                               PlayFor(1);
                               server.Cut(OnServer());
                           },
                           false}};
    for (const auto& [name, happen, isTold] : cases) {
        SCOPED_TRACE(name);
        // Read before happen runs, because some cases already bring about the new connection while
        // they run.
        const int connection = ApplicationState::Get().connectionChanges;
        // An ASSERT inside happen leaves only the lambda, so the failure has to be passed on from
        // here.
        ASSERT_NO_FATAL_FAILURE(happen());
        ASSERT_TRUE(PlayUntil([=] { return ApplicationState::Get().connectionChanges > connection; }));
        AwaitConnection();
        PlayFor(6);
        const bool isShowing = Utility::MessageBoxManager::Instance()->IsShowing();
        EXPECT_EQ(isShowing, isTold);
        if (!isShowing) continue;
        EXPECT_THAT(TextsOf(Window(UIName::MessageBox)), testing::Contains(testing::HasSubstr("your last order")));
        TapScreen({5, 5});  // as he did while he waited
        Tap(UIName::MessageBox, "_positiveButtonGo");
        // After one answer the port is free again. A second box about the same order would cover
        // it.
        EXPECT_TRUE(CanPress());
    }
}

TEST_F(BadConnectionTest, NobodyIsAskedToPayAgainWhileTheLineIsSilent) {
    const auto gold = [this] { return AmountOf(OnServer(), Currency::Gold); };
    const auto fallSilent = [&] {
        // LastHint is empty after this, so the wait below can take any text as a new hint.
        HintManager::PushHintMessage("");
        const auto before = gold();
        server.Spoil(Purchase, Fault::Late);
        Buy();
        // The server has charged him by now and only its answer is missing, which makes a call to
        // order again so harmful.
        ASSERT_TRUE(world.PumpUntil([&] { return gold() < before; }));
        server.Jump(-std::chrono::minutes(2));  // so that nothing comes for two minutes
        EXPECT_FALSE(Until([this] { return CanPress() || !LastHint().empty(); }, 37)) << LastHint();
    };
    const int connections = ApplicationState::Get().connectionChanges;
    fallSilent();
    // Takes back the two minutes, so the held answer arrives on the same connection. The count of
    // connections checked below shows that none was replaced.
    server.Jump(std::chrono::minutes(2));
    EXPECT_TRUE(PlayUntil([this] { return CanPress(); }));
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold());
    EXPECT_EQ(ApplicationState::Get().connectionChanges, connections);

    // The same silence again, but this time the clock stays back until the client gives the
    // connection up.
    fallSilent();
    EXPECT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); })) << "it will not come back";
    server.Jump(std::chrono::minutes(2));
    ASSERT_TRUE(PlayUntil([this] { return CanGiveUp(); }));
    Tap(UIName::SystemMessageBox, "_positiveButtonGo");
    AwaitConnection();
    EXPECT_TRUE(PlayUntil([this] { return CanAnswer(); }));
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold());
}

TEST_F(BadConnectionTest, ALostOrderIsNotForgottenWithTheWayBackToTheStart) {
    server.Spoil(Purchase, Fault::Cut);
    Buy();
    ASSERT_TRUE(PlayUntil([this] { return CanAnswer(); }));
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
    // He is still in the main scene when he is sent away. Without this step the next wait would be
    // over before he had left.
    ASSERT_TRUE(PlayUntil([] { return !IsIn(SceneType::MainScene); }));
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60));
    EXPECT_TRUE(PlayUntil([this] { return CanAnswer(); }, 60));
}

TEST_F(BadConnectionTest, ALostAnswerAsksForASecondOrderOnlyWhereHeCanGiveIt) {
    const auto hearsOfIt = [this] { return PlayUntil([this] { return !LastHint().empty(); }, 40, 0.5); };
    // Nothing has been ordered yet and the port cannot load, so a hint to order again would make
    // no sense and no text may appear for 40.
    server.Spoil(Port, Fault::Silent, 1000);
    server.Cut(OnServer());
    EXPECT_FALSE(hearsOfIt()) << LastHint();
    server.Spoil(Port, Fault::Silent, 0);
    AwaitConnection();
    server.Spoil(Purchase, Fault::Silent);
    Buy();
    EXPECT_TRUE(hearsOfIt());
    EXPECT_THAT(LastHint(), testing::HasSubstr("If nothing has happened")) << "it may have been carried out";
}

}  // namespace
}  // namespace Standin
