/*
 * Checks how the SystemManager attaches subsystems, initialises them in the order of their
 * dependencies, hands them messages and tells the player about standstills and lost connections.
 * EnterScene starts the loading routine, and each step of the world then carries it on by a frame.
 * The results are read from what the subsystems heard, from the masks and boxes on the screen, and
 * from the number of times the ready event was fired. The manager is reached through Instance(),
 * and the fixture creates its world before it takes that reference.
 */
#include "app/subsystems/SystemManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/subsystems/TestScreen.h"
#include "app/subsystems/TestSubsystems.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/SubsystemEvents.h"
#include "net/messages/GoogleProtocolBufMessage.h"

namespace Subsystems {
namespace {

using CommonUtility::EventSystem::EventSystem;
using NetSystem::DisconnectReason;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Utility::MessageBoxManager;
using Utility::OpenMasks;
using Utility::TakeMessageBox;
using Utility::Scene::SceneType;

class SystemManagerTest : public testing::Test {
protected:
    SystemManagerTest() {
        // Called for its effect alone, ahead of the first listener.
        EventSystemEntry::Instance();
        EventSystem::Instance().RegisterListener<OnAllSysteManagerReadyEvent>([this] { ++timesReady; });
    }

    template <class T = LocalSubsystem>
    T& Attach(SubsystemType type, std::vector<SubsystemType> dependencies = {}) {
        const auto subsystem = std::make_shared<T>(type, std::move(dependencies));
        manager.Attach(subsystem);
        // Clears what was noted while attaching, so a test sees only what happens afterwards.
        subsystem->Heard();
        // The reference returned below stays valid after the manager has let go of the subsystem,
        // because this list still shares ownership. Several tests read Heard() after a detach.
        kept.push_back(subsystem);
        return *subsystem;
    }
    // Only starts the routine; without steps of the world nothing gets initialised.
    void EnterScene() { world.StartRoutine(manager.LoadingProcess({}, SceneType::MainScene, nullptr)); }
    // The message has an id and no body, which is enough to see where it is delivered.
    void Receive(EMsgType id) { manager.OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(int(id))); }

    Engine::TestWorld world;
    SystemManager& manager = *SystemManager::Instance();
    std::vector<std::shared_ptr<SubsystemBase>> kept;
    int timesReady = 0;
};

TEST_F(SystemManagerTest, ASceneGetsTheSubsystemsThatHaveAClass) {
    // No class belongs to the number 99, so it is passed over and the count stays at one.
    manager.OnSceneChangeStartSystem({SubsystemType::TableSystem, SubsystemType(99)});
    EXPECT_NE(manager.GetSubsystem(SubsystemType::TableSystem), nullptr);
    EXPECT_EQ(manager.TotalSystemCount(), 1);
    manager.OnSceneChangeShutdownSystem({SubsystemType::TableSystem});
    EXPECT_EQ(manager.TotalSystemCount(), 0);
}

TEST_F(SystemManagerTest, SubsystemsInitialiseAfterThoseThatTheyNeed) {
    // Attached before the subsystem it depends on, so the order of attachment alone would be the
    // wrong one.
    auto& items = Attach(SubsystemType::ItemSystem, {SubsystemType::TableSystem});
    auto& tables = Attach(SubsystemType::TableSystem);
    auto& mail = Attach(SubsystemType::MailSystem, {SubsystemType::ItemSystem});
    world.Step();
    EXPECT_THAT(tables.Heard(), IsEmpty()) << "nothing begins before a scene needs it";
    EnterScene();
    world.Step();
    // In the first frame only the tables can begin. In the second, items finds them ready, and
    // mail, attached after items, follows within the same frame.
    EXPECT_THAT(tables.Heard(), ElementsAre("init", "update"));
    EXPECT_THAT(items.Heard(), IsEmpty());
    EXPECT_FALSE(manager.IsAllSystemReady());
    world.Step();
    EXPECT_THAT(items.Heard(), ElementsAre("init", "update"));
    EXPECT_THAT(mail.Heard(), ElementsAre("init", "update")) << "one that follows is ready in the same frame";
    EXPECT_TRUE(manager.IsAllSystemReady());
    for (int frames = 0; frames < 3; ++frames) world.Step();
    // The ready event is fired once for the whole initialisation and not again in later frames,
    // which bring mail just one update each.
    EXPECT_EQ(timesReady, 1);
    EXPECT_THAT(mail.Heard(), ElementsAre("update", "update", "update"));
}

TEST_F(SystemManagerTest, TheFirstSubsystemOfATypeStays) {
    auto& first = Attach(SubsystemType::MailSystem);
    // The manager refuses this one; the reference stays good because the fixture keeps the object.
    auto& second = Attach(SubsystemType::MailSystem);
    EXPECT_EQ(manager.GetSubsystem(SubsystemType::MailSystem), &first);
    EXPECT_FALSE(second.IsAttached());
    EXPECT_THAT(world.complaints, Contains(HasSubstr("duplicated")));
}

/// A subsystem that needs another one to the last.
struct ClosingSubsystem : LocalSubsystem {
    using LocalSubsystem::LocalSubsystem;
    // The lookup goes through the manager, so the word heard tells whether the tables were still
    // registered at that moment.
    void OnDetached() override { Hear(GetOtherSystem(SubsystemType::TableSystem) ? "closes" : "is alone"); }
};

TEST_F(SystemManagerTest, SubsystemsFindEachOtherWhileAllEnd) {
    Attach(SubsystemType::TableSystem);
    auto& mail = Attach<ClosingSubsystem>(SubsystemType::MailSystem);
    // Each subsystem has to be told before any is removed. The tables were attached first, so
    // removing them one by one in that order would leave mail alone.
    manager.DetachAll();
    EXPECT_THAT(mail.Heard(), ElementsAre("closes"));
    EXPECT_EQ(manager.TotalSystemCount(), 0);
}

TEST_F(SystemManagerTest, ThePlayerIsAskedEveryTenSecondsOfAStandstill) {
    Attach(SubsystemType::TableSystem).isDone = false;
    EnterScene();
    world.Skip(20.5);
    EXPECT_FALSE(TakeMessageBox("SystemInitTooLong")) << "tables may take their time";

    // Waits for a ChatSystem that is not attached, so it can never begin, and unlike the tables it
    // does not get extra time.
    auto& mail = Attach(SubsystemType::MailSystem, {SubsystemType::ChatSystem});
    world.Skip(10);
    EXPECT_TRUE(TakeMessageBox("SystemInitTooLong"));
    // Taking the box does not restart the wait early: five seconds later there is none yet, after
    // ten there is the next.
    world.Skip(5);
    EXPECT_FALSE(TakeMessageBox("SystemInitTooLong"));
    world.Skip(5);
    EXPECT_TRUE(TakeMessageBox("SystemInitTooLong"));
    EXPECT_THAT(mail.Heard(), IsEmpty());

    bool hasGivenUp = false;
    EventSystem::Instance().RegisterListener<OnSystemInitTooLong>([&] { hasGivenUp = true; });
    MessageBoxManager::Instance()->lockShow = true;  // confirms at once
    // The box due in this span is confirmed without a player. Giving up fires the event and
    // detaches every subsystem, so the scene entered next has nothing to wait for and is ready
    // after one step.
    world.Skip(10.5);
    EXPECT_TRUE(hasGivenUp);
    EXPECT_EQ(manager.TotalSystemCount(), 0);
    EXPECT_FALSE(manager.IsAllSystemReady());
    EnterScene();
    world.Step();
    EXPECT_TRUE(manager.IsAllSystemReady());
}

TEST_F(SystemManagerTest, WithoutAConnectionNobodyIsAskedToGiveUpWhatNeedsOne) {
    // Cannot get ready without a connection, and the CountSystem below depends on it. Neither the
    // direct nor the indirect need may lead to the question.
    Attach<NetworkSubsystem>(SubsystemType::BuildingSystem);
    Attach(SubsystemType::CountSystem, {SubsystemType::BuildingSystem});
    EnterScene();
    world.Skip(20.5);
    EXPECT_FALSE(TakeMessageBox("SystemInitTooLong"));

    // A local subsystem that does not finish is a reason to ask, and ten seconds are enough for
    // it. Losing the connection must leave no such box behind.
    Attach(SubsystemType::MailSystem).isDone = false;
    world.Skip(10.5);
    manager.OnDisconnected(DisconnectReason::Network);
    EXPECT_FALSE(TakeMessageBox("SystemInitTooLong")) << "he reads of the connection instead";
}

TEST_F(SystemManagerTest, AToolsBattleWaitsForTheTablesAlone) {
    manager.SetIgnoreSubsystemReady(true);
    auto& tables = Attach(SubsystemType::TableSystem);
    // Neither one finishes. Only the tables are released later, and mail stays unfinished to the
    // end, which shows that it is not waited for.
    tables.isDone = Attach(SubsystemType::MailSystem).isDone = false;
    bool hasBegun = false;
    // The routine uses its captures through the closure object, so the lambda needs a name that
    // outlives it; a temporary called on the spot would leave them dangling.
    const auto enter = [&]() -> Engine::Routine {
        co_await manager.LoadingProcess({}, SceneType::BattleScene, nullptr);
        hasBegun = true;
    };
    world.StartRoutine(enter());
    world.Skip(30);
    EXPECT_FALSE(hasBegun);
    EXPECT_FALSE(TakeMessageBox("SystemInitTooLong"));
    tables.isDone = true;
    world.Skip(0.5);
    EXPECT_TRUE(hasBegun);
}

TEST_F(SystemManagerTest, AMessageGoesToTheSubsystemThatAskedForIt) {
    constexpr auto Response = EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE;
    auto& building = Attach<NetworkSubsystem>(SubsystemType::BuildingSystem);
    auto& mail = Attach<NetworkSubsystem>(SubsystemType::MailSystem);
    building.AddConcentratingMessage(Response);
    // The second claim on the same response is refused with a complaint. Detaching its owner must
    // then not remove the claim of the first.
    mail.AddConcentratingMessage(Response);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("has be register")));
    manager.Detach(SubsystemType::MailSystem);

    const std::string heard = "message " + std::to_string(int(Response));
    Receive(Response);
    EXPECT_THAT(building.Heard(), ElementsAre(heard)) << "the late claimant leaves the first one its messages";

    // Two requests for the same response open two masks, and each answer closes one of them.
    manager.ShowWaitingResponseMessageBox(Response);
    manager.ShowWaitingResponseMessageBox(Response);
    // The exception is caught and reported, and the answer still closes its mask; otherwise a
    // handler that throws would leave the screen covered.
    building.throws = true;
    Receive(Response);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("bad message")));
    EXPECT_THAT(OpenMasks(), ElementsAre("MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE"));
    manager.Detach(SubsystemType::BuildingSystem);
    building.Heard();
    // Nobody claims the response any more, yet it still closes the last mask.
    Receive(Response);
    EXPECT_THAT(building.Heard(), IsEmpty());
    EXPECT_THAT(OpenMasks(), IsEmpty());
}

TEST_F(SystemManagerTest, ARequestThatIsNeverAnsweredDoesNotBlockTheScreenForEver) {
    manager.ShowWaitingResponseMessageBox(EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE);
    // The masks are 25 seconds apart. Ten seconds later the first is 35 seconds old and gone,
    // while the second, only ten seconds old, remains: each one runs on its own time.
    world.Skip(25);
    manager.ShowWaitingResponseMessageBox(EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE);
    EXPECT_EQ(OpenMasks().size(), 2u);
    world.Skip(10);
    EXPECT_EQ(OpenMasks().size(), 1u);
    Receive(EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE);
    EXPECT_THAT(OpenMasks(), IsEmpty());
}

TEST_F(SystemManagerTest, ANewConnectionStartsTheInitialisationAnew) {
    auto& local = Attach(SubsystemType::TableSystem);
    auto& mail = Attach<NetworkSubsystem>(SubsystemType::MailSystem);
    // Set by hand, as no server answers here; the same is needed again after the new connection.
    mail.SetReady(true);
    EnterScene();
    world.Step();
    world.Step();
    EXPECT_EQ(timesReady, 1);

    manager.ShowWaitingResponseMessageBox(EMsgType::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE);
    mail.Heard();
    manager.OnDisconnected(DisconnectReason::User);
    EXPECT_THAT(mail.Heard(), ElementsAre("lost by User"));
    // Losing the connection takes readiness from the networked subsystem only. The mask goes as
    // well, since its answer can no longer arrive.
    EXPECT_FALSE(mail.IsReady());
    EXPECT_TRUE(local.IsReady());
    EXPECT_THAT(OpenMasks(), IsEmpty());

    manager.OnConnected();
    EXPECT_THAT(mail.Heard(), ElementsAre("connected"));
    // A new connection withdraws the readiness of the whole until the networked subsystem is ready
    // again, and then the event is fired a second time.
    EXPECT_FALSE(manager.IsAllSystemReady());
    mail.SetReady(true);
    world.Step();
    world.Step();
    EXPECT_EQ(timesReady, 2);
}

TEST_F(SystemManagerTest, AConnectionRightAfterTheInitialisationIsNotOverlooked) {
    Attach(SubsystemType::TableSystem);
    EnterScene();
    world.Step();
    ASSERT_TRUE(manager.IsAllSystemReady());
    // Comes in the very frame in which the initialisation ended, with no step between. The restart
    // must still be noticed, or the manager would stay unready.
    manager.OnConnected();
    world.Step();
    EXPECT_TRUE(manager.IsAllSystemReady());
}

TEST_F(SystemManagerTest, ThePlayerHearsWhyTheConnectionEnded) {
    struct Case {
        DisconnectReason reason;
        bool hasBox, keepsMask;
    };
    // A box and a kept mask exclude each other in each row: either the end is silent and the
    // screen stays covered, or the player gets a box on an uncovered screen.
    for (const Case& c :
         {Case{DisconnectReason::User, false, true}, Case{DisconnectReason::RetryConnection, false, true},
          Case{DisconnectReason::ForGameServer, false, true}, Case{DisconnectReason::Network, true, false},
          Case{DisconnectReason::TimeOut, true, false}, Case{DisconnectReason::KeepAliveFail, true, false},
          Case{DisconnectReason::KickedByOthers, true, false}, Case{DisconnectReason::LoginFailed, true, false},
          Case{DisconnectReason::ServerShutdown, true, false}, Case{DisconnectReason::Banned, true, false}}) {
        // Opened anew for each reason. Masks kept by the first three rows are still there when the
        // Network row begins, and that row expects none to be left.
        manager.ShowServerSyncLoadingMask("test");
        manager.OnDisconnected(c.reason);
        EXPECT_EQ(TakeMessageBox("OnDisconnected"), c.hasBox) << Core::EnumText(c.reason);
        EXPECT_EQ(!OpenMasks().empty(), c.keepsMask) << Core::EnumText(c.reason);
    }
}

TEST_F(SystemManagerTest, ThePauseOfTheApplicationReachesTheSubsystems) {
    auto& mail = Attach(SubsystemType::MailSystem);
    // Puts up the connection box first, so the test can see that the pause leaves it standing.
    manager.OnDisconnected(DisconnectReason::Network);
    world.SetPaused(true);
    EXPECT_THAT(mail.Heard(), ElementsAre("pause"));
    EXPECT_THAT(OpenMasks(), ElementsAre("SystemManager_Pause"));
    EXPECT_TRUE(TakeMessageBox("OnDisconnected")) << "without an account it is the only way on";
    world.SetPaused(false);
    EXPECT_THAT(mail.Heard(), ElementsAre("resume"));
    // Asks only for the pause mask to be gone, since resuming may have opened others.
    EXPECT_THAT(OpenMasks(), testing::Not(Contains("SystemManager_Pause")));
}

}  // namespace
}  // namespace Subsystems
