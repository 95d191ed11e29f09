/*
 * Checks how a march turns its notice and the clock into a position, a speed, a rest time and a
 * list of ship icons. Positions run between the middles of tiles, hence the .5 in the figures.
 * Time is stepped by the world's clock after the march is made, and a refresh in the middle of the
 * way must not make it jump.
 */
#include "world/marches/March.h"

#include "core/types/TimeZone.h"
#include "world/map/MapWorld.h"

namespace MapNotices {
namespace {

using MarchTest = MapWorld;
using testing::ElementsAre;
constexpr auto Stranger = March::MarchRelation::Other;

// The notice owns the new troop, so the reference stays good when more are added. Without stacks
// the troop has no member record at all, not an empty one.
Wire::AreaTroopInfo& AddTroop(March::Notice& notice, const std::string& name, int troopId,
                              const std::vector<std::pair<int, int>>& stacks = {}) {
    auto& troop = *notice.subTroops.emplace_back(std::make_shared<Wire::AreaTroopInfo>());
    troop.playerName = name;
    troop.troopId = troopId;
    for (const auto& [ship, count] : stacks) {
        if (!troop.member) troop.member = std::make_shared<Wire::TroopMemberInfo>();
        auto& stack = *troop.member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
        stack.nShipId = ship;
        stack.nCount = count;
    }
    return troop;
}

TEST_F(MarchTest, ItGoesOnFromWhereItIsDrawn) {
    March march(Troop(1, {0, 0}, {100, 0}), Stranger, 0);
    const auto route = march.Line();
    // The argument acts as the length of what is drawn, and the answer is its middle: a length of
    // 10 that starts at 0.5 has its middle at 5.5. At the other end, a length of 2 stops at 59.5,
    // one short of 60.5.
    EXPECT_FLOAT_EQ(march.NowPosition(10).x, 5.5f);
    EXPECT_FLOAT_EQ(march.NowPosition(100).x, 50.5f);
    world.Step(40);
    EXPECT_FLOAT_EQ(march.NowPosition(0).x, 40.5f);
    EXPECT_EQ(march.RemindTime(), 60);

    // At 40 seconds 60 were left; cutting 50 leaves 10 seconds for the 20 tiles from 40 to 60. So
    // five seconds later it has gone ten tiles on, to 50.5. Speed is that of the whole way
    // instead, 60 tiles in 50 seconds.
    March::Notice faster;
    faster.truncation = 50;
    faster.destination = Point(60, 0, 5);
    march.RefreshMarch(faster);
    EXPECT_FLOAT_EQ(march.NowPosition(0).x, 40.5f);
    world.Step(5);
    EXPECT_FLOAT_EQ(march.NowPosition(0).x, 50.5f);
    EXPECT_FLOAT_EQ(march.Speed(), 1.2f);
    world.Step(50);
    EXPECT_FLOAT_EQ(march.NowPosition(2).x, 59.5f);
    EXPECT_EQ(march.RemindTime(), 0);
    // The refresh moves the ships only; the drawn line and the end's id stay those of the first
    // notice.
    EXPECT_EQ(march.Line().p2, route.p2);
    EXPECT_EQ(march.EndPos.AreaObjID, 0u);
}

TEST_F(MarchTest, ItSailsOnWhileTheClocksAreChanged) {
    const TimeZone zone(TimeZone::CentralEurope);
    for (const auto now : TimeZone::MomentsAroundChanges) {
        world.GetClock().SetToday(now);
        // Setting the day moves the clock, so the server's time is tied to it anew before the
        // march starts.
        Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false);
        const March march(Troop(1, {0, 0}, {100, 0}, 2000), Stranger, 0);
        world.GetClock().Advance(std::chrono::seconds(800));
        // 800 of 2000 seconds are 40 of 100 tiles, even if the local hour was skipped or repeated
        // meanwhile.
        EXPECT_FLOAT_EQ(march.NowPosition(0).x, 40.5f) << now.time_since_epoch().count();
    }
}

TEST_F(MarchTest, WithoutTimeLeftItHasArrived) {
    for (const int seconds : {0, -5}) {
        const March march(Troop(1, {0, 0}, {10, 0}, seconds), Stranger, 0);
        EXPECT_EQ(march.NowPosition(0), march.End3DPos());
        EXPECT_EQ(march.Speed(), 0);
    }
    EXPECT_EQ(March({}, Stranger, 0).NowPosition(1), Engine::Vector3(0.5f, 0, 0.5f));

    const March lesson(1, 0, 0, 0, 10, 20, Stranger);
    world.Step(5);
    // Ten tiles in 20 seconds: after five it has gone 2.5 from the middle at 0.5.
    EXPECT_FLOAT_EQ(lesson.NowPosition(0).z, 3);
    EXPECT_THAT(lesson.ShipTypeList, testing::AllOf(testing::SizeIs(5), testing::Each(testing::AnyOf(1, 2, 3, 4))));
}

TEST_F(MarchTest, ItsIconsAreThoseOfTheSmallestStacks) {
    auto notice = Troop(1, {0, 0}, {1, 1});
    AddTroop(notice, "Ada", 1, {{101, 50}, {999, 1}, {201, 2}});
    AddTroop(notice, "Bo", 2, {{301, 8'000'000}});  // the product wraps
    AddTroop(notice, "Ada", 3);
    March march(notice, Stranger, 0);
    // Four stacks give three icons, as ship 999 adds none. The wrapped product makes the largest
    // stack count as the smallest, so it comes first.
    EXPECT_THAT(march.ShipTypeList, ElementsAre(2, 1, 0));
    // Ada has two troops here. Her first one is the answer, and only IsInMarch knows of her third
    // as well.
    EXPECT_EQ(march.GetSelfTroopID("Ada"), 1);
    EXPECT_TRUE(march.IsInMarch("Ada", 3) && !march.ContainsTroopID("Ada", 3) && march.ContainsTroopID("Bo", 2));

    // Scouts and gatherers show one icon of their own, whatever ships they carry.
    for (const auto& [type, icon] : {std::pair(ETroopType::eSCOUT, 4), {ETroopType::eGATHER_RESOURCE, 5}}) {
        notice.type = type;
        march.UpdateMarch(notice);
        EXPECT_THAT(march.ShipTypeList, ElementsAre(icon));
    }
    // Up to five stacks show one icon each; beyond that the number grows in steps, with 10 still
    // at 6 and 40 still at 8.
    for (const auto& [stacks, icons] : {std::pair(0u, 0u), {5, 5}, {10, 6}, {11, 7}, {40, 8}, {41, 9}}) {
        auto fleet = Troop(1, {0, 0}, {1, 1});
        AddTroop(fleet, "Ada", 1, std::vector(stacks, std::pair(101, 1)));
        EXPECT_EQ(March(fleet, Stranger, 0).ShipTypeList.size(), icons) << stacks;
    }
}

}  // namespace
}  // namespace MapNotices
