/*
 * Plays alliance research with two clients, the player's own and Bob's: requests go out, time is
 * pumped until the answers are in, and cached state, events and badge are compared with the
 * expected numbers. Later numbers in a test build on its earlier donations, so the order of steps
 * matters. The last test needs no alliance and feeds hand-written messages to the client.
 */
#include "alliance/TwoBuilders.h"
#include "alliance/research/GuildTechEvent.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class GuildTechSystemTest : public TwoBuilders {
protected:
    // Packs an event into one number: 21 is TechEvent 2 with IsSender set, and 10 is TechEvent 1
    // without it.
    static int Kind(GuildTechEvent& event) { return int(event.TechEvent) * 10 + event.IsSender; }
    static int Badge() {
        auto& properties = CommonUtility::EventSystem::PropertyManager::Instance();
        return properties.GetProperty<int>(PropertyObserve::PropertyKey::GuildTechCount)->Value();
    }
    // The gold comes first because the donation is paid from it. One request with these arguments
    // is enough for level 1.
    void ReachFirstLevel() {
        Grant({{GoldItem, 400}});
        Research().RequestDonateGold(CombinedArms, 0, true);
        Wait(1);
    }
};

TEST_F(GuildTechSystemTest, DonationsRaiseALevelThatCountsHalfWithoutItsTower) {
    Ally();
    const float usual = Bonus();
    ReachFirstLevel();
    EXPECT_EQ(Research().GuildTech().GetTotalLevelByGroup(2), 1);
    EXPECT_EQ(Research().DonateGoldInfo().count, 20);
    EXPECT_EQ(Gulls().Data().guildPoint, 500);
    EXPECT_FLOAT_EQ(Bonus(), usual + 0.01f);

    // The tower is raised before the fort so that both states show: 0.01 while the tower is
    // inactive, then the full 0.02.
    Raise(Gulls(), AttackTower);
    EXPECT_FLOAT_EQ(Research().GuildTech()[CombinedArms], 0.01f) << "the tower is not active";
    Raise(Gulls(), Fort);
    EXPECT_FLOAT_EQ(Research().GuildTech()[CombinedArms], 0.02f);
    Research().RequestGuildTech();
    Wait(1);
    StayAWhile();
    Reconnect();
    ExpectSameWorks();
    // Bob leaves first, so the player is the last one in when he goes himself. His bonus falls
    // back to the usual one, but the count of his donations stays at 20.
    bob.Get<GuildSystem>().RequestLevelGuild();
    Wait(1);
    Get<GuildSystem>().RequestLevelGuild();
    Wait(1);
    EXPECT_NEAR(Bonus(), usual, 1e-6);
    EXPECT_EQ(Research().DonateGoldInfo().count, 20);
}

TEST_F(GuildTechSystemTest, CountersRunOutRecoverAndAreReset) {
    Ally();
    Grant({{Food, 30'000}});
    EXPECT_EQ(Badge(), 20);
    const auto& events = Record<GuildTechEvent>(&Kind);
    Research().RequestDonateResource(RallySignals, 0, false);
    Wait(1);
    EXPECT_THAT(events, ElementsAre(21, 0));
    EXPECT_EQ(Badge(), 19);
    Research().RequestDonateResource(RallySignals, 1, false);
    Wait(1);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_GuildTech_InvalidTechLevel);
    // The first request takes the 19 donations that are left, so the second finds none. With the
    // single one before, 20 donations make the energy of 200, which is 10 for each.
    for (int times = 0; times < 2; ++times) Research().RequestDonateResource(RallySignals, 0, true);
    Wait(1);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_GuildTech_InsufficientDonateCount);
    EXPECT_EQ(Research().GuildTech().Get(RallySignals)->energy, 200);
    Wait(2400);
    EXPECT_EQ(Badge(), 2);

    const auto& reset = Record<GuildTechEvent>(&Kind);
    const auto gold = Me().Gold().Value();
    Research().ResetDonateGoldTime();
    Research().ResetDonateResourceTime();
    Wait(1);
    EXPECT_THAT(reset, ElementsAre(21, 41));
    EXPECT_EQ(Badge(), 20);
    EXPECT_EQ(Me().Gold().Value(), gold - 50);
}

TEST_F(GuildTechSystemTest, WhoChangesHisAllianceWaitsADay) {
    Ally();
    Get<GuildSystem>().RequestAbdicate(Bob().Id());
    const int id = Gulls().Id();
    Get<GuildSystem>().RequestLevelGuild();
    SettleBoth();
    Get<GuildSystem>().RequestJoinGuild(id);
    SettleBoth();
    EXPECT_FALSE(Research().EnableDonate());
    NewHint();
    ReachFirstLevel();
    EXPECT_EQ(Refusal(), EErrorCode::eEC_GuildTech_InvalidJoinTime);
    EXPECT_NE(NewHint(), "");
    // This is 5 seconds short of the 86,400 in a day, so the badge still shows 0. The 6 that pass
    // afterwards cross that border.
    JumpBy(86'395);
    Research().RequestGuildTech();  // timers count frames, which a jump does not lengthen
    Settle();
    EXPECT_EQ(Badge(), 0);
    Pass(6, 0.25);
    EXPECT_EQ(Badge(), 20);
}

TEST_F(GuildTechSystemTest, ThePriorityNeedsItsRight) {
    Ally();
    const auto& events = Record<GuildTechEvent>(&Kind);
    std::vector<int> bobsEvents;
    bob.bus->RegisterListener<GuildTechEvent>([&](GuildTechEvent& event) { bobsEvents.push_back(Kind(event)); });
    // Bob asks first and lacks the right. Had his wish been granted, both recordings would hold a
    // second event.
    bob.Get<GuildTechSystem>().RequestSetPriority(RallySignals);
    Research().RequestSetPriority(Strongholds);
    SettleBoth();
    EXPECT_THAT(events, ElementsAre(11));
    EXPECT_THAT(bobsEvents, ElementsAre(10));
    EXPECT_EQ(bob.Get<GuildTechSystem>().MajorTechId(), Strongholds);
}

TEST_F(GuildTechSystemTest, HalfOfAWholeNumberIsCutAndBadRecordsArePassedOver) {
    // Two of the five records count: the first 300005 with level 3 and 300004 with level 1,
    // together 4. The id 7, the repeated 300005 and the level 6 of 300003 bring the three
    // complaints.
    Hear(*Parsed<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>(
        "nResult: 1 donateResourceCountInfo {} donateGoldCountInfo {} technologies { techId: 7 }"
        "technologies { techId: 300005 level: 3 } technologies { techId: 300005 level: 5 }"
        "technologies { techId: 300003 level: 6 } technologies { techId: 300004 level: 1 }"));
    EXPECT_THAT(Complaints(), SizeIs(3));
    EXPECT_EQ(Me().GetAbilityIntValue(313, 0), 1);
    EXPECT_EQ(Research().GuildTech().GetTotalLevel(), 4);

    const auto& events = Record<GuildTechEvent>();
    Hear(*Parsed<Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY>("tech { techId: 300005 level: 99 }"));
    Settle();
    EXPECT_THAT(events, IsEmpty());
    EXPECT_EQ(Research().GuildTech().Get(Strongholds)->level, 3);
}

}  // namespace
}  // namespace Standin
