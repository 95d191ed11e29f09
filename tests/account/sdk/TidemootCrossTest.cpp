/*
 * The tests follow the Tidemoot service through the life of a connection. Events say that a scene
 * is ready or the connection is lost, properties say who plays, and the device records sign-ins
 * and sign-outs and sends its answers late. The main rule under test is that a player is signed in
 * once for each connection, whatever the order in which scenes, losses and answers arrive.
 */
#include "account/sdk/TidemootCross.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TidemootEvents.h"
#include "engine/TestWorld.h"
#include "engine/device/DeviceClasses.h"
#include "events/bus/EventSystem.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/properties/PropertyManager.h"

namespace Tidemoot {
namespace {

using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;
using testing::ElementsAre;
using testing::IsEmpty;

class TidemootCrossTest : public testing::Test {
protected:
    // The device methods are defined before `InitOnce`, so the service finds them from its start.
    TidemootCrossTest() {
        EventSystemEntry::Instance();
        auto& device = world.Service<Engine::DeviceClasses>();
        device.Define("signInTidemoot", [this](std::string sdkId, std::string account, std::string name, int skin) {
            // Recorded before the exception is thrown, so a failed attempt counts in `calls` as
            // well.
            calls.push_back(sdkId + " " + account + " " + name + " " + std::to_string(skin));
            if (isBroken) throw std::runtime_error("no service");
        });
        device.Define("signOutTidemoot", [this] { calls.push_back("sign out"); });
        device.Define("startTidemootBrowser", [this](std::string url) { calls.push_back(url); });
        device.Define("setTidemootNotifyActive", [this](std::string state) { calls.push_back(state); });
        TidemootCross::Instance()->InitOnce();
        EventSystem::Instance().RegisterListener<OnTidemootRedDotUpdatedEvent>([this] { ++redDots; });
    }
    // Until this runs the properties don't exist, which is how the service sees that nobody plays.
    // The values are set before the properties are added, so no half-filled player can be seen.
    void PlayerArrives() {
        playerId.SetValue(77);
        playerName.SetValue("Ahab");
        PropertyManager::Instance().AddProperty(PropertyKey::PlayerId, playerId);
        PropertyManager::Instance().AddProperty(PropertyKey::PlayerName, playerName);
    }
    void SceneIsReady() {
        EventSystem::Instance().SendEvent(Subsystems::OnAllSysteManagerReadyEvent::Allocate(1), true);
    }
    void ConnectionIsLost() {
        EventSystem::Instance().SendEvent(
            OnConnectionStateChangeEvent::Allocate(false, RemoteServerType::Public, {}, {}), true);
    }
    // Two steps give both the answer and the events it sets off time to arrive.
    void Answer(const char* operation, const char* text = "") {
        world.Service<Engine::DeviceClasses>().Answer("(singleton) TidemootCross", operation, text);
        world.Step();
        world.Step();
    }
    std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    Engine::TestWorld world;
    std::vector<std::string> calls;
    bool isBroken = false;
    int redDots = 0;
    CommonUtility::EventSystem::SubscribableField<std::uint64_t> playerId;
    CommonUtility::EventSystem::SubscribableField<std::string> playerName;
};

// The answer for player 77 comes when the connection is already lost. It must not leave the
// service believing that the next player is signed in: 88 gets a sign-out of the old session first
// and then a sign-in of his own.
TEST_F(TidemootCrossTest, ALateAnswerDoesNotKeepTheNextPlayerOut) {
    PlayerArrives();
    SceneIsReady();
    ConnectionIsLost();
    Answer("OnInitCompleted", "done");
    Calls();
    playerId.SetValue(88);
    SceneIsReady();
    EXPECT_THAT(Calls(), ElementsAre("sign out", std::string(TidemootCross::TIDEMOOTID) + " 88 Ahab 2"));
}

TEST_F(TidemootCrossTest, ThePlayerIsSignedInWhileTheGameIsConnected) {
    SceneIsReady();
    EXPECT_THAT(Calls(), IsEmpty()) << "nobody plays yet";
    PlayerArrives();
    SceneIsReady();
    // The first sign-in is still unanswered here. Waiting for it must hold back a second one just
    // as a completed sign-in does further down.
    SceneIsReady();
    const std::string signIn = std::string(TidemootCross::TIDEMOOTID) + " 77 Ahab 2";
    EXPECT_THAT(Calls(), ElementsAre(signIn)) << "the second scene came before the answer";

    Answer("OnInitCompleted", "done");
    Answer("OnShowEntrance", "True");
    EXPECT_TRUE(TidemootCross::Instance()->CanUseTidemoot);
    SceneIsReady();
    EXPECT_THAT(Calls(), IsEmpty());

    ConnectionIsLost();
    // The second loss finds nobody signed in and must not sign out again.
    ConnectionIsLost();
    EXPECT_THAT(Calls(), ElementsAre("sign out"));
    EXPECT_FALSE(TidemootCross::Instance()->CanUseTidemoot);
    // A new scene after the loss starts over with the same player, although his id has not
    // changed.
    SceneIsReady();
    EXPECT_THAT(Calls(), ElementsAre(signIn));
}

// An attempt can fail in two ways, and neither may block the next scene. The first call throws, so
// the second scene tries again, which makes two records. That attempt is then refused by an
// answer, and the third scene makes one more.
TEST_F(TidemootCrossTest, AFailedSignInIsTriedAgainWithTheNextScene) {
    PlayerArrives();
    isBroken = true;
    SceneIsReady();
    isBroken = false;
    SceneIsReady();
    EXPECT_EQ(Calls().size(), 2u);
    Answer("OnInitializeFail");
    SceneIsReady();
    EXPECT_EQ(Calls().size(), 1u);
}

TEST_F(TidemootCrossTest, UnreadNewsIsPublished) {
    // The property is there before any news arrives, so the interface can subscribe to it early.
    const auto hasNews = PropertyManager::Instance().GetProperty<bool>(PropertyKey::HasTidemootNotify);
    ASSERT_TRUE(hasNews);
    Answer("OnRedDotUpdated", "True");
    EXPECT_TRUE(hasNews->Value());
    EXPECT_EQ(redDots, 1);
    TidemootCross::Instance()->StartBrowser("https://news.example");
    TidemootCross::Instance()->SetNotifyActive(true);
    world.Step();
    world.Step();
    // Opening the browser and setting the notification raise one more event between them, and the
    // news stays unread. The flag reaches the device as the text "True".
    EXPECT_EQ(redDots, 2);
    EXPECT_TRUE(hasNews->Value());
    EXPECT_THAT(Calls(), ElementsAre("https://news.example", "True"));
}

}  // namespace
}  // namespace Tidemoot
