#include "views/badges/CountSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "alliance/GuildChangeEvents.h"
#include "alliance/GuildSystem.h"
#include "alliance/GuildTechSystem.h"
#include "app/subsystems/TestSubsystems.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/GuildEvents.h"
#include "events/properties/PropertyManager.h"
#include "social/ChatSystem.h"
#include "tables/TestConstants.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;

/// A subsystem without a server.
template <class T>
struct Local : T {
    // The empty hooks keep the subsystem's own handling out, so its state is just what a test
    // writes into it.
    void OnAttached() override {}
    void OnDetached() override {}
    void OnConnected() override {}
    void OnReceiveMessage(NetSystem::Message&) override {}
};

struct Guild : Local<GuildSystem> {
    // The amounts 3, 2 and 4 differ from each other, so a wrong total shows which part was left
    // out or added.
    void Join() {
        _guildInfo = std::make_shared<DetailGuildInfo>();
        _guildInfo->GuildPoint = 500;
        _guildInfo->ApplicationList.memberCount = 3;
        _guildInfo->GuildRelation.requestAlliesCount = 2;
        _helpInfo = std::make_shared<::HelpInfo>();
        _helpInfo->helpCount = 4;
    }
    // Drops the guild but keeps the help record with its 4, so a total of 0 afterwards has to come
    // from the absent guild.
    void Leave() { _guildInfo = nullptr; }
    using GuildSystem::_authorities;
    using GuildSystem::_guildGiftInfo;
};
struct Tech : Local<GuildTechSystem> {
    using GuildTechSystem::_donateResourceInfo;
    using GuildTechSystem::_enableDonate;
};
struct Chat : Local<ChatSystem> {
    using ChatSystem::_unReadCount;
};

struct Manager : Subsystems::TestManager {
    // A type that was not entered gives null, which is how a test plays a subsystem that is not
    // there yet.
    Subsystems::SubsystemBase* GetSubsystem(SubsystemType type) const override {
        const auto found = systems.find(type);
        return found == systems.end() ? nullptr : found->second;
    }
    std::map<SubsystemType, Subsystems::SubsystemBase*> systems;
};

class CountSystemTest : public testing::Test {
protected:
    CountSystemTest() {
        EventSystemEntry::Instance();
        TableManager::LoadParameters(tables, {{"MaxGuildContribution", "20"}});
        // The guild tech subsystem is left out on purpose; Start adds it, so that a test can try
        // InitProcess before everything is present.
        manager.systems = {{SubsystemType::BuildingSystem, &building},
                           {SubsystemType::GuildSystem, &guild},
                           {SubsystemType::RallySystem, &rallies},
                           {SubsystemType::ChatSystem, &chat}};
        counts.SetUsedSystem(&manager);
        counts.AttachToSystemManager();
    }
    void Start() {
        manager.systems[SubsystemType::GuildTechSystem] = &tech;
        ASSERT_TRUE(counts.InitProcess());
        Deliver();
    }
    // Runs two frames, so that totals and change notices that lag behind a count have arrived.
    void Deliver() {
        world.Step();
        world.Step();
    }
    template <class Event>
    void Happens(const Event& event) {
        // ForceNow delivers the event before the call returns, so the counts can be checked right
        // after it.
        EventSystem::Instance().SendEvent(event, EventSystem::ForceNow);
    }
    // Follows the property without a check, so it works just while the counter has its properties
    // registered, that is, not after detaching.
    static int Badge(PropertyKey key) { return PropertyManager::Instance().GetProperty<int>(key)->Value(); }

    // Members are destroyed from last to first: the counter goes before the subsystems and the
    // manager it reads, and the world goes last.
    Engine::TestWorld world;
    TableManager::TestTables tables;
    Manager manager;
    Subsystems::LocalSubsystem building{SubsystemType::BuildingSystem};
    Guild guild;
    RallySystem rallies;
    Chat chat;
    Tech tech;
    CountSystem counts;
};

TEST_F(CountSystemTest, CountsOnceEverybodyIsThere) {
    guild.Join();
    // Fails for want of the guild tech subsystem, and nothing is counted yet, although the guild
    // already has 500 points.
    EXPECT_FALSE(counts.InitProcess());
    EXPECT_EQ(counts.GuildPoint().Value(), 0);
    Start();
    EXPECT_EQ(counts.GuildPoint().Value(), 500);
    // The total is the 4 helps alone. The 3 applications and 2 alliance requests do not count for
    // a member without authority.
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 4);
    counts.DetachFromSystemManager();
    EXPECT_FALSE(PropertyManager::Instance().GetProperty<int>(PropertyKey::GuildEventCount));
}

TEST_F(CountSystemTest, ShowsOfficersWhatWaitsForThem) {
    guild.Join();
    Start();
    struct Case {
        EGuildAuthority authority;
        int verify, allies;
    };
    // With the right to verify, the officer's count is 3 and the total 4 + 3 = 7; with the right
    // to edit relations they are 2 and 6; with neither, 0 and 4.
    for (const Case& c : {Case{EGuildAuthority::eGA_VerifyApplication, 3, 0},
                          Case{EGuildAuthority::eGA_EditGuildRelation, 0, 2}, Case{EGuildAuthority::eGA_None, 0, 0}}) {
        guild._authorities = int(c.authority);
        // After this event even the total is right inside the call, whereas a rally event leaves
        // it for the next frame.
        Happens(RefreshAuthorityCountEvent::Allocate());
        EXPECT_EQ(Badge(PropertyKey::GuildVerify), c.verify);
        EXPECT_EQ(Badge(PropertyKey::AlliesRequest), c.allies);
        EXPECT_EQ(Badge(PropertyKey::GuildManagerCount), c.verify + c.allies);
        EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 4 + c.verify + c.allies);
    }
}

TEST_F(CountSystemTest, AddsUpWhatGoesOnInTheAlliance) {
    guild.Join();
    Start();
    for (int id = 0; const auto type :
                     {EGuildBattleType::eRallyAttack, EGuildBattleType::eTimeAttack, EGuildBattleType::eTimeDefence}) {
        const auto rally = std::make_shared<Wire::RallyInfo>();
        // Distinct ids make these three rallies and not updates of one. Attacks and defences count
        // alike.
        rally->id = ++id;
        rally->type = type;
        rallies.RallySet().Update(rally);
    }
    Happens(CreateRallyNotifyEvent::Allocate());
    EXPECT_EQ(Badge(PropertyKey::GuildBattle), 3);
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 4) << "the total follows in the next frame";
    Deliver();
    // The 4 helps and 3 rallies.
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 7);

    chat._unReadCount = 5;
    tech._enableDonate = true;
    tech._donateResourceInfo.count = 22;  // the limit was lowered meanwhile
    Happens(RecountGuildEventCount::Generate());
    EXPECT_EQ(counts.TechCount().Value(), -2);
    // The limit of 20 less 22 donations gives -2, and this goes into the total as it is: 4 helps +
    // 3 rallies + 5 unread messages - 2 = 10.
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 10);

    guild._guildGiftInfo = std::make_shared<GuildGiftInfo>(GuildGiftInfo{.unreceivedGiftCount = 6, .Level = 9});
    Happens(GiftInfoNotifyEvent::Allocate());
    EXPECT_EQ(counts.GuildGiftCount().Value(), 6);
    EXPECT_EQ(counts.GiftLevel().Value(), 9);

    guild.Leave();
    Happens(LevelGuildEvent::Allocate());
    // Without a guild the total is set to 0 and is not the sum of its parts: the rallies still
    // show 3, and the gift count keeps its 6.
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 0);
    EXPECT_EQ(counts.GuildBoardUnreadCount().Value(), 0);
    EXPECT_EQ(counts.GuildGiftCount().Value(), 6);
    EXPECT_EQ(Badge(PropertyKey::GuildBattle), 3);
}

TEST_F(CountSystemTest, ListensAnewAfterALostConnection) {
    guild.Join();
    Start();
    Happens(OnConnectionStateChangeEvent::Allocate(true, {}, {}, {}));
    EXPECT_TRUE(counts.IsReady());
    Happens(OnConnectionStateChangeEvent::Allocate(false, {}, {}, {}));
    EXPECT_FALSE(counts.IsReady());
    // After the loss the counter no longer hears the recount event, so the unread message does not
    // reach the badge.
    chat._unReadCount = 1;
    Happens(RecountGuildEventCount::Generate());
    EXPECT_EQ(counts.GuildBoardUnreadCount().Value(), 0);

    Start();
    int changes = 0;
    const auto listener = counts.GuildBoardUnreadCount().AddValueChangeListener([&] { ++changes; });
    Happens(RecountGuildEventCount::Generate());
    Deliver();
    // InitProcess has now succeeded twice on the same object, and one recount must still give a
    // single notice.
    EXPECT_EQ(changes, 1);
}

}  // namespace
