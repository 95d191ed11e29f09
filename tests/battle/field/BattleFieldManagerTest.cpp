/*
 * Checks how units are filed in a grid of cells and found again by range, camp and type. Place and
 * Move put units into the module; Near asks for those around asker and joins their names, so the
 * order of an answer shows as text. The module keeps an answer and may give it again to an equal
 * query, so a test that needs a fresh one has to change the query or let frames pass with Step.
 */
#include "battle/TestBattle.h"

namespace GameLogic {
namespace {

class Grid : public testing::Test, public TestBattle {
protected:
    Grid() { module.SetIsPVE(true); }

    Handle<TargetBuoy> Place(const char* name, const Vector3& position, CampType camp = CampType::Attacker,
                             UnitType type = UnitType::Battleship) {
        auto unit = Make<TargetBuoy>(Info(camp, type), position, name);
        module.Add(unit.Get());
        return unit;
    }
    void Move(ITargetableUnit& unit, const Vector3& position) {
        unit.Transform().SetPosition(position);
        module.UpdateUnitData(unit);
    }
    static std::string Names(TargetList units) {
        std::string names;
        for (const IUnit* unit : units) names += unit->Name();
        return names;
    }
    std::string Near(float range) { return Names(module.GetTargetableUnitsByCampInRange(*asker, range)); }

    const Handle<Buoy> asker = Add(Info());
};

TEST_F(Grid, PositionsOutsideTheFieldLieInItsOutermostCells) {
    const BattleFieldManager grid({}, 50, 50, 4);
    EXPECT_EQ(grid.getRegionIndex({0, 0, 0}).index, 324);
    // A column is the coordinate divided by 4, rounded down, plus 12, held within 0 and 25: -44.5
    // gives -12 + 12 = 0 and 51.9 gives 12 + 12 = 24. Rounding toward zero would put -1 in column
    // 12. The index is the column of x plus 26 times that of z, so the middle has 12 + 26 * 12 =
    // 324.
    for (const auto& [x, column] :
         {std::pair{-1.0f, 11}, {-44, 1}, {-44.5f, 0}, {-60, 0}, {51.9f, 24}, {52, 25}, {2e9f, 25}}) {
        EXPECT_EQ(grid.getRegionIndex({x, 0, 0}).x, column) << x;
        EXPECT_EQ(grid.getRegionIndex({0, 0, x}).index, 12 + 26 * column) << x;
    }
}

TEST_F(Grid, AnswersGoRowByRowAndByPlaceWithinACell) {
    Place("e", {-3, 0, 5});
    const auto b = Place("b", {1, 0, 1});
    Place("c", {2, 0, 2});
    const auto d = Place("d", {5, 0, 1});
    Place("a", {5, 0, -1});
    // a lies one row before the middle cell, b and c share that cell in the order they came, d is
    // one column further and e one row further.
    EXPECT_EQ(Near(20), "abcde");

    Move(*b, {9, 0, 1});
    // d enters the middle cell and takes the place b has just left, so it now comes before c.
    Move(*d, {3, 0, 3});
    EXPECT_EQ(Near(21), "adcbe");
}

TEST_F(Grid, ThePlaceVacatedLastIsTakenFirst) {
    Place("a", {1, 0, 1});
    const auto b = Place("b", {1, 0, 1}), c = Place("c", {1, 0, 1});
    Place("d", {1, 0, 1});
    for (const auto& leaving : {b, c}) Move(*leaving, {40, 0, 40});
    for (const char* const coming : {"e", "f"}) Place(coming, {1, 0, 1});
    EXPECT_EQ(Near(5), "afed");
}

TEST_F(Grid, FindsOnlyLivingTargetsOfTheCampAndTypeStrictlyInRange) {
    Place("s", {1, 0, 0}, CampType::Attacker, UnitType::Submarine);
    // Height plays no part in the distance: 50 up, this unit still counts as near.
    Place("b", {1, 50, 0});
    Place("S", {1, 0, 0}, CampType::Defender, UnitType::Submarine);
    Place("B", {1, 0, 0}, CampType::Defender);
    // This unit is exactly 5 away, since 3 * 3 + 4 * 4 = 25, and a range of 5 leaves it out.
    Place("edge", {3, 0, 4});
    Place("dead", {})->SetIsDead(true);
    Place("waiting", {})->SetEnabled(false);
    Place("claimed", {})->isTargetable = false;
    Place("skill", {}, CampType::Attacker, UnitType::PeriodAliveUnit);

    using enum CampType;
    EXPECT_EQ(Near(5), "sbSB");
    EXPECT_EQ(Names(module.GetTargetableUnitsByCampInRange(*asker, Defender, 5)), "SB");
    EXPECT_EQ(Names(module.GetTargetableUnitsByCampInRange(*asker, UnitType::Submarine, Attacker, 5)), "s");
    EXPECT_EQ(Names(module.GetTargetableUnitsByCampInRange(*asker, UnitType::Submarine, Defender, 5)), "S");
    EXPECT_EQ(Names(module.GetTargetableUnitsByCampInRange(*asker, UnitType::Battleship, Attacker, 5)), "b");
    // Squaring alone would make -20 as good as 20. The square of 3e38 overflows a float to
    // infinity, and such a range still has to find units.
    EXPECT_EQ(Near(-20), "");
    EXPECT_EQ(Near(3e38f), "sbSBedge");
}

TEST_F(Grid, AnAnswerServesTwoMoreFramesAndHoldsItsDead) {
    IUnit* const sunk = Place("a", {1, 0, 0}).Get();
    const auto other = Place("b", {30, 0, 0});
    Step();
    EXPECT_EQ(Near(5), "a");
    sunk->Destroy(false);
    for (const char* expected : {"a", "a", ""}) {
        Step();
        module.Remove(other.Get());  // lets the grid drop what it no longer needs
        // Had the answer let go of the sunk unit, this one could take its memory, and its name
        // would show up in the answer.
        const auto usurper = Make<TargetBuoy>(Info(), {}, "in the same memory");
        EXPECT_EQ(Near(5), expected);
    }
}

TEST_F(Grid, AnAnswerIsMadeAnewWhenAnythingAboutItsQueryChanges) {
    const auto unit = Place("a", {1, 0, 0});
    struct Case {
        const char* name;
        std::function<void()> change;
        float range;
        const char* expected;
    };
    for (const Case& c : {Case{"nothing", [] {}, 5, "a"}, Case{"the range", [] {}, 5.001f, ""},
                          Case{"a small move",
                               [&] {
                                   asker->Transform().SetPosition({1.7f, 0, 0});
                               },
                               5, "a"},
                          Case{"a larger one",
                               [&] {
                                   // This move is about 1.73 long with its height and 1.41
                                   // without. As 1.7 still counts as small, the height must be
                                   // part of the measure here.
                                   asker->Transform().SetPosition({1, 1, 1});
                               },
                               5, ""},
                          Case{"a new unit",
                               [&] {
                                   Place("far", {40, 0, 0});
                               },
                               5, ""},
                          Case{"a refresh", [&] { module.RefreshSearchCachedFrame(); }, 5, ""}}) {
        asker->Transform().SetPosition({});
        unit->isTargetable = true;
        Step(3);
        ASSERT_EQ(Near(5), "a");
        // From now on a kept answer still reads "a" while a new one is empty, which is how each
        // case shows which of the two it got.
        unit->isTargetable = false;
        c.change();
        EXPECT_EQ(Near(c.range), c.expected) << c.name;
    }
}

TEST_F(Grid, AgreesWithBothSearchesThatAskEveryUnit) {
    BattleFieldManager grid(module.Context().Memory(), 50, 50, 4);
    XorShiftRandom random(3);
    const auto anywhere = [&random] { return Vector3{random.Next(-70, 70), 0, random.Next(-70, 70)}; };
    std::vector<Handle<TargetBuoy>> units;
    for (int unit = 0; unit < 200; ++unit)
        units.push_back(
            Place("", anywhere(), CampType(unit % 2), unit % 3 ? UnitType::Destroyer : UnitType::Submarine));

    for (int query = 0; query < 300; ++query) {
        Move(*units[random.Next(200)], anywhere());
        for (const auto& unit : units) grid.UpdateUnitData(*unit);
        IUnit& from = *units[random.Next(200)];
        const float range = random.NextFloat() * 40;
        // The camp repeats after 3 queries and the type after 2, so six queries in a row go
        // through each pairing.
        const auto camp = FieldQuery::CampType(query % 3);
        const auto type = query % 2 ? FieldQuery::UnitType::Submarine : FieldQuery::UnitType::AnyType;

        const auto expected = testing::UnorderedElementsAreArray(module.GetTargetableUnits(from, type, camp, range));
        const TargetList byCells = grid.QueryBattleUnits(from, range, camp, type);
        const TargetList byFiling = grid.QueryBattleAllUnits(from, range, camp, type);
        ASSERT_THAT(std::vector(byCells.begin(), byCells.end()), expected);
        ASSERT_THAT(std::vector(byFiling.begin(), byFiling.end()), expected);
    }
}

}  // namespace
}  // namespace GameLogic
