/*
 * Checks what a single subsystem does when it is attached, initialised, refused, left without an
 * answer or cut off. The TestManager stands in for the real one: it records the ids of sent
 * messages and the masks asked for, and its isConnected flag plays the connection. A test sends
 * with Load or Inquire, passes answers straight to DispatchMessage, lets time go by with
 * world.Skip, and then reads manager.sent and Heard(). Heard() hands over what was noted since its
 * last call, so a call whose result is ignored just clears the record.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "app/subsystems/TestSubsystems.h"
#include "core/config/GameSetting.h"
#include "engine/TestWorld.h"
#include "engine/template/AssetFields.h"
#include "net/ConnectionController.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"

namespace Subsystems {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Gives GetOtherSystem and NeedOtherSystem a type to look for by its SystemId; no test here
// attaches one.
struct Chat : LocalSubsystem {
    static constexpr SubsystemType SystemId = SubsystemType::ChatSystem;
};

class SubsystemTest : public testing::Test {
protected:
    // The subsystem is declared after the manager and so is destroyed before it, which keeps the
    // pointer set here valid for its whole life.
    SubsystemTest() { subsystem.SetUsedSystem(&manager); }

    Engine::TestWorld world;
    NetSystem::ConnectionController pairs;  ///< knows which response answers which request
    TestManager manager;
    NetworkSubsystem subsystem{SubsystemType::MailSystem};

    template <class Response>
    void Refuse() {
        // Answers like a busy server: a response of the wanted type in which only the result code
        // is set.
        const auto body = std::make_shared<Response>();
        body->nResult = EErrorCode::eEC_General_ServerIsBusy;
        subsystem.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Response::Schema.messageId, body));
    }
};

TEST_F(SubsystemTest, HearsOfAConnectionThatIsThereWhenItIsAttached) {
    subsystem.AttachToSystemManager();
    // Attaching twice must count once, and so must detaching; a second pass would show up as extra
    // entries in Heard().
    subsystem.AttachToSystemManager();
    EXPECT_THAT(subsystem.Heard(), ElementsAre("attached", "connected"));
    subsystem.DetachFromSystemManager();
    subsystem.DetachFromSystemManager();
    EXPECT_THAT(subsystem.Heard(), ElementsAre("detached"));

    // Without a connection the attachment is reported alone; "connected" would otherwise follow it
    // at once.
    manager.isConnected = false;
    NetworkSubsystem early(SubsystemType::ChatSystem);
    early.SetUsedSystem(&manager);
    early.AttachToSystemManager();
    EXPECT_THAT(early.Heard(), ElementsAre("attached"));
}

TEST_F(SubsystemTest, NamesTheOneThatItMisses) {
    // The lookup comes in two forms: Get returns null for a subsystem that is not attached, while
    // Need throws and names it.
    EXPECT_EQ(subsystem.GetOtherSystem<Chat>(), nullptr);
    EXPECT_THAT([this] { subsystem.NeedOtherSystem<Chat>(); },
                testing::ThrowsMessage<std::logic_error>("ChatSystem is needed, but not attached"));
}

TEST_F(SubsystemTest, TakesItsReadinessFromTheInitialisation) {
    LocalSubsystem local(SubsystemType::TableSystem);
    // Both kinds get the same contradictory setup: they become ready while initialising, but
    // report that they are not done. The local one ends up ready, the networked one does not.
    local.becomesReady = true;
    local.isDone = false;
    EXPECT_TRUE(local.InitProcess()) << "what it says itself counts";
    subsystem.becomesReady = true;
    subsystem.isDone = false;
    EXPECT_FALSE(subsystem.InitProcess()) << "for one on the network the answer alone counts";

    // While the connection is missing, initialisation does not even begin, so nothing is heard
    // although isDone is now true.
    manager.isConnected = false;
    subsystem.isDone = true;
    subsystem.Heard();
    EXPECT_FALSE(subsystem.InitProcess());
    EXPECT_THAT(subsystem.Heard(), IsEmpty());
    manager.isConnected = true;
    EXPECT_TRUE(subsystem.InitProcess());
    // Readiness on the network lasts only as long as the connection; the next one has to earn it
    // again.
    subsystem.NotifyDisconnected(NetSystem::DisconnectReason::Network);
    EXPECT_FALSE(subsystem.IsReady());
}

TEST_F(SubsystemTest, WhatABusyServerRefusesIsAskedForAgain) {
    subsystem.AttachToSystemManager();
    subsystem.Heard();
    subsystem.Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>();
    // Load has sent once before the loop, so at the first refusal the count is 1: a refusal sends
    // nothing by itself. The repeat goes out during the 3.5 seconds that follow, which makes it 2
    // at the second refusal.
    for (std::size_t refusals = 1; refusals <= NetworkSubsystem::QuietRefusals; ++refusals) {
        Refuse<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>();
        EXPECT_THAT(subsystem.Heard(), IsEmpty());
        EXPECT_THAT(manager.sent, testing::SizeIs(refusals));
        world.Skip(3.5);
    }
    // This is refusal number QuietRefusals + 1, the first one that the subsystem itself gets to
    // hear of.
    Refuse<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>();
    EXPECT_THAT(subsystem.Heard(), testing::SizeIs(1)) << "it goes on without";
    // A hundred rounds of 10.5 seconds make 1050 seconds. Were each refusal followed by a request
    // in its round, over a hundred would go out; the bounds below allow between 10 and 20 beyond
    // MostRefusals, so the pauses must grow long without the requests ending.
    for (int refusals = 0; refusals < 100; ++refusals) {
        world.Skip(10.5, 10.5);
        Refuse<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>();
    }
    EXPECT_GT(manager.sent.size(), NetworkSubsystem::MostRefusals + 10u) << "it never gives up";
    EXPECT_LT(manager.sent.size(), NetworkSubsystem::MostRefusals + 20u) << "and leaves the server in peace";
}

TEST_F(SubsystemTest, WhatIsNotAnsweredIsAskedForAgain) {
    subsystem.AttachToSystemManager();
    subsystem.Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>();
    // Nothing has answered for nine seconds, so the request has gone out a second time.
    world.Skip(9);
    EXPECT_THAT(manager.sent, testing::SizeIs(2)) << "before the player is asked to give up";
    const int Answer = Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE::Schema.messageId;
    // A message with the right id but no body does not settle the request; it is repeated just as
    // after a refusal.
    subsystem.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Answer));
    world.Skip(3.5);
    EXPECT_THAT(manager.sent, testing::SizeIs(3)) << "one without a body says nothing either";
    const auto items = std::make_shared<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>();
    items->nResult = EErrorCode::eEC_Success;
    subsystem.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(Answer, items));
    // After a success an hour passes without another request, so the timer of the answered one
    // must be gone.
    world.Skip(3600, 10);
    EXPECT_THAT(manager.sent, testing::SizeIs(3));

    subsystem.Heard();
    // A second load is left without any answer. It stays quiet for 30 seconds and reports itself
    // once within the next five.
    subsystem.Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>();
    world.Skip(30);
    EXPECT_THAT(subsystem.Heard(), IsEmpty());
    world.Skip(5);
    EXPECT_THAT(subsystem.Heard(), testing::SizeIs(1)) << "it goes on without";
}

TEST_F(SubsystemTest, ARewardIsAskedForUntilTheServerHasJudged) {
    subsystem.AttachToSystemManager();
    subsystem.Inquire(std::make_shared<Wire::MSG_CL2GS_STAGE_FINISH_REQUEST>());
    subsystem.Heard();
    // Nineteen refusals, each followed by an hour, bring no notice: an inquiry of this kind is not
    // given up the way a load is.
    for (int refusals = 1; refusals < 20; ++refusals) {
        Refuse<Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE>();
        world.Skip(3600, 10);
    }
    EXPECT_THAT(subsystem.Heard(), IsEmpty());
    manager.sent.clear();
    const auto reconnect = [this] {
        subsystem.NotifyDisconnected(NetSystem::DisconnectReason::Network);
        subsystem.NotifyConnected();
        subsystem.Heard();
    };
    // The request is still open, so a new connection sends it once more.
    reconnect();
    EXPECT_THAT(manager.sent, testing::SizeIs(1));

    const auto verdict = std::make_shared<Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE>();
    // An error other than a busy server is a verdict too. It is passed on to the subsystem and
    // ends the asking, so the reconnect below adds nothing to the one request already counted.
    verdict->nResult = EErrorCode::eEC_General_Error;
    subsystem.DispatchMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(verdict->Type().messageId, verdict));
    EXPECT_THAT(subsystem.Heard(), testing::SizeIs(1));
    reconnect();
    EXPECT_THAT(manager.sent, testing::SizeIs(1));
}

TEST_F(SubsystemTest, OnlyAQuestionOutlastsItsConnection) {
    subsystem.AttachToSystemManager();
    subsystem.Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>();
    subsystem.Inquire(std::make_shared<Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST>());
    // Drops the first sending of both requests, so only what the new connection causes is counted.
    manager.sent.clear();
    subsystem.NotifyDisconnected(NetSystem::DisconnectReason::Network);
    subsystem.NotifyConnected();
    EXPECT_THAT(manager.sent, ElementsAre(EMsgType::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST));

    Refuse<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>();
    subsystem.NotifyDisconnected(NetSystem::DisconnectReason::Network);
    subsystem.NotifyConnected();
    world.Skip(3.5);
    // One request comes from the first reconnect and one from the second. The repeat due after the
    // refusal and the one due to the reconnect must not both go out.
    EXPECT_THAT(manager.sent, testing::SizeIs(2)) << "also when the server was busy before";
}

TEST_F(SubsystemTest, AQuestionThatBreaksEachConnectionLeavesTimeToPlay) {
    subsystem.AttachToSystemManager();
    subsystem.Inquire(std::make_shared<Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST>());
    subsystem.Inquire(std::make_shared<Wire::MSG_CL2GS_STAGE_FINISH_REQUEST>());
    subsystem.Heard();
    // Unlike in the reward test, what is heard is not discarded here, because the notices are
    // counted below.
    const auto reconnect = [this] {
        manager.sent.clear();
        subsystem.NotifyDisconnected(NetSystem::DisconnectReason::Network);
        subsystem.NotifyConnected();
    };
    // For the first QuietRefusals losses both requests go out again as soon as the connection is
    // back.
    for (int losses = 1; losses <= NetworkSubsystem::QuietRefusals; ++losses) {
        reconnect();
        EXPECT_THAT(manager.sent, testing::SizeIs(2));
    }
    subsystem.Heard();
    for (int losses = 0; losses < 5; ++losses) {
        reconnect();
        // From then on a new connection gets nine seconds without requests. Within two more the
        // stage result is sent, but the player query no longer is.
        world.Skip(9);
        EXPECT_THAT(manager.sent, IsEmpty());
        // Each reconnect is heard as two entries, the loss and the new connection. The third entry
        // of the first round is the notice that the player query was given up.
        EXPECT_THAT(subsystem.Heard(), testing::SizeIs(losses == 0 ? 3 : 2)) << "he no longer waits for the player";
        world.Skip(2);
        EXPECT_THAT(manager.sent, ElementsAre(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST)) << "but for his reward";
    }
}

TEST_F(SubsystemTest, AMaskWaitsOnlyForAnAnswerThatCanCome) {
    const auto level = [] { return std::make_shared<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>(); };
    subsystem.SendAndShowLoadingMask(level());
    EXPECT_THAT(manager.sent, ElementsAre(EMsgType::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST));
    // No response id is passed in; it is found from the request, which is what the
    // ConnectionController in the fixture is for.
    EXPECT_THAT(manager.masks, ElementsAre(EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE));

    manager.masks.clear();
    // None of these four may open a mask: a notification has no response, the plain Send asks for
    // none, and without a connection no answer can come, even if the response is named.
    subsystem.SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY>());
    subsystem.Send(level(), {}, false);
    manager.isConnected = false;
    subsystem.SendAndShowLoadingMask(level());
    subsystem.SendAndShowLoadingMask(level(), EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE);
    EXPECT_THAT(manager.masks, IsEmpty());
}

TEST_F(SubsystemTest, TheLastLoginTellsTheTypeOfItsServer) {
    // Has to come before the settings are handed to GameApp, as it checks the fallback used while
    // there are none.
    EXPECT_EQ(subsystem.LastLoginServerType(), RemoteServerType::Public);
    EXPECT_THAT(world.complaints, ElementsAre(testing::EndsWith("GameApp not ready, can't get server type !")));
    const auto setting = std::make_shared<Utility::GameSetting>();
    Engine::ReadFields(*setting, R"({"_serverData": [{"serverType": 3, "host": "qa.example"}]})");
    GameApp::SetGameSettings(setting);
    struct Case {
        const char* host;
        RemoteServerType type;
    };
    // An empty host counts as public, a host from the server list takes the type given there, and
    // one that is not listed counts as custom.
    for (const Case& c : {Case{"", RemoteServerType::Public}, Case{"qa.example", RemoteServerType::QATest},
                          Case{"other.example", RemoteServerType::Custom}}) {
        manager.login.host = c.host;
        EXPECT_EQ(subsystem.LastLoginServerType(), c.type) << c.host;
    }
}

}  // namespace
}  // namespace Subsystems
