// One game of two whole clients in the shared world, first as allies and then as enemies. After each step both must
// know what the server knows.

#include "alliance/TwoBuilders.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatSystem.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailSystem.h"
#include "world/alerts/AlertSystem.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

/// The parameter says whether both connections break after each step.
class WorldGameTest : public TwoBuilders, public testing::WithParamInterface<bool> {
protected:
    // One step of the game. It lets both clients settle, expects that nothing was refused, and
    // compares them with the server. When the parameter is true it breaks both connections and
    // compares again, so what the clients learnt while connected and what they hold after coming
    // back must both agree with the server.
    void Play(const char* step, const std::function<void()>& play) {
        SCOPED_TRACE(step);
        // Each step builds on the state that earlier ones left, so after a first failure the
        // others are skipped and the log ends at the step that broke. HasFailure also counts
        // failed EXPECTs.
        if (HasFailure()) return;
        play();
        SettleBoth();
        EXPECT_EQ(Refusal(), EErrorCode::eEC_Success);
        ExpectAllTheSame();
        if (!GetParam()) return;
        CutBoth();
        ExpectAllTheSame();
    }
    // Plays leg after leg until neither Ann nor Bob has troops under way, so it covers the way out
    // and the way back. A fatal failure in a leg returns from here, which also keeps the loop from
    // running on without end.
    void BringAllHome() {
        while (!TroopsOf(Ann()).empty() || !TroopsOf(Bob()).empty()) ASSERT_NO_FATAL_FAILURE(FinishLeg());
    }
    MailModel::Groups BobsMail(MainSystemMailType tab) {
        MailModel::Groups groups;
        bob.Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(tab, groups);
        return groups;
    }
    // Finds the tab from the type of mail, and then counts the groups of that type in Bob's
    // client, not the single mails within them.
    int BobsReports(EMailType type) {
        return int(std::ranges::count(BobsMail(MailData::GetMainType(type)), type, &MailGroupInfo::MailType));
    }

private:
    void ExpectAllTheSame() {
        ExpectAgreement();
        ExpectSameWorks();
        ExpectSameStanding(Ann(), Get<GuildSystem>());
        ExpectSameStanding(Bob(), bob.Get<GuildSystem>());
    }
    // Compares gold first, and then the alliance. The ASSERT must precede the reads of GuildInfo:
    // once it holds, a player with an alliance on the server is known to have one in the client
    // too. Without an alliance on either side there is nothing more to compare.
    static void ExpectSameStanding(Player& player, GuildSystem& guild) {
        EXPECT_EQ(guild.GetOtherSystem<PlayerSystem>()->Gold().Value(), ProfileOf(player).Gold);
        const Alliance* const alliance = AllianceOf(player);
        ASSERT_EQ(guild.IsJoinGuild(), alliance != nullptr);
        if (!alliance) return;
        EXPECT_EQ(guild.GuildInfo()->GuildPoint, alliance->Data().guildPoint);
        EXPECT_EQ(guild.GuildInfo()->MembersInfo().MemberList.size(), alliance->Members().size());
    }
};

TEST_P(WorldGameTest, BothClientsAgreeWithTheServerAfterEachStep) {
    // These references are taken once and used in later steps, also after cuts, so the test relies
    // on the systems outliving a reconnect.
    GuildSystem &annsGuild = Get<GuildSystem>(), &bobsGuild = bob.Get<GuildSystem>();
    FleetSystem& bobsFleets = bob.Get<FleetSystem>();
    Play("found an alliance", [&] {
        Grant({{GoldItem, 1000}});
        GuildInfo gulls;
        gulls.Name = "Gulls";
        gulls.ShortName = "GULL";
        annsGuild.RequestCreateGuild(gulls);
    });
    Play("join", [&] { bobsGuild.RequestJoinGuild(Gulls().Id()); });
    // Declared outside the steps because two of them share it: one finds the job and asks for help
    // with it, the next reads how much the help has cut off.
    std::shared_ptr<Job> upgrade;
    Play("ask for help", [&] {
        BuildRequestResult result{};
        ASSERT_TRUE(Port().SendUpgradeBuilding(HeadquartersSpace, result));
        // The server must have handled the upgrade before its newest job can be read as this one.
        Settle();
        upgrade = JobsOf(Ann()).back();
        annsGuild.RequestRegisterGuildHelp(upgrade->uId);
    });
    Play("help", [&] {
        bobsGuild.RequestDoHelp();
        // Play settles only after the step's body has ended, so a body that checks a result has to
        // settle first.
        SettleBoth();
        EXPECT_GT(upgrade->truncation, 0);
    });
    Play("donate", [&] { Research().RequestDonateGold(CombinedArms, 0, true); });
    Play("build", [&] {
        EXPECT_EQ(Build(Fort, Site(Fort)), EErrorCode::eEC_Success);
        Buildings().RequestBuild(AttackTower, Site(AttackTower).x, Site(AttackTower).y, true, 100);
        SettleBoth();
        JumpBy(5001);
        SettleBoth();
        // The donation was made in the step before. Reading its effect from Bob's client shows
        // that it has reached the other member as well.
        EXPECT_FLOAT_EQ(bob.Get<GuildTechSystem>().GuildTech()[CombinedArms], 0.02f);
    });
    Play("chat", [&] {
        AnnAsks<ChatChangeChannelEvent>(ChatSystem::ChannelType::Guild);
        AnnAsks<ChatMessageEvent>(ChatSystem::ChannelType::Guild, "Ahoy", nullptr);
    });
    Play("write", [&] {
        // Checked one step after sending, so in the run with cuts the message must also survive
        // the reconnect. ElementsAre accepts exactly one "Ahoy", so a message that came back twice
        // would fail.
        EXPECT_THAT(Each(bob.Get<ChatSystem>().ChatModelInst().GuildChatList, &ChatData::Content), ElementsAre("Ahoy"));
        AnnAsks<MailSendMessageEvent>(std::make_shared<MailGroupInfo>("Bob", "Bob", EMailType::eMailType_Player, 0),
                                      "Send ships");
    });
    Play("reinforce", [&] {
        const auto threads = BobsMail(MainSystemMailType::Message);
        EXPECT_EQ(std::ranges::count_if(threads, [](auto& one) { return one->Name == "Ann"; }), 1);
        Order(bobsFleets, ETroopType::eREINFORCE, CapitalOf(Ann()), FleetOf({{Destroyer, 10}}));
        // One leg brings Bob's ships to Ann and leaves them there. The next step needs them in
        // place, so BringAllHome would be wrong here.
        FinishLeg();
    });
    Play("send them back", [&] {
        EXPECT_THAT(Get<RallySystem>().reinforceInfos, SizeIs(1));
        Get<RallySystem>().RequestRepatriateAllReinforcement();
        SettleBoth();
        BringAllHome();
    });
    Play("call a rally", [&] {
        Get<RallySystem>().RequestCreateRally(300, FleetOf({{Battleship, 10}}).ToTroopMemberInfo(),
                                              CapitalOf(Cid()).Point());
    });
    Play("join it", [&] {
        const auto rally = bob.Get<RallySystem>().RallySet().GetCanJoinAttackRallyData();
        // Bob has to find the rally in his own client. Without this check, reading its id below
        // would go through an empty result.
        ASSERT_TRUE(rally);
        Order(bobsFleets, ETroopType::eRALLY, Target(), FleetOf({{Carrier, 10}}), rally->id);
    });
    Play("fight it", [&] {
        BringAllHome();
        // Ships of two players fight together, yet Cid gets a single report.
        EXPECT_THAT(MailsOf(Cid(), EMailType::eMailType_BattleReport), SizeIs(1));
    });
    // From here on Bob has no alliance, and the same two clients go on as opponents. For him the
    // comparison now ends after the check that both sides know of none.
    Play("leave", [&] { bobsGuild.RequestLevelGuild(); });
    Play("fire a weapon", [&] {
        constexpr int Harming = 100001, Antimatter = 35;
        const Square near = Kingdom::Of(server).FreePlaceNear({230, 200, 2});
        // The server moves Bob's capital to the very square that the weapon is fired at below. The
        // report of the hit is looked for at the start of the next step.
        Kingdom::Of(server).MoveCapital(Bob(), near.x, near.y, {});
        Command("pm weapondebug 1");
        Grant({{Antimatter, 100}});
        Get<WorldWeaponSystem>().RequestUseWarWeapon(Harming, near.x, near.y);
    });
    Play("attack", [&] {
        EXPECT_EQ(BobsReports(EMailType::eMailType_WarWeaponReport), 1);
        Order(Fleets(), ETroopType::eATTACK_PLAYER, CapitalOf(Bob()), FleetOf({{Submarine, 5}, {Carrier, 5}}));
    });
    Play("be attacked", [&] {
        AlertState alert{};
        // The call fills in the state, so it must stand left of the comparison. It is asked while
        // the attack is still on its way; once the troops are home, the alert has to be gone.
        EXPECT_TRUE(bob.Get<AlertSystem>().HasAlertState(alert) && alert == AlertState::Attack);
        // Counted before the fight, since Bob may hold reports from the rally already. The step
        // asks for one more, not for a fixed number.
        const int reports = BobsReports(EMailType::eMailType_BattleReport);
        BringAllHome();
        EXPECT_FALSE(bob.Get<AlertSystem>().HasAlertState(alert));
        EXPECT_EQ(BobsReports(EMailType::eMailType_BattleReport), reports + 1);
    });
}

// Plays the whole game twice, with false for unbroken connections and with true for cuts after
// each step.
INSTANTIATE_TEST_SUITE_P(WithAndWithoutCuts, WorldGameTest, testing::Bool());

}  // namespace
}  // namespace Standin
