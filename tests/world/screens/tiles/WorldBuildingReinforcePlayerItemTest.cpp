/*
 * Checks one row of the reinforcement list without a server: the row is built from a small
 * description with three ship views and is then filled either from a reinforcement packet or from
 * a troop. Amounts turns the three views into numbers, which shows how the two ways differ. A
 * packet's ships move up over empty entries, while a troop's ships keep their slots.
 */
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "protocol/messages/WorldMap.h"
#include "tables/ContentTables.h"
#include "ui/TestWidget.h"
#include "ui/numbers/AmountText.h"
#include "world/fleets/Troop.h"

namespace {

using testing::ElementsAre;

class ReinforcePlayerItemTest : public testing::Test {
protected:
    /// What each view of ships shows; -1 for a hidden one.
    std::vector<std::int64_t> Amounts() {
        std::vector<std::int64_t> amounts;
        for (int i = 0; i < 3; ++i) {
            // The same names are written by Fields and Children, so all three have to change
            // together, as does the count of 3.
            const std::string root = "root" + std::to_string(i), amount = "amount" + std::to_string(i);
            amounts.push_back(Part(row, root).IsActiveSelf() ? Part<AmountText>(row, amount).Amount() : -1);
        }
        return amounts;
    }
    // Ties each view to its two parts by name. The doubled braces come out of Format as single
    // ones.
    static std::string Fields() {
        std::string views, children;
        for (int i = 0; i < 3; ++i)
            views += Core::Format(R"({0}{{"root": "@root{1}", "amountText": "@amount{1}"}})", i ? ", " : "", i);
        return R"("shipTypeAmountViews": [)" + views + "]";
    }
    static std::string Children() {
        std::string children;
        for (int i = 0; i < 3; ++i)
            children += Core::Format(
                R"({0}{{"name": "root{1}"}}, {{"name": "amount{1}", "components": {{"Text": {{}}, "AmountText": {{}}}}}})",
                i ? ", " : "", i);
        return children;
    }

    // Members are built in this order, so the tables and the world exist before the row is made.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    WorldBuildingReinforcePlayerItem& row = MakeWidget<WorldBuildingReinforcePlayerItem>(Fields(), Children());
};

TEST_F(ReinforcePlayerItemTest, ReinforcementsCloseTheGapsOfLostShipsAndTroopsKeepThem) {
    constexpr int Destroyer = 201;
    const auto packet = std::make_shared<Wire::ReinforcementPacket>();
    packet->playerName = "Ann";
    packet->army = std::make_shared<Wire::Army>();
    // The size of 0 comes first on purpose: 20 and 300 move up into the first two views, the third
    // is hidden, and the total is 320.
    for (const int size : {0, 20, 300}) {
        const auto fleet = std::make_shared<Wire::Fleet>();
        fleet->shipId = Destroyer;
        fleet->fleetSize = size;
        packet->army->fleets.push_back(fleet);
    }
    row.SetPlayerInfo(packet);
    EXPECT_THAT(Amounts(), ElementsAre(20, 300, -1));
    EXPECT_EQ(Part<AmountText>(row, "totalAmountText").Amount(), 320);

    std::string clicked;
    // The lambda holds a reference to a local string, so the row must not be clicked once this
    // test has ended.
    row.onClick = decltype(row.onClick)::Unowned([&clicked](const std::string& name) { clicked = name; });
    row.OnClick();
    EXPECT_EQ(clicked, "Ann");

    Troop troop{Wire::TroopInfo()};
    // Just the second slot is filled, and the 5 must stay in the second view with the first one
    // hidden.
    troop.FleetInst.ShipList[1] = {Destroyer, 5};
    row.SetFleetInfo("Ann", troop);
    EXPECT_THAT(Amounts(), ElementsAre(-1, 5, -1));

    // A captain in another player's troop is not shown but reported as a complaint.
    troop.FleetInst.CaptainList[0] = 1;
    row.SetFleetInfo("Ann", troop);
    EXPECT_FALSE(Part(row, "captainRoot").IsActiveSelf()) << "the captains of others are not known";
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("can't show others troop")));
    // The complaint was expected, so it is taken off the list and does not remain when the test
    // ends.
    world.complaints.clear();
}

}  // namespace
