#include "captains/CaptainSystem.h"
#include "resources/database/DataBaseManager.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/TwoFleets.h"

namespace Standin {
namespace {

using FleetSystemTest = TwoFleets;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(FleetSystemTest, TheServerKeepsPresetsWithTheirGaps) {
    const auto preset = std::make_shared<Fleet>();
    preset->CaptainList[2] = 1;
    preset->ShipList[3] = {Destroyer, 7};
    AnnAsks<FleetEvent>(2, preset);
    // Saving under the same index again must replace the first version, so 8 ships are expected
    // after the reconnect and not 7.
    preset->ShipList[3].ShipCount = 8;
    AnnAsks<FleetEvent>(2, preset);
    // Preset 9 is put into the client's memory only. It has to vanish at the next login, when the
    // server's list takes over.
    Fleets().FleetGroupInst().FleetDict[9] = preset;
    Reconnect();
    ASSERT_EQ(Fleets().FleetGroupInst().FleetDict.size(), 1u);
    EXPECT_TRUE(Fleets().FleetGroupInst().FleetDict.at(2)->Compare(*preset));

    StayAWhile();
    // The load of the presets is refused again and again, so the system can only become ready by
    // giving up on them.
    server.Spoil(Wire::MSG_CL2GS_LOAD_DEFAULT_ARMY_SETTING_REQUEST::Schema.messageId, Fault::Refuse, 1000);
    server.Cut(OnServer());
    ASSERT_TRUE(world.PumpUntil([] { return !Fleets().IsReady(); }));
    SecondsUntilReady(Fleets());
    EXPECT_TRUE(Fleets().IsReady()) << "he plays without them";
}

TEST_F(FleetSystemTest, TheDeviceKeepsTheLastFleetAgainstEachAlien) {
    auto fleet = std::make_shared<Fleet>(FleetOf({{Submarine, 1}}));
    Fleets().SaveFleetToSql(7, fleet);
    fleet = std::make_shared<Fleet>(FleetOf({{}, {Carrier, 4}}));
    fleet->CaptainList[4] = 3;
    Fleets().SaveFleetToSql(7, fleet);
    // With the database switched off, fleet 8 is kept in memory alone. This run still finds it,
    // but the new client below does not.
    Fleets().LocalSqlite = false;
    Fleets().SaveFleetToSql(8, fleet);
    EXPECT_EQ(Fleets().GetAlienFleet(8), fleet);

    OwnClient nextRun({});
    FleetSystem fleets;
    fleets.SetUsedSystem(&nextRun);
    fleets.AttachToSystemManager();
    ASSERT_TRUE(fleets.GetAlienFleet(7));
    EXPECT_TRUE(fleets.GetAlienFleet(7)->Compare(*fleet));
    EXPECT_FALSE(fleets.GetAlienFleet(8));
    auto rows = fleets.usedDataBaseSystem()->ReadAllTableData(Utility::Database::SqliteTableName::FleetTable);
    // One row is left although fleet 7 was saved twice, so the second save overwrote the first,
    // and fleet 8 left no row.
    EXPECT_TRUE(rows.Read());
    EXPECT_FALSE(rows.Read());
}

TEST_F(FleetSystemTest, FleetsAreComposedByPowerOrByCargo) {
    using enum FleetSystem::SortSetting;
    // Stacks hold 120. A submarine carries 20, a destroyer 30, a carrier 60, a battleship 50.
    Command("pm addship 201 270");
    struct Case {
        const char* name;
        int load;
        FleetSystem::SortSetting order;
        int limit;
        Fleet expected;
    };
    const FleetShip full{Destroyer, 120}, rest{Destroyer, 50};
    for (const Case& c : {
             // Ann has 290 destroyers, 20 submarines, 10 carriers and 10 battleships. By power the
             // wanted load of 5 is ignored and the five slots are filled. By capacity a load of 0
             // sets no target, and otherwise ships are added until it is met: 3610 takes 120
             // destroyers for 3600 and one more. From the smallest, 400 and 500 leave 100 of 1000,
             // which takes 2 carriers. For 9800 the submarines give up their slot, since only the
             // other five stacks together reach it.
             Case{"strongest", 5, PowerHigh, -1, FleetOf({full, full, rest, {Submarine, 20}, {Carrier, 10}})},
             Case{"limited", 0, PowerHigh, 170, FleetOf({full, rest})},
             Case{"largest", 0, CapacityHigh, -1, FleetOf({full, full, rest, {Carrier, 10}, {Battleship, 10}})},
             Case{"just enough", 3610, CapacityHigh, -1, FleetOf({full, {Destroyer, 1}})},
             Case{"smallest", 1000, CapacityLow, -1, FleetOf({{Submarine, 20}, {Battleship, 10}, {Carrier, 2}})},
             Case{"trimmed", 9800, CapacityLow, -1, FleetOf({{Battleship, 10}, {Carrier, 10}, rest, full, full})},
             Case{"no room", 0, PowerHigh, 0, Fleet()},
         }) {
        // The fleet starts with a submarine so that leftovers would show: composing must replace
        // the old content, even when nothing fits.
        Fleet fleet = FleetOf({{Submarine, 1}});
        EXPECT_EQ(Fleets().GenerateFleet(fleet, c.load, c.order, c.limit), c.expected.GetShipCount() > 0) << c.name;
        EXPECT_TRUE(fleet.Compare(c.expected)) << c.name << ": " << Protocol::ToText(*fleet.ToTroopMemberInfo());
    }
}

TEST_F(FleetSystemTest, AComposedFleetIsAcceptedAndItsCaptainIsBusyUntilItIsHome) {
    Get<CaptainSystem>().Hire(1);
    Command("pm addship 201 1000");
    Fleet fleet;
    ASSERT_TRUE(Fleets().GenerateFleet(fleet, 0, FleetSystem::SortSetting::PowerHigh, FleetSystem::NoShipLimit));
    EXPECT_EQ(fleet.CaptainList[0], 1);
    // The captain in the first slot lifts the stack above the usual 120, and the server has to
    // accept that larger stack too.
    EXPECT_GT(fleet.ShipList[0].ShipCount, 120);
    Order(Fleets(), ETroopType::eGATHER_RESOURCE, PlaceFarm(10), fleet);
    EXPECT_EQ(Refusal(), EErrorCode::eEC_Success);
    // The captain is on the march now, so composing again must leave the slot empty.
    Fleets().GenerateFleetCaptain(fleet);
    EXPECT_EQ(fleet.CaptainList[0], 0);

    const auto& told = Record<TroopCaptainDetailEvent>([](auto& event) { return event.CaptainList.at(0)->id.Value(); });
    const std::uint64_t march = Kingdom::Of(server).All().troops.back()->areaObjId;
    Fleets().SendQueryCaptain(Kingdom::Id, march);
    Settle();
    // The legs are the way out, the gathering and the way home. After them the troop is gone, yet
    // the second query is still answered.
    for (int leg = 0; leg < 3; ++leg) FinishLeg();
    Fleets().SendQueryCaptain(Kingdom::Id, march);
    Settle();
    EXPECT_THAT(told, ElementsAre(1, 1)) << "the second time from memory";
    EXPECT_FALSE(Get<CaptainSystem>().IsCaptainUsing(1));
}

TEST_F(FleetSystemTest, WhatATroopMayDoDependsOnItsTypeAndStatus) {
    using enum ETroopType;
    std::string sent;
    server.onResult = [&](const Protocol::Object& request, EErrorCode) {
        const std::string_view name = request.Type().ShortName();
        // Other traffic may pass while the client settles, so only requests about troops and
        // rallies are noted.
        if (name.find("TROOP") != name.npos || name.find("RALLY") != name.npos) sent = name;
    };
    struct Case {
        ETroopType type;
        ETroopStatus status;
        std::string recall;
        bool canTeleport;
        std::string text;
    };
    for (const Case& c :
         {Case{eREINFORCE, ETroopStatus::eBATTLE, "MSG_CL2GS_RECALL_BATTLE_TROOP_REQUEST", false, "{Travel_Attacking}"},
          Case{eRALLY, ETroopStatus::eARRIVED, "MSG_CL2GS_GUILD_DELETE_RALLY_REQUEST", false,
               "{Travel_RallyProcessing}"},
          Case{eSCOUT, ETroopStatus::eRETURNING, "", false, "{Travel_ScoutWithdraw}"},
          Case{eTRANSPORT_RESOURCE, ETroopStatus::eWAITING_FOR_BATTLE, "MSG_CL2GS_RECALL_BATTLE_TROOP_REQUEST", false,
               "5-8"},
          Case{eGATHER_RESOURCE, ETroopStatus::eARRIVED, "MSG_CL2GS_RECALL_TROOP_REQUEST", true, "{Travel_Gathering}"},
          Case{eSCOUT, ETroopStatus::eARRIVED, "MSG_CL2GS_RECALL_TROOP_REQUEST", false, "{Travel_Scouting}"}}) {
        SCOPED_TRACE(c.text);
        Hear(*Parsed<Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY>(
            Core::Format("troop {{ id: 5 type: {0} status: {1} }}", int(c.type), int(c.status))));
        // Cleared before each recall, so that an empty string proves that no request went out, as
        // for the scout that is already returning.
        sent.clear();
        Fleets().RecallTroop(5, 60);
        Settle();
        EXPECT_EQ(sent, c.recall);
        EXPECT_EQ(Fleets().CanTeleport(), c.canTeleport);
        EXPECT_EQ(Fleets().GetTroopContent(c.type, c.status).StringKey, c.text);
    }
    // Empties the list of earlier complaints, so that the lookup below accounts for the only one.
    // Troop 5 was announced without a destination, and the search has to pass over it.
    Complaints();
    EXPECT_FALSE(Fleets().GetTroopByPosition(0, 0, eSCOUT));
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("Troop Destination is Null 5")));
}

TEST_F(FleetSystemTest, AnOrderThatIsCarriedOutUnheardIsKnownAfterTheNextLogin) {
    // The connection breaks at the order itself, so the client gets no answer and must learn of
    // its troop from the data of the next login.
    Spoil<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>(Fault::Cut);
    StayAWhile();
    Order(Fleets(), ETroopType::eATTACK_PLAYER, CapitalOf(Cid()), FleetOf({{Destroyer, 5}}));
    ASSERT_TRUE(FirstTroop());
    ExpectAgreement();
}

}  // namespace
}  // namespace Standin
