/*
 * Checks the fleet and troop records and the travel formulas by themselves, without a server. Wire
 * messages are parsed from text and turned into records, which are then changed and compared.
 * Slots matter here: a fleet has five for ships and five for captains, and 0 marks an empty one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "social/Records.h"
#include "world/WorldTypes.h"
#include "world/fleets/TransportFormula.h"
#include "world/fleets/TravelFormula.h"
#include "world/fleets/Troop.h"

namespace {

using Social::Parsed;
using testing::ElementsAre;
using FleetTest = Social::RecordTest;

std::vector<int> ShipIds(const Fleet& fleet) {
    std::vector<int> ids;
    for (const FleetShip& ship : fleet.ShipList) ids.push_back(ship.ShipID);
    return ids;
}

TEST_F(FleetTest, SlotsKeepTheirPlacesHereAndArePackedOnTheWire) {
    Wire::AlliancePostPacket::DefaultArmySetting preset;
    preset.captainIds = {0, 7};
    for (const int id : {0, 101, 0, 201, 301, 401, 402}) {
        const auto& ship = preset.ships.emplace_back(std::make_shared<Wire::AlliancePostPacket::Ship>());
        ship->id = id;
        ship->count = 3;
    }
    Fleet fleet(preset);
    // Seven entries come in and five slots take them by position, so 401 and 402 are cut off.
    // Empty slots add nothing to the count, though their entries say 3: three stacks of 3 make 9.
    EXPECT_THAT(ShipIds(fleet), ElementsAre(0, 101, 0, 201, 301));
    EXPECT_EQ(fleet.GetShipCount(), 9);
    const Fleet packed(*fleet.ToTroopMemberInfo());
    EXPECT_THAT(ShipIds(packed), ElementsAre(101, 201, 301, 0, 0));
    EXPECT_THAT(packed.CaptainList, ElementsAre(7, 0, 0, 0, 0));
    EXPECT_FALSE(packed.Compare(fleet));
    EXPECT_EQ(packed.GetEmptyShipIndex(), 3);

    // With true the later ships move up to close the gap, with false the slot just becomes empty.
    // The indexes 5 and -1 lie outside the slots and change nothing.
    fleet.RemoveShip(1, true);
    EXPECT_THAT(ShipIds(fleet), ElementsAre(0, 0, 201, 301, 0));
    fleet.RemoveShip(2, false);
    fleet.RemoveShip(5, true);
    fleet.RemoveShip(-1, false);
    EXPECT_THAT(ShipIds(fleet), ElementsAre(0, 0, 0, 301, 0));
    fleet.CaptainList = {1, 2, 3, 4, 5};
    EXPECT_EQ(fleet.GetEmptyCaptainIndex(), -1);
    fleet.RemoveCaptain(1);
    EXPECT_THAT(fleet.CaptainList, ElementsAre(1, 3, 4, 5, 0));
}

TEST_F(FleetTest, AStacksPowerFollowsItsShipsAndTheirCount) {
    FleetShip stack{101, 10};
    const int power = stack.Power();
    ASSERT_GT(power, 0);
    stack.ShipCount = 20;
    EXPECT_EQ(stack.Power(), 2 * power);
    // Power has to follow a plain assignment to the fields, so a value remembered from the old
    // ship or count would fail here.
    stack.ShipID = 102;
    EXPECT_GT(stack.Power(), 2 * power);
    stack.ShipID = 0;
    EXPECT_EQ(stack.Power(), 0);
}

TEST_F(FleetTest, ATroopKeepsWhatAChangeLeavesOut) {
    Troop troop(*Parsed<Wire::TroopInfo>(
        "id: 4 type: 6 status: 4 member { fleet { nShipId: 101 nCount: 5 } } destination { id: 9 x: 3 y: 8 }"));
    // Type and member are missing and keep their values. The two points come without an id and
    // count as missing too: the old destination stays, and no start appears.
    troop.UpdateTroop(*Parsed<Wire::TroopInfo>("id: 4 status: 7 destination { x: 1 } startPoint { x: 1 }"));
    EXPECT_EQ(troop.Type, ETroopType::eREINFORCE);
    EXPECT_EQ(troop.FleetInst.GetShipCount(), 5);
    EXPECT_EQ(troop.EndPos->PosX, 3);
    EXPECT_FALSE(troop.StartPos);
    EXPECT_TRUE(troop.IsRecallButtonActive());
    troop.Recalling = true;
    EXPECT_FALSE(troop.IsRecallButtonActive());
    // A member that is present but empty does replace the old one, so the fleet is cleared while
    // the status stays.
    troop.UpdateTroop(*Parsed<Wire::TroopInfo>("id: 4 member {}"));
    EXPECT_EQ(troop.Status, ETroopStatus::eBATTLE);
    EXPECT_EQ(troop.FleetInst.GetShipCount(), 0);
}

TEST_F(FleetTest, LoadsAndLossesRoundHalvesToEven) {
    EXPECT_EQ(TravelFormula::ArmyCapacity(1000, 50, 0.25f), 62500);
    // 50 with a quarter more is 62.5, which goes to the even 62. In the same way 2.5 becomes 2 and
    // 3.5 becomes 4 below.
    EXPECT_EQ(TravelFormula::ShipCapacity(50, 0.25f), 62);
    EXPECT_EQ(TravelFormula::FormulaTravelSpeed(200, 0.5f), 3000);
    EXPECT_EQ(TravelFormula::TransportSpeed(1), 2000);
    // The rate is held between 0 and 0.99.
    EXPECT_EQ(TransportFormula::ResourceSupplyRate(1.5f, 0.2f), 0.99f);
    EXPECT_EQ(TransportFormula::ResourceSupplyRate(0.1f, 0.3f), 0);
    EXPECT_EQ(TransportFormula::ArrivalResourceSupplyCount(5, 0.5f), 2);
    EXPECT_EQ(TransportFormula::ArrivalResourceSupplyCount(7, 0.5f), 4);
    EXPECT_EQ(TransportFormula::ResourceSupplyCount(800, 0.2f), 1000);
    // This one rounds up: 1 divided by 0.7 is about 1.43, so 2 must be sent for 1 to arrive.
    EXPECT_EQ(TransportFormula::ResourceSupplyCount(1, 0.3f), 2);
}

}  // namespace
