/*
 * Checks the numbers that CountSystem works out from alliance, chat and rally data and publishes
 * as properties for badges. The fixture wires it to local subsystems through a small manager; a
 * test fills their data, sends an event that is handled at once, and reads the badges. Start has
 * to run before anything is counted, because it adds the one subsystem that is missing. Some
 * totals follow only in a later frame, which Deliver provides.
 */
#include "alliance/system/CountSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "alliance/GuildChangeEvents.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/TestSubsystems.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/GuildEvents.h"
#include "events/properties/PropertyManager.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "social/chat/ChatSystem.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;

/// A subsystem without a server.
template <class T>
struct Local : T {
    // With these four hooks emptied, attaching, connecting or an arriving message sets nothing
    // going in the subsystem, so its data is what the test puts there.
    void OnAttached() override {}
    void OnDetached() override {}
    void OnConnected() override {}
    void OnReceiveMessage(NetSystem::Message&) override {}
};

/// Records with the ids from 1 up.
template <class Record, class Id>
std::vector<std::shared_ptr<Record>> Numbered(int count, Id Record::*id) {
    // The member pointer picks the field that gets the number: for a count of 3 and
    // &Wire::VerifyPlayerData::u64PlayerId, the records have the player ids 1, 2 and 3.
    std::vector<std::shared_ptr<Record>> records;
    for (int i = 1; i <= count; ++i) (*records.emplace_back(std::make_shared<Record>())).*id = i;
    return records;
}

struct Guild : Local<GuildSystem> {
    // The amounts all differ (500 points, 3 applicants, 2 invitations, 4 calls for help), so a
    // wrong sum shows which part went astray.
    void Join() {
        _guildInfo = std::make_shared<DetailGuildInfo>();
        _guildInfo->GuildPoint = 500;
        _guildInfo->MembersInfo().AddMember(std::make_shared<Wire::GuildMemberData>());
        for (const auto& applicant : Numbered(3, &Wire::VerifyPlayerData::u64PlayerId))
            _guildInfo->ApplicationList().Add(applicant);
        for (const auto& relation : Numbered(2, &Wire::GuildRelation::packGuildId)) {
            relation->beInvited = true;
            _guildInfo->GuildRelation().Load(relation);
        }
        _helpInfo = std::make_shared<::HelpInfo>();
        for (const auto& help : Numbered(4, &Wire::GuildHelpSchedule::helpId)) _helpInfo->AddMemberHelp(help);
    }
    // Needs Join first, since it writes into _guildInfo. Neither this position nor the member
    // added there is given an id, so both keep their default.
    void HoldRights(EGuildAuthority rights) {
        Wire::GuildPosition position;
        position.flag = rights;
        _guildInfo->MembersInfo().GuildAuthority.Load(position);
    }
    void GetGifts(int count, int level) {
        Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE list;
        list.level = level;
        list.gift = Numbered(count, &Wire::GuildGift::index);
        for (const auto& gift : list.gift) {
            gift->state = EGuildGiftState::eNotRewarded;
            gift->deadline = 100;
        }
        // Server time is set before the gifts are loaded, so their deadline of 100 is measured
        // against a fixed moment and not the machine's clock.
        Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart, 0, false);
        _guildGift = std::make_shared<::GuildGiftInfo>();
        _guildGift->Load(list);
    }
    // Only _guildInfo goes. Help and gifts stay in the object, so a total that falls to 0
    // afterwards does so for want of a guild and not because the lists are empty.
    void Leave() { _guildInfo = nullptr; }
};
struct Chat : Local<ChatSystem> {
    using ChatSystem::_unReadCount;
};

struct Manager : Subsystems::TestManager {
    // A type without an entry yields nullptr, which is how a test lets a subsystem be missing.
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
        // GuildTechSystem has no entry until Start adds it, so InitProcess fails before that.
        manager.systems = {{SubsystemType::BuildingSystem, &building},
                           {SubsystemType::PlayerSystem, &player},
                           {SubsystemType::GuildSystem, &guild},
                           {SubsystemType::RallySystem, &rallies},
                           {SubsystemType::ChatSystem, &chat}};
        guild.SetUsedSystem(&manager);
        counts.SetUsedSystem(&manager);
        counts.AttachToSystemManager();
    }
    void Start() {
        manager.systems[SubsystemType::GuildTechSystem] = &tech;
        // A failure here leaves only Start; the calling test goes on.
        ASSERT_TRUE(counts.InitProcess());
        Deliver();
    }
    // Two frames, because the total may follow a frame after the part that changed.
    void Deliver() {
        world.Step();
        world.Step();
    }
    template <class Event>
    void Happens(const Event& event) {
        // ForceNow runs the listeners before SendEvent returns, so a test can read the result
        // without a frame in between.
        EventSystem::Instance().SendEvent(event, EventSystem::ForceNow);
    }
    // The property must exist, as it is dereferenced unchecked; once counts is detached,
    // GetProperty yields null for GuildEventCount.
    static int Badge(PropertyKey key) { return PropertyManager::Instance().GetProperty<int>(key)->Value(); }

    // The order of these members matters: counts is last and so destroyed first, while the manager
    // and the subsystems it uses still exist.
    Engine::TestWorld world;
    Manager manager;
    Subsystems::LocalSubsystem building{SubsystemType::BuildingSystem};
    PlayerSystem player;
    Guild guild;
    RallySystem rallies;
    Chat chat;
    Local<GuildTechSystem> tech;
    CountSystem counts;
};

TEST_F(CountSystemTest, CountsOnceEverybodyIsThere) {
    guild.Join();
    EXPECT_FALSE(counts.InitProcess());
    EXPECT_EQ(counts.GuildPoint().Value(), 0);
    Start();
    EXPECT_EQ(counts.GuildPoint().Value(), 500);
    // These are the four calls for help. Applicants and invitations are left out because he holds
    // no right to deal with them.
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
    for (const Case& c : {Case{EGuildAuthority::eGA_VerifyApplication, 3, 0},
                          Case{EGuildAuthority::eGA_EditGuildRelation, 0, 2}, Case{EGuildAuthority::eGA_None, 0, 0}}) {
        guild.HoldRights(c.authority);
        Happens(RefreshAuthorityCountEvent::Allocate());
        EXPECT_EQ(Badge(PropertyKey::GuildVerify), c.verify);
        EXPECT_EQ(Badge(PropertyKey::AlliesRequest), c.allies);
        EXPECT_EQ(Badge(PropertyKey::GuildManagerCount), c.verify + c.allies);
        // The calls for help count for everybody: the total is 4 + 3 = 7 with the right to verify,
        // 4 + 2 = 6 with the right to edit relations, and 4 with neither.
        EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 4 + c.verify + c.allies);
    }
}

TEST_F(CountSystemTest, AddsUpWhatGoesOnInTheAlliance) {
    guild.Join();
    Start();
    for (int id = 0; const auto type :
                     {EGuildBattleType::eRallyAttack, EGuildBattleType::eTimeAttack, EGuildBattleType::eTimeDefence}) {
        const auto rally = std::make_shared<Wire::RallyInfo>();
        rally->id = ++id;
        rally->type = type;
        rallies.RallySet().Update(rally);
    }
    Happens(CreateRallyNotifyEvent::Allocate());
    EXPECT_EQ(Badge(PropertyKey::GuildBattle), 3);
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 4) << "the total follows in the next frame";
    Deliver();
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 7);

    chat._unReadCount = 5;
    // This event brings the total up to date without a frame: 4 calls for help, 3 rallies and 5
    // unread messages make 12.
    Happens(RecountGuildEventCount::Generate());
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 12);

    guild.GetGifts(6, 9);
    Happens(GiftInfoNotifyEvent::Allocate());
    EXPECT_EQ(counts.GuildGiftCount().Value(), 6);
    EXPECT_EQ(counts.GiftLevel().Value(), 9);

    guild.Leave();
    Happens(LevelGuildEvent::Allocate());
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 0);
    EXPECT_EQ(counts.GuildBoardUnreadCount().Value(), 0);
    // Leaving clears the total and the unread count, but the gift and rally counts keep their last
    // values.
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
    // The unread message must go unnoticed, because the system stopped listening when the
    // connection was lost.
    chat._unReadCount = 1;
    Happens(RecountGuildEventCount::Generate());
    EXPECT_EQ(counts.GuildBoardUnreadCount().Value(), 0);

    Start();
    int changes = 0;
    const auto listener = counts.GuildBoardUnreadCount().AddValueChangeListener([&] { ++changes; });
    Happens(RecountGuildEventCount::Generate());
    Deliver();
    // One recount makes one change, although the system has been started twice by now.
    EXPECT_EQ(changes, 1);

    Happens(OnConnectionStateChangeEvent::Allocate(false, {}, {}, {}));
    guild.Leave();
    // No LevelGuildEvent tells of the loss this time. Starting again has to notice it and bring
    // the old total down to 0.
    Start();
    EXPECT_EQ(Badge(PropertyKey::GuildEventCount), 0) << "he was expelled while he was away";
}

}  // namespace
