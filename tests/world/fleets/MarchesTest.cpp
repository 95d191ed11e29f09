// Each kind of march, from its order to its homecoming.

#include "items/ItemSystem.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/rules/social/Replays.h"
#include "tools/standin/rules/world/Buffs.h"
#include "world/alerts/AlertSystem.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/TwoFleets.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Adds aliens, the skill to hunt them and items used on a troop to the two fleets. Some helpers
// change the server's records directly, so a client learns of such a change only through a notice
// or a new login.
class MarchesTest : public TwoFleets {
protected:
    using enum ETroopType;

    Target PlaceAlien(int hitPoints) {
        MapAlien alien;
        alien.alienId = 101;
        alien.restHp = hitPoints;
        // The alien's time runs out 3600 after the server's present time, well after the marches
        // that are sent against it.
        alien.finishTimeOffset = server.WireTime() + 3600;
        return Place(alien);
    }
    void LearnToHunt() {
        // The technology is written straight into Ann's record on the server, and the reconnect
        // makes her client load it. Without it the server refuses her attacks on aliens.
        Ann().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.push_back(10030301);
        Reconnect();
    }
    /// On Ann's first troop.
    void UseOnTroop(int itemId) {
        Grant({{itemId, 1}});
        const auto request = Parsed<Wire::MSG_CL2GS_USE_ITEM_REQUEST>(
            Core::Format("itemId: {0} amount: 1 parameters {{ iParams: {1} u64iParams: {2} }}", itemId,
                         FirstTroop()->TroopID, Ann().Id()));
        Send(request);
        SettleBoth();
    }
    // Dead ships are left out, so the sum drops only by what a battle destroys for good. Damaged
    // ones still count.
    static std::int64_t AllShipsOf(Player& player) {
        std::int64_t count = 0;
        for (const auto state : {EArmyState::eIdle, EArmyState::eOutside, EArmyState::eDamaged})
            count += CountOf(ShipsIn(player, state));
        return count;
    }
};

TEST_F(MarchesTest, AGathererFillsItsHoldsAndTheNoticesComeInOrder) {
    const Target farm = PlaceFarm(1000);
    Kingdom::Of(server).Watch(Ann(), 190, 190);
    std::vector<int> notices;
    server.mayNotify = [&](const Protocol::Object& notice) {
        const int id = notice.Type().messageId;
        // Notes the ids from 13800 to 13899 and two others, and returns true so that the notices
        // still reach the clients.
        if (id / 100 == 138 || id == 10717 || id == 10719) notices.push_back(id);
        return true;
    };
    const auto& added = Record<TroopAddedEvent>();
    const auto& removed = Record<TroopRemovedEvent>();
    Order(Fleets(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 20}}));
    // Taking the list and leaving it empty gives each leg its own sequence, so a late or repeated
    // notice shows up in the leg where it happens.
    EXPECT_THAT(std::exchange(notices, {}), ElementsAre(13807, 10719));
    EXPECT_EQ(Fleets().WalkingTroopCount(), 1);
    EXPECT_FALSE(Fleets().GetArrivedTroopByPosition(farm.place.x, farm.place.y, eGATHER_RESOURCE));
    FinishLeg();
    EXPECT_THAT(std::exchange(notices, {}), ElementsAre(13836, 13808, 10719, 13833));
    ASSERT_THAT(farm.field->miners, SizeIs(1));
    // The hold sets the limit: 20 destroyers at 30 each take 600 of the 1000, and 400 stay in the
    // field.
    EXPECT_EQ(farm.field->miners[0]->max_amount, 600);
    FinishLeg();
    EXPECT_THAT(std::exchange(notices, {}), ElementsAre(13836, 13808, 13833, 10719));
    EXPECT_EQ(farm.field->amount, 400);
    EXPECT_THAT(farm.field->miners, IsEmpty());

    Grant({{Food, 1'000'000}});  // so that none grows
    // Read after the grant, so that the difference at the homecoming is the cargo of 600 alone.
    const std::int64_t food = AmountOf(Ann(), Currency::Food);
    FinishLeg();
    EXPECT_THAT(notices, ElementsAre(13836, 13809, 10717));
    EXPECT_EQ(Get<PlayerSystem>().FoodRes().Value(), food + 600);
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_ResourceReport), SizeIs(1));
    // The troop changed its status several times on the way, but over the whole march it was added
    // once and removed once.
    EXPECT_EQ(added.size(), 1u);
    EXPECT_EQ(removed.size(), 1u);
    // The function writes to a local list, so it must be taken off the server before that list
    // goes out of scope.
    server.mayNotify = nullptr;
}

TEST_F(MarchesTest, AGathererThatIsRecalledBringsWhatItHas) {
    const Target farm = PlaceFarm(1000);
    Order(Fleets(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 20}}));
    FinishLeg();
    const int speed = farm.field->miners.at(0)->speed;
    server.Jump(std::chrono::seconds(100));
    EXPECT_TRUE(Fleets().RecallArrivedTroop(farm.place.x, farm.place.y, eGATHER_RESOURCE));
    SettleBoth();
    // After 100 seconds the field has lost about 100 times the speed. One second's yield is
    // allowed either way, because the recall need not fall on an exact second.
    EXPECT_NEAR(farm.field->amount, 1000 - 100 * speed, speed);
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eRETURNING);
    ExpectAgreement();
}

TEST_F(MarchesTest, TheStrongerGathererTakesTheField) {
    const Target farm = PlaceFarm(5000);
    // Bob settles in the field first with only 2 destroyers, so that Ann's larger fleet meets a
    // holder whom it can drive out.
    Order(bob.Get<FleetSystem>(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 2}}));
    FinishLeg();
    Order(Fleets(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 20}, {Battleship, 10}}));
    AlertState state{};
    EXPECT_TRUE(bob.Get<AlertSystem>().HasAlertState(state));
    EXPECT_EQ(state, AlertState::Conflict);
    FinishLeg();
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eARRIVED);
    EXPECT_EQ(FirstTroop(bob.Get<FleetSystem>())->Status, ETroopStatus::eRETURNING);
    EXPECT_THAT(Each(farm.field->miners, [](auto& miner) { return std::string(miner.name); }), ElementsAre("Ann"));
    // The warning was about Ann's approach, so it must go once her fleet has arrived.
    EXPECT_FALSE(bob.Get<AlertSystem>().HasAlertState(state));
}

TEST_F(MarchesTest, ABuffThatEndsWhileItsOwnerIsAwayCountsInNoLaterBattle) {
    constexpr int FiercerAttacks = 14001;
    const Target farm = PlaceFarm(100'000);
    // Cid's troop is raised on the server directly and set on its course, as no client of his
    // takes part.
    const PlayerTroop miners =
        RaiseTroop(Cid(), eGATHER_RESOURCE, *Parsed<Wire::TroopMemberInfo>("fleet { nShipId: 401 nCount: 10 }"), 0);
    SetCourse({miners}, farm);
    FinishLeg();
    ASSERT_TRUE(miners.IsStationed());
    // The buff lasts 1 second and is over before Ann's destroyer arrives. Nobody is logged in for
    // Cid to notice that, so the server has to check it when the battle starts.
    StartBuff(Cid(), FiercerAttacks, 1);
    Order(Fleets(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 1}}));
    FinishLeg();
    const auto reports = MailsOf(Cid(), EMailType::eMailType_BattleReport);
    ASSERT_THAT(reports, SizeIs(1));
    const auto& defender = *FindReplay(server, reports[0]->battleReport->n64BattleId)->allArmy.at(0)->army;
    // The plain value from the table is expected. Buff 14001 would have raised it by a tenth.
    EXPECT_EQ(defender.fleets.at(0)->attack, TableManager::ShipSettings::Get(Battleship)->Attack);
}

TEST_F(MarchesTest, AnAttackIsSeenComingFoughtAndReportedToBoth) {
    Command("pm addship 401 400");
    Give(Bob(), {{Metal, 1'000'000}});
    const FleetShip stack{Battleship, 100};
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Bob()), FleetOf({stack, stack, stack}));
    AlertSystem::Packets coming;
    ASSERT_TRUE(bob.Get<AlertSystem>().GetPacketsByType(eATTACK_PLAYER, coming));
    EXPECT_EQ(coming.at(0)->senderName, "Ann");
    EXPECT_EQ(coming[0]->senderPower, Fleets().TroopPower());

    // Read just before the battle, as the loot in both reports is compared with what Bob has lost
    // since then.
    const std::int64_t metal = AmountOf(Bob(), Currency::Metal);
    FinishLeg();
    EXPECT_FALSE(bob.Get<AlertSystem>().GetPacketsByType(eATTACK_PLAYER, coming));
    EXPECT_THAT(ShipsIn(Bob(), EArmyState::eIdle), IsEmpty());
    // Bob starts with 60 ships. A fifth of them, 12, is destroyed, and the other 48 are damaged,
    // so none is left idle.
    EXPECT_EQ(AllShipsOf(Bob()), 48) << "a fifth is gone, the others are damaged";
    const auto& figures = Bob().Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>();
    EXPECT_EQ(figures.beKilledShipCount, 12u);
    EXPECT_EQ(figures.beDamagedShipCount, 48u);
    EXPECT_LT(AmountOf(Bob(), Currency::Metal), metal);
    for (Player* const player : {&Ann(), &Bob()}) {
        const auto mails = MailsOf(*player, EMailType::eMailType_BattleReport);
        ASSERT_THAT(mails, SizeIs(1));
        const Wire::BattleReport& report = *mails[0]->battleReport;
        EXPECT_EQ(report.winCamp, 0);
        // Both players get the same outcome, in which camp 0 is the attacker and the winner. Only
        // their own camp differs: 0 for Ann and 1 for Bob.
        EXPECT_EQ(report.campType, player == &Ann() ? 0 : 1);
        EXPECT_EQ(report.resourceAmount.at(1), metal - AmountOf(Bob(), Currency::Metal));
        const auto replay = FindReplay(server, report.n64BattleId);
        ASSERT_TRUE(replay);
        EXPECT_EQ(replay->allArmy.at(0)->n64BattleId, report.n64BattleId) << "the way back from it to the report";
        EXPECT_GT(replay->versionNumber, 1) << "that of the content; no client would play any other";
        // The report counts the ships put out of action, so it says 60 here, although only 12 of
        // them are lost for good.
        EXPECT_EQ(report.battleReportDetail.at(0)->fleetDetail.at(0)->destroyFleet, 60);
        EXPECT_GT(report.burningOffsetTime, 0);
        EXPECT_GT(report.castleDefence.at(1), 0);
        EXPECT_GT(report.ammoCount.at(0), 0);
    }
    FinishLeg();
    EXPECT_EQ(NewHint(), "Your fleet is back from its attack.");
}

TEST_F(MarchesTest, ALongBattleTakesARoundInEachStepAndTheNextAttackerWaits) {
    // Moving ships from dead to idle is how the tests hand a player more of them. Cid needs these
    // 200 so that the battle lasts for several rounds.
    MoveShips(Cid(), {{Battleship, 200}}, EArmyState::eDead, EArmyState::eIdle);
    Command("pm addship 401 300");
    const FleetShip stack{Battleship, 100};
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({stack, stack}));
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({stack}));
    server.Jump(std::chrono::minutes(1));
    for (int round = 0; round < 2; ++round) server.Step();
    // The server is held still, so that the battle stays undecided while the recall of the waiting
    // troop goes through.
    server.isPaused = true;
    const auto troops = TroopsOf(Ann());
    ASSERT_EQ(troops.at(0)->status, ETroopStatus::eBATTLE);
    Settle();
    Fleets().RecallTroop(troops.at(1)->id, 0);
    Settle();
    // The entries of the list follow the live troops, so this one shows the new status without
    // being fetched again.
    EXPECT_EQ(troops[1]->status, ETroopStatus::eRETURNING);
    server.isPaused = false;
    FinishLeg();
    const auto reports = MailsOf(Cid(), EMailType::eMailType_BattleReport);
    // The second attacker turned back before its turn came, so only the first one's battle is
    // reported.
    ASSERT_THAT(reports, SizeIs(1));
    EXPECT_TRUE(FindReplay(server, reports[0]->battleReport->n64BattleId));
    EXPECT_GT(ShipsIn(Ann(), EArmyState::eDamaged)[Battleship], 0);
}

TEST_F(MarchesTest, TheMapShowsTheLossesOfABattleAndTheGateThatBurnsAfterIt) {
    const Target port = CapitalOf(Cid());
    MoveShips(Cid(), {{Battleship, 200}}, EArmyState::eDead, EArmyState::eIdle);
    // The client asks for the map around the port, so that it has the port's entry when the gate
    // is read below.
    Get<WorldMapSystem>().RequestWorldMapData({Kingdom::Id, port.place.x, port.place.y});
    Command("pm addship 401 300");
    std::vector<std::int64_t> afloat;
    // Each notice of the battle adds one total, the ships of both sides together, so the list
    // shows how the battle went over time.
    server.mayNotify = [&afloat](const Protocol::Object& notice) {
        if (const auto* const battle = dynamic_cast<const MapBattle*>(&notice)) {
            std::int64_t& ships = afloat.emplace_back();
            for (const auto& unit : battle->combatUnit)
                for (const auto& fleet : unit->army->fleets) ships += fleet->fleetSize;
        }
        return true;
    };
    const FleetShip stack{Battleship, 100};
    Order(Fleets(), eATTACK_PLAYER, port, FleetOf({stack, stack, stack}));
    FinishLeg();
    EXPECT_THAT(afloat, SizeIs(testing::Gt(3u)));
    // Ships only drop out during a battle, so no total may be larger than the one before it. Equal
    // neighbours are allowed.
    EXPECT_TRUE(std::ranges::is_sorted(afloat, std::greater())) << testing::PrintToString(afloat);

    // Looks the port up anew on each call, since the state of the gate changes between the checks.
    const auto gate = [&] { return Get<WorldMapSystem>().WorldMapInfo().GetCapitalInfoByAreaObjId(port.id).GateState; };
    EXPECT_EQ(gate(), EGateState::eBurning);
    // Burning gives way to recovering and that to full, with two hours allowed for each change.
    // The server has to make these changes without a client of Cid's.
    for (const EGateState next : {EGateState::eRecovering, EGateState::eFull}) {
        server.Jump(std::chrono::hours(2));
        Pass(2);
        EXPECT_EQ(gate(), next) << "Cid is away";
    }
}

TEST_F(MarchesTest, ABeatenAttackerBringsNothingHome) {
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({{Destroyer, 1}}));
    FinishLeg();
    EXPECT_EQ(MailsOf(Cid(), EMailType::eMailType_BattleReport).at(0)->battleReport->winCamp, 1);
    // The beaten troop still travels home, but with no ship able to fight and no cargo.
    EXPECT_EQ(Fleets().TroopShipCount(), 0);
    EXPECT_THAT(TroopsOf(Ann()).at(0)->cargos, IsEmpty());
    FinishLeg();
    // The lost destroyer comes back damaged and is not destroyed.
    EXPECT_EQ(ShipsIn(Ann(), EArmyState::eDamaged)[Destroyer], 1);
}

TEST_F(MarchesTest, WorkersSailAlongButNeverFight) {
    Command("pm addship 401 300");
    Command("pm addship 501 20");
    MoveShips(Cid(), {{Worker, 7}}, EArmyState::eDead, EArmyState::eIdle);
    const FleetShip workers{Worker, 20}, stack{Battleship, 100};
    struct Case {
        const char* name;
        Fleet fleet;
        bool wins, isFought;
    };
    // The order of the cases matters. The first meets Cid's starting ships, the second beats them,
    // and the last two find only his workers. A side without fighting ships loses without a
    // battle, so there is no replay, and an attacker with nothing but workers loses even to
    // workers.
    for (const Case& c : {Case{"alone at a defended port", FleetOf({workers}), false, false},
                          Case{"on both sides", FleetOf({workers, stack, stack, stack}), true, true},
                          Case{"alone at a port of workers", FleetOf({workers}), false, false},
                          Case{"the only defenders", FleetOf({{Destroyer, 1}}), true, false}}) {
        SCOPED_TRACE(c.name);
        // The box is emptied so that the first report found below belongs to this case.
        Cid().Kept<MailBox>().mails.clear();
        Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), c.fleet);
        FinishLeg();
        const Wire::BattleReport& report = *MailsOf(Cid(), EMailType::eMailType_BattleReport).at(0)->battleReport;
        EXPECT_EQ(report.winCamp == 0, c.wins);
        EXPECT_EQ(bool(FindReplay(server, report.n64BattleId)), c.isFought);
        FinishLeg();
        // The same counts after all four cases show that workers are neither lost nor damaged,
        // whether they attack or defend.
        EXPECT_EQ(ShipsIn(Ann(), EArmyState::eIdle)[Worker], 20);
        EXPECT_EQ(ShipsIn(Cid(), EArmyState::eIdle)[Worker], 7);
        EXPECT_THAT(Complaints(), IsEmpty());
    }
}

TEST_F(MarchesTest, AComposedGatheringFleetTakesWorkersAndIsDrivenOffUnharmed) {
    Command("pm addship 501 20");
    Fleet fleet;
    ASSERT_TRUE(Fleets().GenerateFleet(fleet, 4000, FleetSystem::SortSetting::CapacityHigh, FleetSystem::NoShipLimit));
    // The load of 4000 is met by the 20 workers alone, so no other ship is added.
    ASSERT_TRUE(fleet.Compare(FleetOf({{Worker, 20}})));
    const Target farm = PlaceFarm(100'000);
    Order(Fleets(), eGATHER_RESOURCE, farm, fleet);
    FinishLeg();
    Order(bob.Get<FleetSystem>(), eGATHER_RESOURCE, farm, FleetOf({{Destroyer, 1}}));
    FinishLeg();
    // One destroyer is enough to take the field from a fleet made up of workers, and all 20 of
    // them leave unhurt.
    EXPECT_EQ(farm.Holder(), &Bob());
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eRETURNING);
    EXPECT_EQ(Fleets().TroopShipCount(), 20);
}

TEST_F(MarchesTest, AShieldTurnsAwayThoseWhoAreUnderWayAndRefusesNewOnes) {
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({{Destroyer, 5}}));
    // The shield goes up while the fleet is already at sea. On arrival it turns back with all 5
    // ships and a report of the failed attack, and no battle takes place.
    StartBuff(Cid(), 5001, 100);
    FinishLeg();
    EXPECT_EQ(Fleets().TroopShipCount(), 5);
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_BattleFailedReport), SizeIs(1));
    const auto& finished = Record<CreateTroopFinishedEvent>();
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({{Destroyer, 5}}));
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Capital_CapitalIsInShield);
    EXPECT_THAT(Question(), HasSubstr("Shield"));
    // A refused order is finished too. The event has to come once in this case as well, since
    // whoever waits for it would otherwise wait on.
    EXPECT_EQ(finished.size(), 1u);

    server.Jump(std::chrono::seconds(100));
    SettleBoth();
    EXPECT_EQ(CapitalOf(Cid()).capital->state, 0) << "it falls while he is away";
}

TEST_F(MarchesTest, AnAlienLosesHitPointsAndWhoComesTooLateKeepsHisEnergy) {
    const Target alien = PlaceAlien(1500);
    const Fleet fleet = FleetOf({{Destroyer, 20}});
    // Two things are refused before the real attack: hunting without the technology, and paying 5
    // where 6 is due.
    Order(Fleets(), eATTACK_ALIEN, alien, fleet, 6);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Troop_TargetIsUnattackableForMe);
    LearnToHunt();
    Order(Fleets(), eATTACK_ALIEN, alien, fleet, 5);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Troop_InvalidCostForAlien);
    // Read after the two refusals, so only the attacks that follow count in the sum at the end.
    const std::int64_t energy = AmountOf(Ann(), Currency::Energy);
    Order(Fleets(), eATTACK_ALIEN, alien, fleet, 6);
    FinishLeg();
    // The loss is 1050 less 20, that is 1030, which leaves the alien with 470 hit points.
    EXPECT_EQ(alien.alien->restHp, 1500 - (20 * 35 * 3 / 2 - 20));
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_AlienReport), IsEmpty()) << "the battle is still to be seen";
    // An attack on an alien has a leg of its own for the battle. The report is held back until
    // that leg ends, and a third one brings the fleet home.
    FinishLeg();
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_AlienReport), SizeIs(1));
    EXPECT_EQ(alien.alien->alienState, EAlienState::eALIEN_IDLE);
    FinishLeg();

    Order(Fleets(), eATTACK_ALIEN, alien, fleet, 6);
    // Both fleets set out for an alien with 470 points left. The first to arrive kills it, and the
    // other finds it dead.
    Order(Fleets(), eATTACK_ALIEN, alien, FleetOf({{Carrier, 10}}), 6);
    FinishLeg();
    EXPECT_EQ(alien.alien->alienState, EAlienState::eALIEN_DEAD);
    while (FirstTroop() && !HasFailure()) FinishLeg();
    // Three attacks were paid for at 6 each, but the late one gets its energy back, so 12 are
    // gone.
    EXPECT_EQ(Get<PlayerSystem>().Energy().Value(), energy - 12);
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_AlienResult), SizeIs(1));
}

TEST_F(MarchesTest, AScoutReportsAndIsNoticed) {
    // A scout carries no ships. Its price goes along as the last argument, and the server checks
    // it, as the last case in the test of bad orders shows.
    Order(Fleets(), eSCOUT, CapitalOf(Bob()), {}, Formula::ScoutCapitalRequirement(1));
    AlertState state{};
    EXPECT_TRUE(bob.Get<AlertSystem>().HasAlertState(state));
    EXPECT_EQ(state, AlertState::Scout);
    FinishLeg();
    // The four entries are the kinds of ship that Bob starts with.
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_ScoutReport).at(0)->scoutReport->defender->fleet, SizeIs(4));
    EXPECT_THAT(MailsOf(Bob(), EMailType::eMailType_BeScoutReport), SizeIs(1));
    // Buff 6001 hides Bob's port, so the next scout is refused at the order and does not set out.
    StartBuff(Bob(), 6001, 100);
    Order(Fleets(), eSCOUT, CapitalOf(Bob()), {}, Formula::ScoutCapitalRequirement(1));
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Troop_TargetIsUnscoutable);
}

TEST_F(MarchesTest, ThoseWhoReinforceAPortMoveWithIt) {
    Ally();
    FleetSystem& guests = bob.Get<FleetSystem>();
    Order(guests, eREINFORCE, CapitalOf(Ann()), FleetOf({{Destroyer, 5}}));
    FinishLeg();
    const Square place = Kingdom::Of(server).FreePlaceNear({300, 300, 2});
    Kingdom::Of(server).MoveCapital(Ann(), place.x, place.y, ETeleportResaon::eTELEPORT_REASON_SPECIFIED);
    SettleBoth();
    // The recall names the new place, so it only works if Bob's client has learned that its
    // stationed troop moved along with the port.
    EXPECT_TRUE(guests.RecallArrivedTroop(place.x, place.y, eREINFORCE));
    SettleBoth();
    EXPECT_EQ(FirstTroop(guests)->Status, ETroopStatus::eRETURNING);
}

TEST_F(MarchesTest, ATransportLosesAFifthAndOnlyGoesToMembers) {
    // Both get the same amount, so that the one figure read from Bob below can serve as the
    // starting point for Ann as well.
    for (Player* const player : {&Ann(), &Bob()}) Give(*player, {{Metal, 1'000'000}});
    const std::int64_t metal = AmountOf(Bob(), Currency::Metal);
    const auto send = [&](int amount) {
        const Target port = CapitalOf(Bob());
        Fleets().CreateTransport(port.id, port.place.x, port.place.y, {{Metal, amount}});
        SettleBoth();
        return Refusal();
    };
    EXPECT_EQ(send(1000), EErrorCode::eEC_Troop_InvalidRelationForTarget);
    Ally();
    EXPECT_EQ(send(-5), EErrorCode::eEC_Troop_InvalidCargoes);
    EXPECT_EQ(send(1000), EErrorCode::eEC_Success);
    // Starts with another value, so that None can only come from the call. A friendly transport is
    // listed but raises no alarm.
    AlertState state = AlertState::Attack;
    EXPECT_TRUE(bob.Get<AlertSystem>().HasAlertState(state));
    EXPECT_EQ(state, AlertState::None);
    FinishLeg();
    FinishLeg();
    EXPECT_THAT(NewHint(), HasSubstr("transport"));
    // 1000 are sent and a fifth is lost on the way, so Bob gains 800 while Ann pays the full 1000.
    // Her statistics count the 800 that arrived.
    EXPECT_EQ(bob.Get<PlayerSystem>().MetalRes().Value(), metal + 800);
    EXPECT_EQ(Get<PlayerSystem>().MetalRes().Value(), metal - 1000);
    EXPECT_EQ(Ann().Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>().transactionMetal, 800u);
}

TEST_F(MarchesTest, ItemsHurryATroopAndTurnItRound) {
    Order(Fleets(), eATTACK_PLAYER, CapitalOf(Bob()), FleetOf({{Carrier, 5}}));
    const PlayerTroop troop = TroopsOf(Ann()).at(0);
    // Kept from before the items are used, because both of them change the leg.
    const int seconds = troop.Leg()->duration;
    UseOnTroop(27101);
    // The first item halves the time that is left. The margin of 2 covers the seconds that pass
    // while both sides settle.
    EXPECT_NEAR(Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eTroop)->RemainingTime(), seconds / 2, 2);
    UseOnTroop(28701);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Item_Wrong_Type);
    UseOnTroop(27201);
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eRETURNING);
    // The way home is measured from where the troop turned, so it takes about half of the original
    // time and not all of it.
    EXPECT_NEAR(troop.Leg()->duration, seconds / 2, 2);
    AlertState state{};
    EXPECT_FALSE(bob.Get<AlertSystem>().HasAlertState(state));
    FinishLeg();
    EXPECT_THAT(MailsOf(Bob(), EMailType::eMailType_BattleReport), IsEmpty());
}

TEST_F(MarchesTest, BadOrdersChangeNothing) {
    const Target enemy = CapitalOf(Cid());
    Command("pm addship 101 200");
    Fleet withStranger = FleetOf({{Destroyer, 1}});
    withStranger.CaptainList[0] = 2;
    struct Case {
        ETroopType type;
        Target target;
        Fleet fleet;
        EErrorCode expected;
    };
    using enum EErrorCode;
    for (const Case& c : {
             // Each order breaks one rule. Of the 20 destroyers, 15 and 6 are one too many in
             // total, and 30 with -20 would add up to a harmless 10 if negative counts were let
             // through. The 121 submarines are in stock, as 200 were added, so only the stack
             // limit of 120 can refuse them.
             Case{eATTACK_PLAYER, enemy, {}, eEC_Troop_NoFleet},
             Case{eATTACK_PLAYER, enemy, FleetOf({{Destroyer, 15}, {Destroyer, 6}}), eEC_Troop_FleetUnavailable},
             Case{eATTACK_PLAYER, enemy, FleetOf({{Destroyer, 30}, {Destroyer, -20}}), eEC_Troop_FleetUnavailable},
             Case{eATTACK_PLAYER, enemy, FleetOf({{Submarine, 121}}), eEC_Troop_ExceedMaxFleetSize},
             Case{eATTACK_PLAYER, enemy, withStranger, eEC_Troop_CaptainUnavailable},
             Case{eATTACK_PLAYER, CapitalOf(Ann()), FleetOf({{Destroyer, 1}}), eEC_Troop_TargetIsMine},
             Case{eATTACK_PLAYER, PlaceFarm(10), FleetOf({{Destroyer, 1}}), eEC_Troop_TargetIsUnattackable},
             Case{eATTACK_PLAYER, Target{.id = 999'999}, FleetOf({{Destroyer, 1}}), eEC_Troop_InvalidDestAreaObj},
             Case{eGATHER_RESOURCE, enemy, FleetOf({{Destroyer, 1}}), eEC_Troop_InvalidTargetType},
             Case{eREINFORCE, enemy, FleetOf({{Destroyer, 1}}), eEC_Troop_InvalidRelationForTarget},
             Case{eRALLY, enemy, FleetOf({{Destroyer, 1}}), eEC_Troop_InvalidRallyID},
             Case{eRALLY_ATTACK_PLAYER, enemy, FleetOf({{Destroyer, 1}}), eEC_Troop_InvalidType},
             Case{eSCOUT, enemy, {}, eEC_Troop_InvalidCostForScout},
         }) {
        Order(Fleets(), c.type, c.target, c.fleet);
        EXPECT_EQ(Refusal(), c.expected);
    }
    // Nothing may be set aside for a refused order, so no ship counts as being outside.
    EXPECT_THAT(ShipsIn(Ann(), EArmyState::eOutside), IsEmpty());

    // Two marches are allowed at a time, so the third order is the one refused.
    for (int count = 0; count < 3; ++count) Order(Fleets(), eATTACK_PLAYER, enemy, FleetOf({{Destroyer, 1}}));
    EXPECT_EQ(Refusal(), eEC_Troop_Exceed_TravelQueueCount);
    // Bob tries to recall Ann's troop. The server looks only among his own and does not find that
    // id.
    bob.Get<FleetSystem>().SendRecallTroop(*FirstTroop());
    SettleBoth();
    EXPECT_EQ(Refusal(), eEC_Troop_InvalidId);
    ExpectAgreement();
}

/// The players are older than the tables that the server runs with.
TEST_F(MarchesTest, ShipsAndCaptainsThatTheTablesLackSailAlongAndDoNothing) {
    constexpr int Unknown = 901;
    LearnToHunt();
    MoveShips(Bob(), {{Unknown, 5}}, EArmyState::eDead, EArmyState::eIdle);
    // This is the server's own record, so the captain is added without the hiring rules having a
    // say.
    auto& crew = Ann().Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains;
    crew.push_back(Parsed<Wire::CaptainInfo>("id: 901 level: 1 quality: 1 rank: 1"));
    for (const auto& [type, target, parameter] : {std::tuple(eATTACK_PLAYER, CapitalOf(Bob()), 0),
                                                  {eATTACK_ALIEN, PlaceAlien(1500), 6},
                                                  {eGATHER_RESOURCE, PlaceFarm(1000), 0}}) {
        SCOPED_TRACE(Core::EnumText(type));
        Order(Fleets(), type, target, FleetOf({{Submarine, 2}}), parameter);
        ASSERT_THAT(TroopsOf(Ann()), SizeIs(1));
        // The unknown ships join after the order has been accepted with known ones. They are
        // entered both as ships outside and in the troop's fleet, so that the books balance when
        // it comes home.
        MoveShips(Ann(), {{Unknown, 3}}, EArmyState::eDead, EArmyState::eOutside);
        Wire::TroopMemberInfo& member = *TroopsOf(Ann())[0]->member;
        member.fleet.push_back(Parsed<Wire::ShipInfo>("nShipId: 901 nCount: 3"));
        member.captains.push_back(Unknown);
        // Time goes on in steps of 5 seconds until the troop is home. The limit of 2000 steps
        // keeps a march that never ends from hanging the test.
        for (int step = 0; step < 2000 && !TroopsOf(Ann()).empty(); ++step) {
            server.Jump(std::chrono::seconds(5));
            world.Step(0);
        }
        SettleBoth();
        ASSERT_THAT(TroopsOf(Ann()), IsEmpty());
    }
    // Three marches brought 3 unknown ships each, and all 9 come home. Bob's 5 sat in a port under
    // attack and are untouched as well.
    EXPECT_EQ(ShipsIn(Ann(), EArmyState::eIdle)[Unknown], 9);
    EXPECT_EQ(ShipsIn(Bob(), EArmyState::eIdle)[Unknown], 5);
    EXPECT_THAT(MailsOf(Bob(), EMailType::eMailType_BattleReport), SizeIs(1));
}

TEST_F(MarchesTest, FleetsTurnHomeFromWhatTheTablesLack) {
    constexpr int Unknown = 901;
    LearnToHunt();
    const Target alien = PlaceAlien(1500), farm = PlaceFarm(1000);
    Order(Fleets(), eATTACK_ALIEN, alien, FleetOf({{Submarine, 2}}), 6);
    Order(Fleets(), eGATHER_RESOURCE, farm, FleetOf({{Submarine, 2}}));
    ASSERT_THAT(TroopsOf(Ann()), SizeIs(2));
    // The kinds on the map are changed while both fleets are on their way, so the server meets the
    // unknown id only on arrival. The fleets have to come home and leave hit points and resources
    // as they were.
    alien.alien->alienId = farm.field->tileId = Unknown;
    while (!TroopsOf(Ann()).empty() && !HasFailure()) FinishLeg();
    EXPECT_EQ(alien.alien->restHp, 1500);
    EXPECT_EQ(farm.field->amount, 1000);

    // Now it has fought already, and the server starts with other tables while the map still shows the battle.
    alien.alien->alienId = 101;
    Order(Fleets(), eATTACK_ALIEN, alien, FleetOf({{Submarine, 2}}), 6);
    FinishLeg();
    ASSERT_EQ(FirstTroop()->Status, ETroopStatus::eBATTLE);
    // The report is already written but waits in the cache until the battle has been shown. Its id
    // is changed along with the alien's, as both would be out of date after such a restart.
    const auto& report = Ann().Kept<Wire::MailCache>().mails.at(0)->alienReport;
    alien.alien->alienId = report->alienId = Unknown;
    while (!TroopsOf(Ann()).empty() && !HasFailure()) FinishLeg();
    // The fleet had fought, so the report must still be delivered although its alien is unknown by
    // now.
    EXPECT_THAT(MailsOf(Ann(), EMailType::eMailType_AlienReport), SizeIs(1));
}

TEST_F(MarchesTest, ABattleThatARestartBreaksOffIsFoughtAgain) {
    const auto file = Engine::Service<Engine::Folders>().data / "state";
    // Counts the reports of the attacked player on whichever server is passed in.
    const auto battleReports = [&](Server& any) {
        return MailsOf(any.PlayerOf(2), EMailType::eMailType_BattleReport).size();
    };
    {
        // The block ends the first server before the second one opens the same state file.
        Server first({.stateFile = file});
        for (int account = 1; account <= 2; ++account) {
            // The ports are set near each other, at about 210 and 220 across, so that the march is
            // over within the 10 seconds below.
            const Square place = Kingdom::Of(first).FreePlaceNear({200 + 10 * account, 200, 2});
            Kingdom::Of(first).MoveCapital(first.PlayerOf(account), place.x, place.y, {});
        }
        const auto request = Parsed<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>(Core::Format(
            "troop {{ type: 1 member {{ fleet {{ nShipId: 201 nCount: 20 }} }} destination {{ id: {0} }} }}",
            CapitalOf(first.PlayerOf(2)).id));
        Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE response;
        // The order is handed to the server's rule directly, since no client is connected to this
        // server.
        ASSERT_EQ(Rules::All().requests.at(&request->Type()).apply(first.PlayerOf(1), *request, &response),
                  EErrorCode::eEC_Success);
        first.Jump(std::chrono::seconds(10));
        first.Step();
        // The first server has to stop in the middle of the battle, or the test would prove
        // nothing about breaking one off.
        ASSERT_EQ(TroopsOf(first.PlayerOf(1)).at(0)->status, ETroopStatus::eBATTLE);
    }
    Server second({.stateFile = file});
    for (int step = 0; step < 100; ++step) second.Step();
    // Exactly one report is expected: the battle is neither forgotten after the restart nor
    // reported twice.
    EXPECT_EQ(battleReports(second), 1u);
    second.Jump(std::chrono::seconds(60));
    second.Step();
    // The surviving troop must also find its way home on the second server and leave nothing
    // behind in the kingdom's list.
    EXPECT_THAT(TroopsOf(second.PlayerOf(1)), IsEmpty());
    EXPECT_THAT(Kingdom::Of(second).All().troops, IsEmpty());
}

}  // namespace
}  // namespace Standin
