/*
 * Plays whole stories of alliance buildings, bases, wonders and rich fields between the clients
 * and a server that applies the rules. Tests send requests through Buildings or change the server
 * through Territory and AllianceAffairs, let the clients settle, and then compare what the clients
 * know. Refusals and complaints gather until they are read, so a bare call of Complaints clears
 * them before the part that matters. The last two tests feed the client messages written by hand
 * instead.
 */
#include "alliance/TwoBuilders.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "protocol/messages/Store.h"
#include "tables/world/ResourceTileSettings.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"

namespace Standin {
namespace {

using testing::IsEmpty;
using testing::SizeIs;
using enum EErrorCode;

class GuildBuildingSystemTest : public TwoBuilders {
protected:
    using Change = Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY;

    // The message is made from text and not from the server's state, so the two sides may disagree
    // afterwards. Do not follow it with Wait or ExpectSameWorks, which compare them.
    template <class Message>
    void Told(const std::string& text) {
        Hear(*Parsed<Message>(text));
        Settle();
    }
    // The alliance is founded on the first call and found again on later ones, so tests may call
    // this as often as they like. Once it has been abandoned, another call would found a new one.
    Alliance& Rivals() { return AllianceOf(Cid()) ? *AllianceOf(Cid()) : FoundAlliance(Cid(), "Terns", "TRN"); }
    void LearnToBuildFacilities() {
        // This replaces the whole list of technologies in the server's record and sends nothing.
        // Both clients must therefore ask for their research again, and the answers arrive when
        // the caller next settles.
        Gulls().Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies = {
            Parsed<Wire::GuildTechInfo>("techId: 300005 level: 2")};
        for (auto* research : {&Research(), &bob.Get<GuildTechSystem>()}) research->RequestGuildTech();
    }
    // The fleet has to fight and come home, so legs are finished until Ann has no troops left. A
    // fatal failure within a leg ends the loop, which might otherwise run forever.
    void Attack(std::uint64_t id) {
        Order(Fleets(), ETroopType::eATTACK_GUILD_BUILDING, *Target::Find(server, id), FleetOf({{Destroyer, 5}}));
        while (!TroopsOf(Ann()).empty()) ASSERT_NO_FATAL_FAILURE(FinishLeg());
    }
};

TEST_F(GuildBuildingSystemTest, ATowerNeedsTheFortAndCountsFromItsCompletionToItsEnd) {
    Ally();
    Complaints();
    const float usual = Bonus();
    // The orders below are refused one after another for different reasons. Their sequence
    // matters: the fort has to be ordered before the tower can fail for its place, its distance or
    // its cost.
    EXPECT_EQ(Build(AttackTower, Site(AttackTower)), eEC_GuildBuilding_BuildingNotBasics);
    const Square taken = Site(Fort);
    EXPECT_EQ(Build(Fort, taken), eEC_Success);
    EXPECT_EQ(Build(Fort, Site(Fort)), eEC_GuildBuilding_AlreadyHaveBuilding);
    EXPECT_EQ(Build(AttackTower, taken), eEC_GuildBuilding_CannotOccupation);
    // The spot is free but lies far from the fort, which was placed near 215, 200, so it does not
    // touch the alliance's ground.
    EXPECT_EQ(Build(AttackTower, Kingdom::Of(server).FreePlaceNear({300, 300, 2})),
              eEC_GuildBuilding_NotConnectWithArea);
    const Square place = Site(AttackTower);
    // The place is right this time, and what is missing is the alliance's points. That is why the
    // tower is paid for in gold further down.
    EXPECT_EQ(Build(AttackTower, place), eEC_Guild_GuildPointUnderFlow);
    bob.Get<GuildBuildingSystem>().RequestBuild(AttackTower, place.x, place.y, true, 100);
    SettleBoth();
    EXPECT_EQ(Refusal(), eEC_GuildBuilding_PermissionDeny);
    const auto gold = Me().Gold().Value();
    // The first request names a wrong price and is refused, the second the right one. Gold falls
    // by exactly 100, so the refused request costs nothing.
    for (const int price : {1, 100}) Buildings().RequestBuild(AttackTower, place.x, place.y, true, price);
    Wait(1);
    EXPECT_EQ(Refusal(), eEC_GuildBuilding_GoldCostIsNotMatch);
    EXPECT_EQ(Me().Gold().Value(), gold - 100);

    // The tower is finished by now although it was ordered after the fort. Its bonus waits for the
    // fort, which needs part of the next 2000 seconds.
    Wait(3000);
    const auto tower = Buildings().GetGuildBuildingInfo(AttackTower);
    EXPECT_EQ(tower->State, GuildBuildingState::Idle);
    EXPECT_FLOAT_EQ(Bonus(), usual) << "the fort is not complete";
    Wait(2000);
    EXPECT_FLOAT_EQ(Bonus(), usual + 0.05f);
    StayAWhile();
    // After a reconnect the client has to learn its buildings anew from what the server sends, so
    // the comparison tests loading as well as the notices of changes.
    Reconnect();
    ExpectSameWorks();
    Buildings().RequestRemoveBuilding(tower->AreaObjectId);
    Wait(1);
    // Adding a float and subtracting it again need not give the very same value, hence the
    // tolerance.
    EXPECT_NEAR(Bonus(), usual, 1e-6);
    EXPECT_EQ(Kingdom::Of(server).ObjectAt(place.x, place.y), 0u);
}

TEST_F(GuildBuildingSystemTest, NothingIsBuiltOnAnotherAlliancesGround) {
    Ally();
    const Square theirs = Site(Fort);
    Territory::Erect(Rivals(), Row(Fort), theirs.x, theirs.y);
    // With ample points, a refusal below can come from the place alone.
    ChangeAllianceFunds(Gulls(), 10'000);
    // Asks for a place exactly this many columns from their fort and at most four rows off.
    // Without the condition the search could slip to another column, and the distances tested
    // below would mean nothing.
    const auto buildBeside = [&](int buildingId, int distance) {
        const Square wish{theirs.x + distance, theirs.y, Row(buildingId).Size};
        return Build(buildingId, Kingdom::Of(server).FreePlaceNear(wish, [&](const Square& place) {
            return place.x == wish.x && std::abs(place.y - wish.y) < 5;
        }));
    };
    // Ten columns is still too close for a second fort and eleven is enough, which fixes the
    // border to a single column.
    EXPECT_EQ(buildBeside(Fort, 10), eEC_GuildBuilding_CannotOccupation);
    EXPECT_EQ(buildBeside(Fort, 11), eEC_Success);
    EXPECT_EQ(buildBeside(AttackTower, 7), eEC_GuildBuilding_CannotOccupation) << "although it touches their own";
}

TEST_F(GuildBuildingSystemTest, ABeatenBuildingBurnsAndIsSavedOrBurnsDown) {
    Ally();
    MapBuilding& fort = Raise(Gulls(), Fort);
    MapBuilding& tower = Raise(Gulls(), AttackTower);
    // This handle is kept through the whole test. The client updates the same object, so later
    // changes of state, hit points and activity can be read from it.
    const auto known = Buildings().GetGuildBuildingInfo(AttackTower);
    ChangeAllianceFunds(Gulls(), 1'000'000);
    Complaints();
    Territory::Defeat(tower, Rivals());
    // The fire is still burning after 1700 seconds. Both requests then travel together: the repair
    // comes first and is refused because of the fire, and the second puts it out.
    Wait(1700);
    Buildings().RequestRepairBuilding(tower.areaObjId, false, 0);
    Buildings().RequestExtinguishBuilding(tower.areaObjId, false, 0);
    Wait(1);
    EXPECT_EQ(Refusal(), eEC_GuildBuilding_NotRepairingState);
    EXPECT_EQ(known->State, GuildBuildingState::Fixing);
    EXPECT_NEAR(known->Hp, 13'000, 100);
    // The same repair is accepted now that the fire is out, and it adds about 15,000 hit points at
    // once.
    Buildings().RequestRepairBuilding(tower.areaObjId, false, 0);
    Wait(1);
    EXPECT_NEAR(known->Hp, 28'000, 100);
    Complaints();

    // Each round is a defeat followed by 1800 seconds of fire. The second round uses the same
    // reference, so the building must outlast the first.
    const auto burnDown = [this](MapBuilding& building) {
        for (int fire = 0; fire < 2; ++fire) {
            Territory::Defeat(building, Rivals());
            Wait(1800);
        }
    };
    burnDown(fort);
    // A fort that has burned down stays in the list as Broken and makes the tower inactive until
    // it recovers. A tower that has burned down vanishes from the list, as the end of this test
    // shows.
    EXPECT_EQ(Buildings().GetGuildBuildingInfo(Fort)->State, GuildBuildingState::Broken);
    EXPECT_FALSE(known->IsActive);
    Wait(3600);
    EXPECT_TRUE(known->IsActive);
    burnDown(tower);
    EXPECT_FALSE(Buildings().GetGuildBuildingInfo(AttackTower));
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(GuildBuildingSystemTest, BattlesDoNotPutOffTheEndOfAFire) {
    Ally();
    MapBuilding& tower = Raise(Gulls(), AttackTower);
    // If each defeat started the fire afresh, a battle every 600 seconds would keep the tower
    // standing through all ten rounds.
    for (int battle = 0; battle < 10; ++battle) {
        Territory::Defeat(tower, Rivals());
        Wait(600);
        // The test must stop as soon as the tower is gone, because the reference would then name a
        // building that no longer exists.
        if (!Buildings().GetGuildBuildingInfo(AttackTower)) return;
    }
    ADD_FAILURE() << "it still stands";
}

TEST_F(GuildBuildingSystemTest, ABareBaseGoesToWhoBuildsOnItFromHisGround) {
    Ally();
    LearnToBuildFacilities();
    // The last number grants drawings, which a facility costs. One hundred is plenty for the two
    // that are built here.
    ChangeAllianceFunds(Gulls(), 0, 100);
    MapBuilding free;
    free.spaceType = EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_GRASS_RESERVED;
    const Target base = Place(free);
    EXPECT_EQ(Build(Facility, base.place), eEC_GuildBuilding_NotInStrategic) << "it lies on nobody's ground";
    // The fort goes as near to the base as it will fit, so that the base comes to lie on the
    // alliance's ground.
    const Square fort = Kingdom::Of(server).FreePlaceNear({base.place.x, base.place.y, Row(Fort).Size});
    Territory::Mend(server, Territory::Erect(Gulls(), Row(Fort), fort.x, fort.y), Row(Fort).HP);
    for (const char* const moment : {"while it is free", "after others have beaten it and left it bare"}) {
        SCOPED_TRACE(moment);
        EXPECT_EQ(Build(Facility, base.place), eEC_Success);
        EXPECT_EQ(base.building->packGuildId, Gulls().Id());
        ASSERT_THAT(Buildings().SpaceInfos(), SizeIs(1));
        EXPECT_EQ(Buildings().SpaceInfos()[0]->BuildingSetting(), &Row(Facility));
        ExpectSameWorks();
        // This defeat prepares the next round: the facility is gone and the base lies bare again,
        // still within reach of the fort.
        Territory::Defeat(*base.building, Rivals());
        Wait(1);
    }
}

TEST_F(GuildBuildingSystemTest, ABaseIsTakenBuiltOnAndLost) {
    MapBuilding free;
    free.spaceType = EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_GRASS_RESERVED;
    const Target base = Place(free);
    // Ann has no alliance yet. The fleet sails and returns, but the base cannot be taken for
    // anyone.
    Attack(base.id);
    EXPECT_EQ(Refusal(), eEC_GuildBuilding_AttackerNotJoinGuild);
    EXPECT_EQ(NewHint(), "Join an alliance first.");
    Ally();
    Complaints();
    const float usual = Bonus(DefenceBonus);
    Attack(base.id);
    ExpectSameWorks();
    EXPECT_FLOAT_EQ(Bonus(DefenceBonus), usual + 0.01f) << "half without a fort";
    ASSERT_THAT(Buildings().SpaceInfos(), SizeIs(1));
    // The same object is followed from here through building, removal and the change of owner, so
    // the client has to update it in place.
    const auto site = Buildings().SpaceInfos()[0];
    EXPECT_EQ(site->GuildName(), "GUL");
    EXPECT_EQ(site->SpaceSetting(), &Row(Base));

    // Owning a base is not enough. The alliance may have no facility until its research allows
    // one.
    EXPECT_EQ(Build(Facility, base.place), eEC_GuildBuilding_OverFlowMaxFacilities);
    LearnToBuildFacilities();
    ChangeAllianceFunds(Gulls(), 0, 5);
    const int drawings = Gulls().Data().diagram;
    EXPECT_EQ(Build(Facility, base.place), eEC_Success);
    EXPECT_EQ(Gulls().Data().diagram, drawings - 5);
    EXPECT_EQ(site->BuildingSetting(), &Row(Facility));
    // The facility has to be complete before it is removed, since the refund is what is checked
    // next.
    Wait(4000);
    Buildings().RequestRemoveBuilding(base.id);
    Wait(1);
    EXPECT_EQ(site->BuildingSetting(), nullptr);
    // Five drawings were paid. Half of five is 2.5, rounded up to 3, so the balance is drawings -
    // 5 + 3 = drawings - 2.
    EXPECT_EQ(Gulls().Data().diagram, drawings - 2) << "half of them, rounded up, comes back";

    Territory::Defeat(*base.building, Rivals());
    Wait(1);
    EXPECT_EQ(site->GuildName(), "TRN");
    Territory::Abandon(Rivals());
    Wait(1);
    EXPECT_THAT(Buildings().SpaceInfos(), IsEmpty());
}

TEST_F(GuildBuildingSystemTest, TheFirstCompleteWonderEndsTheOthers) {
    Ally();
    Raise(Gulls(), Fort);
    // Time advances in steps of six hours until the contest opens, and every order before that
    // must be refused. The limit of 60 hours ends the loop if it never opens, and the assertion
    // after it then fails.
    for (int hours = 0; !Get<ActivitySystem>().IsDuringWonderActivity() && hours < 60; hours += 6) {
        EXPECT_EQ(Build(Wonder, Site(Wonder)), eEC_GuildBuilding_ActivityNotOpen);
        Wait(6 * 3600);
    }
    ASSERT_EQ(Build(Wonder, Site(Wonder)), eEC_Success);
    // The rivals begin 100 seconds later, so the Gulls finish first. The rivals' unfinished wonder
    // must then disappear.
    Wait(100);
    const Square place = Site(Wonder);
    Territory::Erect(Rivals(), Row(Wonder), place.x, place.y);
    Wait(50'000);
    EXPECT_EQ(Buildings().GetGuildBuildingInfo(Wonder)->State, GuildBuildingState::Protected);
    EXPECT_THAT(Territory::BuildingsOf(Rivals()), IsEmpty());
    // The first pass reads what the client learned while it was connected. The loop's last clause
    // then reconnects, so the second pass reads what it was told on returning.
    for (int connection = 0; connection < 2; ++connection, StayAWhile(), Reconnect()) {
        const auto wonder = Get<ActivitySystem>().GetWonderInfo(Wonder);
        EXPECT_TRUE(wonder && wonder->shortName == "GUL");
    }

    // Waits first for the present contest to close and then for the next to open. Looking just for
    // an open one could stop at once in the contest that was already won.
    for (const bool isRunning : {false, true})
        for (int hours = 0; Get<ActivitySystem>().IsDuringWonderActivity() != isRunning && hours < 60; hours += 6)
            Wait(6 * 3600);
    EXPECT_FALSE(Get<ActivitySystem>().GetWonderInfo(Wonder)) << "the next contest is for a new one";
    EXPECT_EQ(Build(Wonder, Site(Wonder)), eEC_Success);
}

TEST_F(GuildBuildingSystemTest, AWonderIsFreeAgainOnceItsAllianceHasEnded) {
    Ally();
    const Square place = Site(Wonder);
    // The wonder is put up by the server and not ordered, so this test need not wait for a contest
    // to open.
    Territory::Erect(Rivals(), Row(Wonder), place.x, place.y);
    Wait(60'000);
    ASSERT_TRUE(Get<ActivitySystem>().GetWonderInfo(Wonder));
    Territory::Abandon(Rivals());
    Wait(1);
    EXPECT_FALSE(Get<ActivitySystem>().GetWonderInfo(Wonder));
}

TEST_F(GuildBuildingSystemTest, ARichFieldIsFreeAgainOnceItsGatherersHaveLeft) {
    Ally();
    MapField rich;
    rich.isSuper = 1;
    rich.tileId = TableManager::SuperResourceTileSettings::GetAll().begin()->SuperResourceTileID;
    rich.amount = 100'000;
    const Target mine = Place(rich);
    Order(Fleets(), ETroopType::eGATHER_RESOURCE, mine, FleetOf({{Destroyer, 5}}));
    // The first leg ends with the fleet at work on the field, which gives the field to its
    // alliance. The second ends the gathering, and the owner and the name are cleared.
    FinishLeg();
    EXPECT_EQ(mine.field->guildPackId, Gulls().Id());
    FinishLeg();
    EXPECT_EQ(mine.field->guildPackId, 0);
    EXPECT_EQ(mine.field->guildName, "");

    Order(bob.Get<FleetSystem>(), ETroopType::eGATHER_RESOURCE, mine, FleetOf({{Destroyer, 5}}));
    FinishLeg();
    EXPECT_EQ(mine.field->guildPackId, Gulls().Id());
    // Bob's fleet is still on the field at this moment. Dismissal itself must release it, without
    // waiting for the gathering to end.
    AllianceAffairs::Dismiss(Gulls(), Bob());
    EXPECT_EQ(mine.field->guildPackId, 0) << "he has left the alliance";
}

TEST_F(GuildBuildingSystemTest, MembersAskForGarrisonsAndTheMinesInTheirTerritory) {
    // Without an alliance there is no territory to ask about, so no request is made and nothing
    // comes back.
    EXPECT_FALSE(Buildings().RequestSuperMineInfoList());
    Ally();
    MapField rich;
    rich.isSuper = 1;
    rich.tileId = TableManager::SuperResourceTileSettings::GetAll().begin()->SuperResourceTileID;
    const Target mine = Place(rich);
    // The fort is put right beside the mine so that its ground covers the mine.
    const Square place = Kingdom::Of(server).FreePlaceNear({mine.place.x, mine.place.y, 3});
    const std::uint64_t fort = Territory::Erect(Gulls(), Row(Fort), place.x, place.y).areaObjId;
    Order(bob.Get<FleetSystem>(), ETroopType::eREINFORCE, *Target::Find(server, fort), FleetOf({{Destroyer, 5}}));
    FinishLeg();

    const auto garrison = Buildings().RequestReinforceInfo(fort);
    const auto mines = Buildings().RequestSuperMineInfoList();
    // The two requests return at once with handles, and their contents may be read only after the
    // answers have arrived.
    Settle();
    ASSERT_TRUE(garrison->IsDone() && mines->IsDone());
    ASSERT_THAT(garrison->Info()->ReinforcingPlayer, SizeIs(1));
    EXPECT_EQ(garrison->Info()->ReinforcingPlayer[0]->playerName, "Bob");
    ASSERT_THAT(mines->Info()->List(), SizeIs(1));
    EXPECT_EQ(mines->Info()->List()[0].position, WorldMapPosition(Kingdom::Id, mine.place.x, mine.place.y));
    EXPECT_THAT(mines->Info()->List()[0].mineInfo.GuildInfos, SizeIs(1));

    // The fort must be finished before it can be removed. The garrison then sails home, and the
    // mine drops its entry for the alliance's ground.
    Wait(5000);
    Buildings().RequestRemoveBuilding(fort);
    Wait(1);
    FinishLeg();
    EXPECT_THAT(TroopsOf(Bob()), IsEmpty());
    EXPECT_THAT(mine.field->guildAreaInfoes, IsEmpty());
}

TEST_F(GuildBuildingSystemTest, ExactlyWhatWasGrantedIsTakenBack) {
    Ally();
    Complaints();
    const float usual = Bonus();
    const auto expectBonus = [&](float more) { EXPECT_NEAR(Bonus(), usual + more, 1e-6); };
    const std::string wonder = "{ constructId: 1 buildingId: 300001 state: 2 isActive: true }";
    // The same wonder arrives by three different messages, yet its bonus of 0.1 must count once.
    Told<Change>("building " + wonder);
    Told<Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE>("nResult: 1 buildings " + wonder);
    Told<Wire::MSG_GS2CL_CONSTRUCT_GUILD_BUILDING_RESPONSE>("nResult: 1 building " + wonder);
    expectBonus(0.1f);
    // Later texts give the id and what has changed, and the rest of the record is kept. The bonus
    // goes from 0.1 to 0 when broken, back to 0.1 under repair and to 0.05 when inactive. Any
    // error in what is taken back would add up along this chain.
    Told<Change>("building { constructId: 1 state: 5 }");
    expectBonus(0);
    Told<Wire::MSG_GS2CL_REPAIR_GUILD_BUILDING_RESPONSE>("nResult: 1 building { constructId: 1 state: 4 }");
    expectBonus(0.1f);
    Told<Change>("building { constructId: 1 state: 2 isActive: false }");
    expectBonus(0.05f);
    // The answer to a removal takes the bonus away but leaves the record. The record goes with a
    // notice of state 0, as the end of this test shows.
    Told<Wire::MSG_GS2CL_REMOVE_GUILD_BUILDING_RESPONSE>("nResult: 1 building { constructId: 1 }");
    expectBonus(0);
    EXPECT_TRUE(Buildings().GetGuildBuildingInfoById(1));
    Told<Change>("building " + wonder);
    Told<Change>("building { constructId: 1 state: 0 }");
    expectBonus(0);
    EXPECT_FALSE(Buildings().GetGuildBuildingInfoById(1));
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(GuildBuildingSystemTest, BadRecordsAreLoggedAndPassedOver) {
    Ally();
    Complaints();
    // Record 1 names an unknown building and record 2 an unknown state. Each costs one complaint,
    // and neither keeps the records behind it from loading.
    Told<Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE>(
        "nResult: 1 buildings { constructId: 1 buildingId: 5 } buildings { constructId: 2 buildingId: 100001 state: 9 }"
        "buildings { constructId: 3 buildingId: 100001 state: 3 } buildings { constructId: 4 buildingId: 100002 }");
    std::vector<GuildBuildingSystem::Building> basics;
    Buildings().GetGuildBuildingInfoByType(int(EWorldBuildingType::eBASIC), basics);
    // The good records arrive as 3 and 4 and come out as 4 and 3, so the list has an order of its
    // own.
    EXPECT_THAT(Each(basics, &GuildBuildingInfo::Id), testing::ElementsAre(4, 3));
    EXPECT_THAT(Complaints(), SizeIs(2));

    // Recording begins after the load, so that just the bad messages below could add an event.
    const auto& changes = Record<GuildBuildingInfoChangeEvent>();
    for (const char* text : {"", "building { constructId: 8 }", "building { constructId: 3 state: 7 }"})
        Told<Change>(text);
    Told<Wire::MSG_GS2CL_ADD_STRATEGIC_BASE_NOTIFY>("space { type: 5 }");
    Told<Wire::MSG_GS2CL_REMOVE_GUILD_BUILDING_RESPONSE>("nResult: 433 building { constructId: 3 }");
    EXPECT_THAT(changes, IsEmpty());
    EXPECT_THAT(Buildings().SpaceInfos(), IsEmpty());
    EXPECT_THAT(Complaints(), SizeIs(4));
    EXPECT_THAT(NewHint(), testing::HasSubstr("battle"));
}

}  // namespace
}  // namespace Standin
