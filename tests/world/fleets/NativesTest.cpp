// What the players do whom the server plays.

#include "tables/Formula.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "world/fleets/TwoFleets.h"

namespace Standin {
namespace {

// Provokes the players whom the server plays and looks at the troops they send in return. A test
// takes the last of the kingdom's natives, lets Ann or Bob give an order through a client, moves
// the server's clock on with Wait and compares the types of the native's troops. FinishLeg, from
// the base class, is for the times when a troop has to arrive first.
class NativesTest : public TwoFleets {
protected:
    static std::vector<int> TypesOf(Player& native) {
        std::vector<int> types;
        for (const PlayerTroop& troop : TroopsOf(native)) types.push_back(troop->type);
        return types;
    }
    void Wait(int seconds) {
        server.Jump(std::chrono::seconds(seconds));
        SettleBoth();
    }
};

TEST_F(NativesTest, TheyAnswerInKindAMinuteLater) {
    Player& native = *Kingdom::Of(server).Natives().back();
    const Target port = CapitalOf(native);
    // A scout takes no ships along, so Order passes the empty fleet on as null, and the last
    // argument carries what scouting this capital requires.
    Order(Fleets(), ETroopType::eSCOUT, port, {}, Formula::ScoutCapitalRequirement(port.capital->level));
    Wait(1);
    FinishLeg();
    // After 30 seconds there must be no answer yet; the next 40 make it 70, just past the minute.
    Wait(30);
    EXPECT_THAT(TypesOf(native), testing::IsEmpty());
    Wait(40);
    EXPECT_THAT(TypesOf(native), testing::ElementsAre(int(ETroopType::eSCOUT)));
}

TEST_F(NativesTest, TheyReinforceAMemberWhoIsAttacked) {
    Player& native = *Kingdom::Of(server).Natives().back();
    AdmitToAlliance(FoundAlliance(Ann(), "Gulls", "GUL"), native);
    Order(bob.Get<FleetSystem>(), ETroopType::eATTACK_PLAYER, CapitalOf(Ann()), FleetOf({{Carrier, 1}}));
    Wait(2);
    EXPECT_THAT(TypesOf(native), testing::ElementsAre(int(ETroopType::eREINFORCE)));
    while (!TroopsOf(native).empty()) ASSERT_NO_FATAL_FAILURE(FinishLeg());
}

TEST_F(NativesTest, TheyJoinTheRallyOfAMember) {
    Player& native = *Kingdom::Of(server).Natives().back();
    AdmitToAlliance(FoundAlliance(Ann(), "Gulls", "GUL"), native);
    Get<RallySystem>().RequestCreateRally(300, FleetOf({{Battleship, 10}}).ToTroopMemberInfo(),
                                          CapitalOf(Cid()).Point());
    SettleBoth();
    Wait(2);
    EXPECT_THAT(TypesOf(native), testing::ElementsAre(int(ETroopType::eRALLY)));
    const Wire::RallyInfo& rally = *AllCampaigns(server).back();
    // One member may fill at most an equal share of the rally, its size divided by its number of
    // armies.
    EXPECT_LE(CountShips(TroopsOf(native)), rally.maxArmySize / rally.maxArmyCount) << "others want room as well";
}

}  // namespace
}  // namespace Standin
