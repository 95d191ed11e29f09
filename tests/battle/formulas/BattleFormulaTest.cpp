/*
 * Pins the damage and rate formulas to exact numbers. The fixture loads one set of parameters into
 * the tables and fills hit with one attack, whose fields the tests change as needed. A result
 * function uses its draw to pick a miss, a critical or a normal hit, takes the low bound into
 * account for a weak attack and cuts the outcome to a whole number. The hooks add a word to heard
 * for a miss, a critical hit or a low bound, so the path taken can be checked along with the
 * damage.
 */
#include "battle/formulas/BattleFormula.h"

#include "battle/TestBattle.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic::BattleFormula {
namespace {

class Formulas : public testing::Test {
protected:
    Formulas() {
        TableManager::LoadBattleParameters(tables, {{"FormulaDamage_1", "1.3"},
                                                    {"FormulaDamage_2", "1.1"},
                                                    {"FormulaDamage_3", "0.61"},
                                                    {"FormulaDamage_Defense", "0.013"},
                                                    {"FormulaLowBoundDamage_Attack", "0.004"},
                                                    {"FormulaLowBoundDamage_3", "0.52"},
                                                    {"FormulaADRatio_1", "0.5"},
                                                    {"FormulaCriticalDamage_1", "1.5"},
                                                    {"FormulaLowBoundCriticalDamage_1", "1.7"},
                                                    {"FormulaAccuracyRate_1", "1.2"},
                                                    {"FormulaAccuracyRate_2", "1.05"},
                                                    {"FormulaAccuracyRate_3", "0.1"},
                                                    {"FormulaAccuracyRate_Dodge", "0.8"},
                                                    {"MinFormulaAccuracyRate", "0.25"},
                                                    {"MaxFormulaAccuracyRate", "1"},
                                                    {"FormulaCriticalRate_1", "1"},
                                                    {"FormulaCriticalRate_2", "1"},
                                                    {"FormulaCriticalRate_3", "0.125"},
                                                    {"FormulaCriticalRate_AntiCritical", "3"},
                                                    {"MaxFormulaCriticalRate", "0.5"},
                                                    {"BuildingDamage_Defense", "0.017"},
                                                    {"BuildingLowBoundDamage_Attack", "0.006"},
                                                    {"BuildingLowBoundDamage_3", "0.43"},
                                                    {"VsBuildingDamage_Defense", "0.021"},
                                                    {"PVEFormulaDamage_3", "0.7"},
                                                    {"PVELowBoundDamage_3", "0.35"},
                                                    {"PvESkillDamage_Defense", "0.003"},
                                                    {"PvESkillVsShipDamage_1", "1.9"},
                                                    {"ShipRangeSpeedRate", "4"},
                                                    {"BattleSuppress_up", "1.5"},
                                                    {"BattleSuppress_bt_up", "3"}});
        hooks.onMissHappen = [this] { heard += "miss "; };
        hooks.onCriticalHappen = [this] { heard += "critical "; };
        hooks.onLowboundHappen = [this] { heard += "low "; };
    }

    TableManager::TestTables tables;
    /// It misses a quarter of the time and is critical 12 times in a hundred.
    HitValues hit{.fromAttack = 317,
                  .fromFleetSize = 1234,
                  .fromAmmoCount = 77,
                  .fromAccuracy = 100,
                  .fromCritical = 100,
                  .fromCriticalDamageRate = 0.25f,
                  .fromPenetrationRate = 0.15f,
                  .formulaSuppressRate = 1.35f,
                  .fromDARate = 0.539f,
                  .toDefense = 410,
                  .toDodge = 99,
                  .toAntiCritical = 100,
                  .toDRRate = 0.127f};
    FormulaHooks hooks;
    std::string heard;
};

// The numbers were worked out apart from this code, step by step in the precision of each.
TEST_F(Formulas, EveryDamageIsRightToTheLastBit) {
    struct Case {
        DamageFamily family;
        bool isPVE;
        std::array<float, 4> damages;
    };
    // A critical hit is 1.5 + 0.25 times the damage: 10854 * 1.75 = 18994.5. For the low bound the
    // bound is first cut to a whole number and the 0.25 is added after the product: 13512 * 1.5 +
    // 0.25 = 20268.25.
    for (const Case& c : {Case{ShipToShip, false, {10854, 13512.4082f, 18994.5f, 20268.25f}},
                          Case{ShipToShip, true, {20597, 4030.36768f, 36044.75f, 6045.25f}},
                          Case{BuildingToShip, false, {1609.35742f, 1601.60034f, 2816.37549f, 2401.75f}},
                          Case{BuildingToShip, true, {2379.34692f, 1131.26953f, 4163.85693f, 1696.75f}},
                          Case{ShipToBuilding, false, {5413.39697f, 4166.51758f, 9473.44434f, 22970.6504f}},
                          Case{ShipToBuilding, true, {10272.4951f, 2358.55347f, 17976.8672f, 6851.25f}}}) {
        hit.isPVE = c.isPVE;
        EXPECT_EQ((std::array{c.family.damage(hit), c.family.lowBoundDamage(hit), c.family.criticalDamage(hit),
                              c.family.lowBoundCriticalDamage(hit)}),
                  c.damages);
    }
    EXPECT_EQ(FormulaTacticToShipDamage(500.5f, 410, 1234), 62472);
    EXPECT_EQ(FormulaTacticToBuildingDamage(500.5f, 410, 77, 2.5), 11790);
}

TEST_F(Formulas, TheDrawPicksMissCriticalOrNormal) {
    ASSERT_EQ(FormulaMissRate(100, 99), 0.25f);
    ASSERT_EQ(FormulaCriticalRate(100, 100), 0.12f);
    // This is the upper edge of the critical share, summed in float. The edge itself still counts
    // as critical, and the next float above it is a normal hit.
    const float lastCritical = 0.25f + 0.12f;
    // A draw of exactly 0 is a normal hit, so misses lie above 0 and up to 0.25. NAN fails every
    // ordered comparison and ends as a normal hit too.
    for (const auto& [draw, damage, outcome] : {std::tuple{0.0f, 10854, ""},
                                                {1e-9f, 0, "miss "},
                                                {0.25f, 0, "miss "},
                                                {lastCritical, 18994, "critical "},
                                                {std::nextafter(lastCritical, 1.0f), 10854, ""},
                                                {NAN, 10854, ""}}) {
        heard.clear();
        EXPECT_EQ(FormulaDamageResult(draw, hit, hooks), damage) << draw;
        EXPECT_EQ(heard, outcome) << draw;
    }
}

TEST_F(Formulas, AWeakAttackDealsAtLeastItsLowBound) {
    // 317 / 634 is exactly the limit of 0.5 from FormulaADRatio_1, which counts as weak. With a
    // defence of 633 the ratio is just above it, and the attack is not weak.
    hit.toDefense = 634;
    EXPECT_EQ(FormulaDamageResult(1, hit, hooks), 13512);
    EXPECT_EQ(FormulaDamageResult(0.3f, hit, hooks), 20268);
    EXPECT_EQ(heard, "low critical low ");
    hit.isPVE = true;
    // The PvE low bound is about 4030 and the damage is higher, so the damage stands even though
    // the attack is weak.
    EXPECT_EQ(FormulaDamageResult(1, hit), int(FormulaDamage(hit))) << "here the low bound is the smaller";
    EXPECT_FALSE(FormulaADRatio(317, 633));
    EXPECT_TRUE(FormulaADRatio(0, 0));
}

TEST_F(Formulas, RatesStayWithinTheirLimits) {
    // Inputs below 1 count as 1 here. The limits 1, 0.25 and 0.5 checked below are the maximum and
    // minimum rates that the fixture loads.
    EXPECT_EQ(FormulaAccuracyRate(0, -5), FormulaAccuracyRate(1, 1));
    EXPECT_EQ(FormulaAccuracyRate(1000, 1), 1);
    EXPECT_EQ(FormulaAccuracyRate(1, 1000), 0.25f);
    EXPECT_EQ(FormulaCriticalRate(1, 0), 0);
    EXPECT_EQ(FormulaCriticalRate(2, 1000), 0);
    EXPECT_EQ(FormulaCriticalRate(1000, 0), 0.5f);
    // The float nearest to 0.53 lies slightly below it, so cutting after two digits gives 0.52.
    // The cut goes toward zero, hence -1.23 for -1.239.
    EXPECT_EQ(GetFrag(0.53f, 2), 0.52f);
    EXPECT_EQ(GetFrag(-1.239f, 2), -1.23f);
    EXPECT_EQ(FormulaMaxFleetSize(10, 0.25f), 12);
    EXPECT_EQ(FormulaGateAmmoSize(-3, 0.5f), -5);
    EXPECT_EQ(BuildingDetectRange(5, 3), 17);
}

TEST_F(Formulas, OnlyHitsWithBuildingsLimitTheReductionAndRepeat) {
    // The damage is cut to a whole number before it is repeated: 3 * 5413 = 16239, whereas 3 *
    // 5413.397 would give 16240. A count of 0 still deals one hit.
    EXPECT_EQ(VsBuildingDamageResult(1, hit, 3), 3 * 5413);
    EXPECT_EQ(VsBuildingDamageResult(1, hit, 0), 5413);
    HitValues limited = hit;
    limited.toDRRate = 1;
    hit.toDRRate = 1.2f;
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(BuildingDamageResult(1, hit), BuildingDamageResult(1, limited)); }),
                testing::HasSubstr("toFormulaDRRate > 1 1.2"));
    // Between ships a reduction of 1.2 is not held to 1, so it takes off more than a reduction of
    // 1 does.
    EXPECT_LT(FormulaDamageResult(1, hit), FormulaDamageResult(1, limited));
    limited.toDRRate = 0;
    hit.toDRRate = -1;
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(VsBuildingDamageResult(1, hit, 1), VsBuildingDamageResult(1, limited, 1)); }),
                testing::HasSubstr("toFormulaDRRate < 0 -1"));
}

TEST_F(Formulas, TheTraceShowsEveryCandidateAndRaisesNothing) {
    hooks.SHOW_LOG = true;
    hooks.onOutPut = [this](const std::string& line) { heard += line + ";"; };
    BuildingDamageResult(1, hit, hooks);
    // The attack is not weak, 317 / 410 being about 0.77, and a draw of 1 is a normal hit. The
    // trace lists the other three damages all the same, cut to whole numbers.
    EXPECT_EQ(heard,
              "ADRatio False;MissRate 0.25;AccuracyRate 0.75;CriticalRate 0.12;LowBoundCritical 2401;Critical "
              "2816;LowBound 1601;Damage 1609;");
}

TEST_F(Formulas, TheLastRuleThatAppliesGivesTheSuppression) {
    tables.Load<TableManager::BattleSuppressSettings>(
        "ID|AttackerType|DefenderType|AttackerAbility|DefenderAbilityType|UseParameterType|UseParameterType2",
        {"1|1|0|7|8|2|10", "2|1|3|7|9|0|0", "3|2|4|7|8|11|0"});
    const SuppressRates own{SuppressRateBind::AllocateSelf(7, 5), SuppressRateBind::AllocateSelf(7, 0.75f)};
    const SuppressRates weaker{SuppressRateBind::AllocateSelf(8, 0.5f)}, stronger{SuppressRateBind::AllocateSelf(8, 1)};
    // Rule 1 gives BattleSuppress_up plus the attacker's lead over the defender. Of the two values
    // own has for 7, the later one counts, so the rate is 1.5 + (0.75 - 0.5) = 1.75. Against a
    // value of 1 the lead would be negative and counts as 0.
    EXPECT_EQ(GetSuppressRate(1, own, 2, weaker), 1.75f);
    EXPECT_EQ(GetSuppressRate(1, own, 2, stronger), 1.5f);
    EXPECT_EQ(GetSuppressRate(1, own, 2, {}), 1.5f);
    // Rules 1 and 2 both fit these types, as a defender type of 0 in the table does not narrow the
    // rule. Rule 2 comes later and names no parameter, which leaves 1.
    EXPECT_EQ(GetSuppressRate(1, own, 3, weaker), 1);
    EXPECT_EQ(GetSuppressRate(2, own, 4, weaker), 1.25f);
    EXPECT_EQ(GetSuppressRate(2, own, 3, weaker), 1);
    // The shown rate starts from BattleSuppress_bt_up instead: 3 + 0.25.
    EXPECT_EQ(GetShownSubmarinSuppressRate(own, 2, weaker), 3.25f);
}

}  // namespace
}  // namespace GameLogic::BattleFormula
