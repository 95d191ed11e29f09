/*
 * Follows robots through drops, refused logins and orders on the map, and then tests the start of
 * subsystems without any robot. Faults are planted beforehand for one kind of message, or the
 * connection is cut from the server's side, and the world is run until the robot has reacted. The
 * waits are chosen just below and just above the robots' time limits, so changing such a limit
 * means changing the numbers here. The last test builds a manager by hand and needs neither scene
 * nor server.
 */
#include "alliance/system/GuildSystem.h"
#include "events/catalogue/SubsystemEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/MessageIds.h"
#include "tools/robots/RobotScene.h"
#include "tools/robots/world/GuildModules.h"
#include "tools/robots/world/MarchSteps.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/sync/WorldMapSystem.h"

namespace {

using NetSystem::DisconnectReason;
using Standin::Fault;
using testing::IsEmpty;

class RobotLife : public RobotScene {
protected:
    // Waits in either direction, for a login or for a drop, and watches the first robot only.
    bool UntilConnected(bool isConnected = true) {
        return world.PumpUntil([&] { return Robot().connected() == isConnected; });
    }
    /// Pooled objects that somebody holds: listeners, timers, wrappers, modules.
    static std::map<std::string, int> Lent() {
        std::map<std::string, int> lent;
        // Five allocated and three free make two lent. Pools with nothing lent are left out, so
        // the maps of two moments are equal even if idle pools were added in between.
        for (const auto& pool : Utility::MemoryManagement::ObjectPoolManager::Instance().GetPools())
            if (const int count = pool->AllocateCount() - pool->FreeCount()) lent[pool->TypeName()] = count;
        return lent;
    }
    // Clearing first means that Sent tells of this order alone.
    void Focus(WorldMapPosition place) {
        requests.clear();
        Robot().SendPMCommand(Core::Format("focustarget {0} {1}", place.x, place.y));
        Settle();
    }
};

TEST_F(RobotLife, ADropLeavesNothingBehindAndOnlyTheLimitBringsItBack) {
    LogIn();
    EXPECT_EQ(Robot().Manager()->TotalSystemCount(), 24);
    Root().TryDisconnect();
    Pass(1);
    // The baseline follows a full round of login and disconnect, so whatever such a round keeps
    // for good is already counted.
    const auto before = Lent();

    LogIn();
    // The module's request gets no answer, so the cut comes while it is still waiting, and what it
    // holds for the answer must be given back too.
    server.Spoil(Wire::MSG_CL2GS_GUILD_GET_RANDOM_LIST_REQUEST::Schema.messageId, Fault::Silent);
    EXPECT_TRUE(Attempt<GuildJoinModule>());
    server.Cut(OnServer());
    ASSERT_TRUE(UntilConnected(false));
    Pass(30);
    EXPECT_FALSE(Robot().connecting());
    EXPECT_TRUE(Robot().disconnectReason());
    EXPECT_EQ(Lent(), before);

    RobotUnit::s_ReconnectLimit() = 1;
    Robot().TryReLogin();
    // With a limit of 1 the first cut leads to waiting and a new connection within three seconds;
    // the second cut exceeds the limit and the robot stays out.
    for (const bool comesBack : {true, false}) {
        ASSERT_TRUE(UntilConnected());
        server.Cut(OnServer());
        ASSERT_TRUE(UntilConnected(false));
        EXPECT_EQ(Robot().nowStateName() == "WaitForReconnect", comesBack);
        Pass(3);
        EXPECT_EQ(Robot().connected() || Robot().connecting(), comesBack);
    }
}

TEST_F(RobotLife, ALoginThatHangsOrIsRefusedAtOnceBeginsAnewAfterTwentySeconds) {
    // The refusal leaves the login hanging. After 19 seconds it still does; 19 + 1.5 = 20.5 are
    // past the limit, and the new login gets through.
    server.Spoil(int(EMsgType::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST), Fault::Refuse);
    Root().CreateALotRobot();
    Pass(19);
    EXPECT_EQ(Robot().nowStateName(), "Logining");
    Pass(1.5);
    EXPECT_TRUE(UntilConnected());

    // This login fails at once, yet the robot still counts as connecting at 10 seconds and tries
    // again only after twenty. The corrected account is picked up by that attempt, within 10 + 11
    // = 21 seconds.
    Robot().account = "no number";
    Robot().TryReLogin();
    Pass(10);
    EXPECT_TRUE(Robot().connecting());
    Robot().account = std::to_string(FirstAccount);
    Pass(11);
    EXPECT_TRUE(UntilConnected());
}

TEST_F(RobotLife, ABusyServerIsAskedForTheViewAgain) {
    LogIn();
    const WorldMapPosition home = MarchSteps::HomeOf(*Robot().Manager());
    server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), Fault::Busy);
    // The place asked for lies 200 along x from home; after the busy answer the last position is
    // home again.
    Get<WorldMapSystem>().RequestWorldMapData({home.k, home.x + 200, home.y});
    Settle();
    EXPECT_EQ(Get<WorldMapSystem>().LastPosition(), home);
}

TEST_F(RobotLife, AFocusAttacksStrangersReinforcesAlliesAndEndsWithoutItsTile) {
    using March = Wire::MSG_CL2GS_CREATE_TROOP_REQUEST;
    LogIn(2);
    const WorldMapPosition home = MarchSteps::HomeOf(*Robot().Manager()),
                           other = MarchSteps::HomeOf(*Robot(1).Manager());
    // An order to its own home sends no march.
    Focus(home);
    EXPECT_THAT(Sent<March>(), IsEmpty());

    server.Spoil(March::Schema.messageId, Fault::Refuse);
    Focus(other);
    ASSERT_EQ(Sent<March>().size(), 1);
    EXPECT_EQ(Sent<March>()[0]->troop->type, ETroopType::eATTACK_PLAYER);
    EXPECT_TRUE(Get<WorldMapSystem>().WorldMapInfo().IsInViewPort(home.x, home.y));

    // While it waits for a tile that never comes, it takes no second order.
    server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), Fault::Refuse);
    Focus({home.k, home.x + 300, home.y});
    Focus(other);
    EXPECT_THAT(Sent<March>(), IsEmpty());
    // This outlasts the wait for the missing tile, after which the robot takes orders again.
    Pass(21);
    server.Spoil(March::Schema.messageId, Fault::Refuse);
    Focus(other);
    EXPECT_EQ(Sent<March>().size(), 1);

    // The alliance is made directly on the server, and the robot logs in again before it gets the
    // order. The same target as before then gets reinforcement instead of an attack.
    AdmitToAlliance(FoundAlliance(OnServer(1), "Tide", "TID"), OnServer());
    Robot().TryReLogin();
    ASSERT_TRUE(UntilConnected());
    Settle();
    Focus(other);
    ASSERT_EQ(Sent<March>().size(), 1);
    EXPECT_EQ(Sent<March>()[0]->troop->type, ETroopType::eREINFORCE);
}

TEST(RobotManager, InitialisesInTheOrderOfAttachingAndComplainsEveryTenSeconds) {
    // Its start finishes only when the test says so, and it may depend on one other subsystem.
    struct Slow : Subsystems::SubsystemBase {
        Slow(SubsystemType id, std::optional<SubsystemType> needed) : SubsystemBase(id) {
            if (needed) AddDependencySubsystemId(*needed);
        }
        void OnAttached() override {}
        void OnDetached() override {}
        bool DoInitProcess() override { return isDone; }
        bool isDone = true;
    };
    Engine::TestWorld world;
    const auto manager = RobotConnectionWraper::Allocate("127.0.0.1", "1", "9");
    // The event system must be set before a listener can be registered through the manager.
    manager->SetUsedEventSystem(CommonUtility::EventSystem::EventSystem::Allocate());
    int announcements = 0;
    manager->usedEventSystem()->RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([&] { ++announcements; });
    const auto needed = std::make_shared<Slow>(SubsystemType::ItemSystem, std::nullopt);
    needed->isDone = false;
    // The dependent one is attached before the one it needs, so the order of attaching runs
    // against the dependency.
    manager->Attach(std::make_shared<Slow>(SubsystemType::ShipSystem, SubsystemType::ItemSystem));
    manager->Attach(needed);
    manager->TransferToInGame();
    world.Skip(25);
    // In 25 seconds complaints fall due at 10 and at 20, for two unfinished subsystems: 2 * 2 = 4.
    // The exchange also empties the list.
    EXPECT_EQ(std::exchange(world.complaints, {}).size(), 4);

    needed->isDone = true;
    world.Step();
    // The dependent one has its turn first and finds the other unfinished, so one step readies
    // only one of them. The announcement comes once, when both are ready.
    EXPECT_EQ(manager->ReadySystemCount(), 1);
    world.Skip(1);
    EXPECT_EQ(manager->ReadySystemCount(), 2);
    EXPECT_EQ(announcements, 1);
}

}  // namespace
