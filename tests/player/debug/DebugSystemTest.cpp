/*
 * Compares the power and abilities that the client works out itself with those the server reports.
 * Record registers a handler for an event and gathers what it returns, so it must come before the
 * request is sent; Settle then lets the answers arrive. The checks inside the handlers run once
 * for each answer, and the gathered lists show afterwards how many answers came.
 */
#include "base/model/PortClient.h"
#include "captains/CaptainSystem.h"
#include "player/debug/QueryEvents.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

using DebugSystemTest = PortClient;

int PowerOfAll(const auto& records) {
    int power = 0;
    for (const auto& record : records) power += record->power;
    return power;
}

TEST_F(DebugSystemTest, ShowsThePowerOfClientAndServerSideBySide) {
    LogIn();
    Get<CaptainSystem>().Hire(1);
    Settle();
    const auto& totals = Record<EventQueryPowerState>([](auto& state) {
        for (std::size_t source = 0; source < 8; ++source)
            EXPECT_EQ(state.ClientPowerList.at(source)->power, state.PowerList.at(source)->power) << source;
        return PowerOfAll(state.ClientPowerList);
    });
    // The handler returns whether the source gives any power to cities, ships or captains.
    // Comparing sums alone would also pass if both sides were empty, so the expected list says
    // that sources 0, 3 and 6 must have some and 7 has none.
    const auto& details = Record<EventQueryPowerDetailState>([](auto& state) {
        const auto& there = *state.QueryResponse;
        EXPECT_EQ(PowerOfAll(state.ClientCities), PowerOfAll(there.ciyies));
        EXPECT_EQ(PowerOfAll(state.ClientShips), PowerOfAll(there.ships));
        EXPECT_EQ(PowerOfAll(state.ClientCaptain), PowerOfAll(there.captain));
        for (const auto& captain : there.captain)
            EXPECT_EQ(PowerOfAll(state.ClientCaptainSkill.at(captain->id)), PowerOfAll(captain->skill));
        return PowerOfAll(state.ClientCities) + PowerOfAll(state.ClientShips) + PowerOfAll(state.ClientCaptain) > 0;
    });
    Bus().SendEvent(EventQueryPowerRequest::Alloc());
    for (const int source : {0, 3, 6, 7}) Bus().SendEvent(EventQueryPowerDetailRequest::Alloc(source));
    Settle();
    // Exactly one answer may come, and its eight sources must add up to the total that the player
    // sees.
    EXPECT_THAT(totals, testing::ElementsAre(Me().TotalPower().Value()));
    EXPECT_THAT(details, testing::ElementsAre(true, true, true, false));
}

TEST_F(DebugSystemTest, ListsTheAbilitiesOfTheSourcesThatItKnows) {
    LogIn();
    const auto& counts = Record<EventQueryAbilityState>([](auto& state) {
        EXPECT_FALSE(state.AbilityFromSources[0].empty());
        return int(state.AbilityList.size());
    });
    Bus().SendEvent(EventQueryAbilityRequest::Alloc("all"));
    Settle();
    Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY tooMany;
    // Twelve entries are sent, each with one value, but the list may hold only 11 afterwards: a
    // longer message must not make it grow.
    for (int source = 0; source < 12; ++source) {
        AddTo(AddTo(tooMany.infoListOfSources).data);
        AddTo(AddTo(tooMany.infoListOfQueries).data);
    }
    Hear(tooMany);
    Settle();
    EXPECT_THAT(counts, testing::ElementsAre(testing::Gt(0), 11));
}

}  // namespace
}  // namespace Standin
