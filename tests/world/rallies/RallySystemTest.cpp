/*
 * Plays rallies and reinforcements between a server and the clients of Ann and Bob, with Cid as
 * target or attacker. A request leaves through one client's systems, settling lets answers and
 * notices arrive, and finishing a leg moves time to the next change. The tests then compare the
 * clients' lists and hints with the server's troops, garrisons and mails. Two tests pass
 * hand-written notices to Ann's client instead. Recorders are set up before the action they listen
 * to, since they gather events as these come.
 */
#include "events/catalogue/RallyEvents.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/TwoFleets.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallyItemInfo.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Calls without a client named, such as Rallies() or Fleets(), are for Ann's; Bob's is always
// named.
class RallySystemTest : public TwoFleets {
protected:
    static RallySystem& Rallies() { return Get<RallySystem>(); }
    RallySystem& BobsRallies() { return bob.Get<RallySystem>(); }

    /// Against Cid. Answers its id.
    int Call(RallySystem& leader) {
        leader.RequestCreateRally(300, FleetOf({{Battleship, 10}, {Carrier, 10}}).ToTroopMemberInfo(),
                                  CapitalOf(Cid()).Point());
        SettleBoth();
        // The leader's client learns of the rally only from the server, so this works after
        // settling. If the call is refused because a rally exists, the id is that of the older
        // one.
        return leader.RallySet().GetCanJoinAttackRallyData()->id;
    }
    // The target is left empty, because the rally's id alone says where to go.
    void Join(FleetSystem& member, int rallyId, const Fleet& fleet = FleetOf({{Destroyer, 20}, {Submarine, 20}})) {
        Order(member, ETroopType::eRALLY, Target(), fleet, rallyId);
    }
    /// Cid has no client.
    void CidAttacks(Player& victim, const char* ships) {
        // The request is written as text and handed straight to the server's rule. Doubled braces
        // are plain ones to the formatter; {0} takes the ships and {1} the id of the victim's
        // capital.
        const auto request = Parsed<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>(Core::Format(
            "troop {{ type: 1 member {{ fleet {{ {0} }} }} destination {{ id: {1} }} }}", ships, CapitalOf(victim).id));
        Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE response;
        // ASSERT_EQ returns from this helper alone, so it must stay void, and a failure does not
        // stop the calling test.
        ASSERT_EQ(Rules::All().requests.at(&request->Type()).apply(Cid(), *request, &response),
                  EErrorCode::eEC_Success);
        // The rule was applied without the usual way of a request, so the new troop is shown to
        // the clients by hand.
        ShowTroop(TroopsOf(Cid()).back());
        SettleBoth();
    }
};

TEST_F(RallySystemTest, WhoseAllianceEndsWhileTheyLoadIsNotToldAgainAndAgain) {
    Rallies().RequestRallyInfo();
    SettleBoth();
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Guild_NotJoinGuild);
    // The refusal arrives but puts no hint on the screen, so repeated loading does not repeat a
    // message.
    EXPECT_EQ(NewHint(), "");
}

TEST_F(RallySystemTest, ARallyGathersSetsOutAsOneFightsAndDisperses) {
    Ally();
    const auto& phases = Record<UpdateRallyStateNotifyEvent>([](auto& event) { return event.RallyStatus; });
    const int id = Call(BobsRallies());
    EXPECT_EQ(NewHint(), "Bob calls for a rally.");
    Join(Fleets(), id);
    FinishLeg();
    EXPECT_THAT(NewHint(), HasSubstr("rally"));
    const RallyItemInfo shown(Rallies().RallySet().GetRallyData(id));
    EXPECT_EQ(shown.BattleMode, BattleMode::RallyAttack);
    // Bob's 10 + 10 and Ann's 20 + 20 make 60.
    EXPECT_EQ(shown.GetArmyCountWithMaxCount(), "60/1,020");
    EXPECT_EQ(shown.GetPlayerCountAndMaxCount(), "2/10");
    EXPECT_EQ(shown.GetEnemyCount(), "1");
    EXPECT_EQ(shown.GetEnemyTargetName(), "Cid");

    // Even the leader cannot sail while the rally gathers. Once that is over Ann is refused for
    // another reason: she is a member, not the leader.
    BobsRallies().RequestMarchRally(id);
    SettleBoth();
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Troop_InvalidStatus) << "it still gathers";
    FinishLeg();
    Rallies().RequestMarchRally(id);
    SettleBoth();
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Guild_NoAuthority);
    BobsRallies().RequestMarchRally(id);
    SettleBoth();
    ExpectAgreement();
    EXPECT_EQ(FirstTroop()->Type, ETroopType::eRALLY_ATTACK_PLAYER);
    // The rally's waiting time now stands for the voyage, so it must match the leg of the leader's
    // troop.
    EXPECT_EQ(Rallies().RallySet().GetRallyData(id)->waitingTime, TroopsOf(Bob()).at(0).Leg()->duration.Value());
    // On the map the fleets have become one troop, with the leader's part first.
    ASSERT_THAT(Kingdom::Of(server).All().troops, SizeIs(1));
    EXPECT_THAT(
        Each(Kingdom::Of(server).All().troops[0]->subTroops, [](auto& one) { return std::string(one.playerName); }),
        ElementsAre("Bob", "Ann"));

    FinishLeg();
    EXPECT_THAT(phases, ElementsAre(1, 3, 2));
    EXPECT_EQ(Rallies().RallySet().GetAttackCount() + BobsRallies().RallySet().GetAttackCount(), 0);
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_BattleReport).at(0)->battleReport->battleReportDetail, SizeIs(3));
    // After the fight the single troop has split again, one for each player, and both leave the
    // map when they are home.
    EXPECT_THAT(Kingdom::Of(server).All().troops, SizeIs(2));
    FinishLeg();
    FinishLeg();
    EXPECT_THAT(Kingdom::Of(server).All().troops, IsEmpty());
}

TEST_F(RallySystemTest, ARallyWhoseLeaderSaysNothingSetsOutByItself) {
    Ally();
    Call(Rallies());
    FinishLeg();
    // The first leg ends the gathering and the second the time the leader has to give the order.
    // Nobody gives it, and the fleet is under way all the same.
    FinishLeg();
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eAPPROACHING);
}

TEST_F(RallySystemTest, ARallyAgainstANewFriendEndsBeforeItSails) {
    Ally();
    const int id = Call(Rallies());
    // Cid was a proper target when the rally was called and joins the alliance afterwards, so the
    // target has to be looked at again before sailing. Ann's fleet is then free and the rally
    // gone.
    AdmitToAlliance(*AllianceOf(Ann()), Cid());
    FinishLeg();
    FinishLeg();
    EXPECT_FALSE(FirstTroop());
    EXPECT_FALSE(Rallies().RallySet().IsContainsRally(id));
}

TEST_F(RallySystemTest, TheLeaderSendsMembersHomeOrCallsItAllOff) {
    Ally();
    const int id = Call(Rallies());
    // A second rally is refused, and the first goes on with the id taken above.
    Call(Rallies());
    EXPECT_THAT(NewHint(), HasSubstr("already"));
    Join(bob.Get<FleetSystem>(), id, FleetOf({{Destroyer, 5}}));
    FinishLeg();
    const auto& recalled = Record<RecallRallyResponseEvent>();
    Rallies().RequestRecallRally(id, Bob().Id());
    SettleBoth();
    EXPECT_EQ(recalled.size(), 1u);
    // Only the leader's own troop is left after Bob's was sent home, and Bob's client knows it
    // too.
    EXPECT_THAT(BobsRallies().RallySet().GetRallyData(id)->oursideTroop, SizeIs(1));

    Join(bob.Get<FleetSystem>(), id, FleetOf({{Destroyer, 5}}));
    server.Jump(std::chrono::seconds(8));  // as long takes its way back
    // Recalling the leader's own troop, with the rally's id, ends the rally for everyone, not just
    // for her.
    Fleets().RecallTroop(FirstTroop()->TroopID, id);
    SettleBoth();
    EXPECT_FALSE(FirstTroop());
    EXPECT_FALSE(Rallies().RallySet().IsContainsRally(id) || BobsRallies().RallySet().IsContainsRally(id));
    for (const auto& [troop, fleet] : bob.Get<FleetSystem>().TroopGroupInst().TroopDict)
        EXPECT_EQ(fleet->Status, ETroopStatus::eRETURNING) << "nobody waits for the rally any more";
    ExpectAgreement();
}

TEST_F(RallySystemTest, AFullRallyTellsWhatRoomIsLeft) {
    Ally();
    const int id = Call(BobsRallies());
    // The limit is changed on the server's record. Bob's 20 ships leave room for 3 of 23, and
    // later for none of 20, so Ann's 40 are refused twice.
    FindCampaign(server, id)->maxArmySize = 23;
    const auto& rooms = Record<TroopMaxUnionArmySizeEvent>([](auto& event) { return event.FleetSize; });
    const auto& finished = Record<CreateTroopFinishedEvent>();
    Join(Fleets(), id);
    FindCampaign(server, id)->maxArmySize = 20;
    Join(Fleets(), id);
    EXPECT_EQ(NewHint(), "This rally is full.");
    // Each refusal tells the room that is left, and neither order counts as finished.
    EXPECT_THAT(rooms, ElementsAre(3, 0));
    EXPECT_THAT(finished, IsEmpty());
}

TEST_F(RallySystemTest, ReinforcementsStayFightAndAreSentHome) {
    Ally();
    Order(bob.Get<FleetSystem>(), ETroopType::eREINFORCE, CapitalOf(Ann()), FleetOf({{Battleship, 10}}));
    FinishLeg();
    ASSERT_THAT(Rallies().reinforceInfos, SizeIs(1));
    EXPECT_EQ(CapitalOf(Ann()).capital->garrisonArmySize, 10);
    StayAWhile();
    // The list must come back from the server after a new connection, not only from the notice of
    // the arrival.
    Reconnect();
    EXPECT_EQ(Rallies().reinforceInfos.at(0)->playerName, "Bob");

    CidAttacks(Ann(), "nShipId: 201 nCount: 3");
    EXPECT_THAT(NewHint(), HasSubstr("attack"));
    const RallyItemInfo defence(
        Rallies().RallySet().GetRallyList(GuildBattleType::SingleDefense, GuildBattleType::RallyDefense).at(0));
    // Only Bob's 10 ships are counted, but two players, as Ann defends too. No maximum of players
    // is shown for a defence.
    EXPECT_EQ(defence.GetArmyCountWithMaxCount(), "10/1,000");
    EXPECT_EQ(defence.GetPlayerCountAndMaxCount(), "2");
    EXPECT_TRUE(defence.IsJoinRally(Ann().Id()));
    FinishLeg();
    EXPECT_EQ(Rallies().RallySet().GetDefenceCount(), 0);
    EXPECT_THAT(MailsOf(Bob(), EMailType::eMailType_BattleReport), SizeIs(1));
    // Winning does not send the helpers home: Bob's troop stays until Ann asks for it to go.
    EXPECT_EQ(FirstTroop(bob.Get<FleetSystem>())->Status, ETroopStatus::eARRIVED);

    ProfileOf(Bob()).Name = "Robert";
    NotifyMemberChanged(Bob());
    SettleBoth();
    // The request goes by name, taken from Ann's list, so Bob's troop must still be found after he
    // was renamed.
    Rallies().RequestRepatriateReinforcement(Rallies().reinforceInfos.at(0)->playerName);
    SettleBoth();
    EXPECT_THAT(Rallies().reinforceInfos, IsEmpty());
    EXPECT_EQ(CapitalOf(Ann()).capital->garrisonArmySize, 0);
    ExpectAgreement();
}

TEST_F(RallySystemTest, ReinforcingAPortLogsNoErrorAndWorkersStayOnItsList) {
    Ally();
    Command("pm addship 501 5");
    Order(Fleets(), ETroopType::eREINFORCE, CapitalOf(Bob()), FleetOf({{Worker, 5}}));
    // Checked right after the order, so that a complaint from the sending itself is seen before
    // any battle.
    EXPECT_THAT(Complaints(), testing::Not(testing::Contains(HasSubstr("can't find"))));
    FinishLeg();
    CidAttacks(Bob(), "nShipId: 201 nCount: 1");
    FinishLeg();
    // The fight must not strike the workers from the list of those who reinforce the port.
    ASSERT_THAT(BobsRallies().reinforceInfos, SizeIs(1));
    EXPECT_EQ(BobsRallies().reinforceInfos[0]->army->fleets.at(0)->shipId, Worker);
}

TEST_F(RallySystemTest, AFullGarrisonIsForetoldAndTurnsTheTroopAway) {
    Ally();
    MapBuilding fort;
    fort.buildingId = 100002;
    fort.packGuildId = AllianceIdOf(Ann());
    const Target target = Place(fort);
    // 20 + 20 + 10 ships fill the fort's garrison to its last place.
    Order(bob.Get<FleetSystem>(), ETroopType::eREINFORCE, target,
          FleetOf({{Destroyer, 20}, {Submarine, 20}, {Carrier, 10}}));
    FinishLeg();
    EXPECT_EQ(target.building->reinforceSize, 50);
    // Ann's client has to load this part of the map first, as the warning below depends on the
    // garrison it knows.
    Get<WorldMapSystem>().RequestWorldMapData({Kingdom::Id, target.place.x, target.place.y});
    Settle();
    Order(Fleets(), ETroopType::eREINFORCE, target, FleetOf({{Destroyer, 1}}));
    // The hint only foretells the outcome. The single destroyer still sails, and it is turned back
    // on arrival.
    EXPECT_THAT(NewHint(), HasSubstr("full"));
    FinishLeg();
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eRETURNING);
}

TEST_F(RallySystemTest, ReinforcementsAreMatchedByNameAndThenByOwner) {
    for (const char* const packet : {R"(playerName: "A" army { u64PlayerId: 1 })",
                                     R"(playerName: "B" army { u64PlayerId: 2 })", R"(playerName: "C")"})
        Hear(*Parsed<Wire::MSG_GS2CL_ADD_REINFORCEMENT_NOTIFY>("reinforcement { " + std::string(packet) + " }"));
    const auto names = [] {
        return Each(Rallies().reinforceInfos, [](auto& one) { return std::string(one.playerName); });
    };
    // No entry is called Z, so the player's id decides and B goes, although the names differ.
    Hear(*Parsed<Wire::MSG_GS2CL_REMOVE_REINFORCEMENT_NOTIFY>(R"(playerName: "Z" playerId: 2)"));
    // Neither name nor owner matches here, and the update adds no new entry.
    Hear(*Parsed<Wire::MSG_GS2CL_UPDATE_REINFORCEMENT_NOTIFY>(
        R"(reinforcement { playerName: "Z" army { fleets {} } })"));
    EXPECT_THAT(names(), ElementsAre("A", "C"));
    // An update whose army has no fleets left takes the entry away. C has no army at all and is
    // not touched.
    Hear(*Parsed<Wire::MSG_GS2CL_UPDATE_REINFORCEMENT_NOTIFY>(R"(reinforcement { playerName: "A" army {} })"));
    EXPECT_THAT(names(), ElementsAre("C"));
}

TEST_F(RallySystemTest, AnAttackIsAnnouncedOnceAndByWhomItIsAimedAt) {
    struct Case {
        int type;
        const char *side, *hint;
    };
    // The id is declared once for the loop and rises with each case, so every case is a new rally
    // to the client. Type 3 is announced for Ann, for Bob and for building 100002, type 1 for that
    // building but not for Bob, and type 2 not even for Ann.
    for (int id = 0;
         const Case& c : {Case{3, R"(name: "Ann")", "Ann, a rally"}, Case{3, R"(name: "Bob")", "against Bob"},
                          Case{3, "type: 1 worldBuildingId: 100002", "target of a rally"},
                          Case{1, "type: 1 worldBuildingId: 100002", "under attack"}, Case{1, R"(name: "Bob")", ""},
                          Case{1, "type: 1 worldBuildingId: 7", ""}, Case{2, R"(name: "Ann")", ""}}) {
        const auto notice = Parsed<Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY>(
            Core::Format("rally {{ id: {0} type: {1} ourside {{ {2} }} }}", ++id, c.type, c.side));
        Hear(*notice);
        const std::string hint = NewHint();
        // Every text contains the empty one, so HasSubstr alone would let an unwanted hint pass.
        EXPECT_EQ(hint.empty(), *c.hint == 0) << id;
        EXPECT_THAT(hint, HasSubstr(c.hint)) << id;
        // The same notice again finds the rally known, and nothing is announced a second time.
        Hear(*notice);
        EXPECT_EQ(NewHint(), "");
    }
}

}  // namespace
}  // namespace Standin
