/*
 * Checks that BattleModule collects the right values for a hit and passes them to the damage
 * formulas, and how damage events and player bonuses reach units. Fleet and Tower make units with
 * either attacking or defending values, and hit holds what the formula should receive. ExpectHits
 * then fires many shots and compares each with the formula for the same random draw. A test
 * therefore changes the battle and hit together, and the two must stay in step.
 */
#include <fstream>
#include <iterator>

#include "battle/TestBattle.h"
#include "battle/formulas/PlayerAbility.h"
#include "battle/units/records/UnitEvents.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {
namespace {

/// The formulas have tests of their own. These ask whether each value reaches its place in them, so all values differ.
class ModuleDamage : public testing::Test, public TestBattle {
protected:
    ModuleDamage() {
        // The path is relative, so the tests need a working directory that contains content.
        std::ifstream file("content/TableSetting/BattleParameter.bytes");
        tables.files["BattleParameter.bytes"] = std::string(std::istreambuf_iterator<char>(file), {});
        TableManager::BattleParameterSettings::GetInstance().ReloadAll(nullptr);
        tables.Load<TableManager::ShipSettings>("ShipID|Type", {"1|4", "2|1"});
        tables.Load<TableManager::TowerSettings>("TowerID|Count", {"1|6"});
    }

    // Arm sets the attacking values and Armour the defending ones, so a value read from the wrong
    // side does not match hit.
    static void Arm(BaseBattleAbility& ability) {
        ability.Attack = 9000;
        ability.Accuracy = 300;
        ability.Critical = 700;
        ability.CriticalDamageRate = 0.5f;
        ability.PenetrationRate = 0.25f;
        ability.DamageAddRate = 0.375f;
    }
    static void Armour(BaseBattleAbility& ability) {
        ability.Defense = 400;
        ability.Dodge = 500;
        ability.AntiCritical = 200;
        ability.DamageReduceRate = 0.125f;
    }
    /// With 4 of its 10 ships.
    Handle<IUnit> Fleet(void (*equip)(BaseBattleAbility&), UnitType type = UnitType::Battleship) {
        const auto info = FleetInfo(CampType::Attacker);
        info->UnitType = type;
        info->TableId = type == UnitType::Submarine ? 2 : 1;
        info->FleetSize = 4;
        equip(*info->ShipBattleAbility);
        return Create(info);
    }
    Handle<IUnit> Tower(void (*equip)(BaseBattleAbility&)) {
        const auto info = Info(CampType::Defender, UnitType::BattleBuilding);
        info->TableId = 1;
        equip(info->BuildingBattleAbility.emplace());
        return Create(info);
    }
    /// Hits often enough to meet every outcome; each hit must be the formula's for the next draw.
    void ExpectHits(IUnit& attacker, IUnit& target, float rate, const std::function<int(float)>& formula) {
        // A copy of the generator foretells the draws without disturbing the module's own. The
        // states must agree at the end, so a shot that draws twice or not at all fails.
        XorShiftRandom random = module.Random();
        int total = 0;
        for (int shot = 0; shot < 200; ++shot) {
            const int damage = module.CalculateDamage(*attacker.AsAttacker(), *target.AsTarget(), rate);
            ASSERT_EQ(damage, formula(random.NextFloat()));
            total += damage;
        }
        EXPECT_EQ(module.Random().State(), random.State());
        // Guards against a run in which each shot misses, where equal zeros would prove nothing.
        EXPECT_EQ(total == 0, module.Context().switches.NO_DAMAGE_FLAG);
    }
    void ExpectHitsOnShip(IUnit& attacker, IUnit& target) {
        ExpectHits(attacker, target, 1, [this](float draw) { return BattleFormula::FormulaDamageResult(draw, hit); });
    }

    // Repeats the numbers of Arm and Armour; the 4 is the present size from Fleet. Tests overwrite
    // the fields in which their case differs.
    HitValues hit{9000, 4, 0, 300, 700, 0.5f, 0.25f, 1, 0.375f, 400, 500, 200, 0.125f};
};

TEST_F(ModuleDamage, AFleetHitsWithItsPresentSizeButInAStageWithItsFirst) {
    const auto attacker = Fleet(Arm), ship = Fleet(Armour), tower = Tower(Armour);
    for (const bool isPVE : {false, true}) {
        module.SetIsPVE(hit.isPVE = isPVE);
        hit.fromFleetSize = isPVE ? 10 : 4;
        // The rate applies to the finished result, which is halved and then cut to a whole number:
        // a hit of 7 becomes 3.
        ExpectHits(*attacker, *ship, 0.5f,
                   [&](float draw) { return BattleFormula::FormulaDamageResult(draw, hit) / 2; });
        ExpectHits(*attacker, *tower, 0.5f,
                   [&](float draw) { return BattleFormula::VsBuildingDamageResult(draw, hit, 1) / 2; });
    }
    EXPECT_TRUE(module.Context().attack.missHappen && module.Context().attack.criticalHappen);
}

TEST_F(ModuleDamage, ATowerHitsWithItsAmmunitionAndKnowsNoDecrease) {
    const auto tower = Tower(Arm), ship = Fleet(Armour);
    const auto formula = [&](float draw) { return BattleFormula::BuildingDamageResult(draw, hit); };
    // Row 1 of the tower table has a Count of 6, and half as much again makes the expected 9. The
    // rate of 0.5 is passed below, but the formula is not halved, since towers ignore it.
    module.ability_1090 = 0.5f;
    module.oriAmmoCount = 40;
    hit.fromFleetSize = 10;
    hit.fromAmmoCount = 9;
    ExpectHits(*tower, *ship, 0.5f, formula);

    // Row 99 does not exist, so the count falls back to oriAmmoCount.
    tower->UnitInfo()->TableId = 99;
    hit.fromAmmoCount = 40;
    ExpectHits(*tower, *ship, 1, formula);
    tower->UnitInfo()->TableId = 1;
}

TEST_F(ModuleDamage, WithoutDamageEachHitStillDraws) {
    // The switch must not skip the draw. Otherwise the random numbers after a hit would differ
    // between battles with and without damage.
    module.Context().switches.NO_DAMAGE_FLAG = true;
    for (const auto& [attacker, target] :
         {std::pair{Fleet(Arm), Fleet(Armour)}, {Fleet(Arm), Tower(Armour)}, {Tower(Arm), Fleet(Armour)}})
        ExpectHits(*attacker, *target, 1, [](float) { return 0; });
}

TEST_F(ModuleDamage, ASubmarineThatIsSeenHasAnotherSuppression) {
    // The types 1 and 4 are those given to ship rows 2 and 1 in the fixture, the submarine and the
    // battleship.
    tables.Load<TableManager::BattleSuppressSettings>("ID|AttackerType|DefenderType|UseParameterType|UseParameterType2",
                                                      {"1|1|4|2|1"});
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // If both constants were equal, the test could not tell the two cases apart.
    ASSERT_NE(constants.BattleSuppress_up, constants.BattleSuppress_down);
    const auto submarine = Fleet(Arm, UnitType::Submarine), ship = Fleet(Armour);
    hit.formulaSuppressRate = constants.BattleSuppress_up;
    ExpectHitsOnShip(*submarine, *ship);
    submarine->AsTarget()->SetIsSeen(true);
    hit.formulaSuppressRate = constants.BattleSuppress_down;
    ExpectHitsOnShip(*submarine, *ship);
}

TEST_F(ModuleDamage, EffectsChangeTheValuesOfTheirOwnSideAlsoWhenTheHitTriggersThem) {
    tables.Load<TableManager::BattleEffectSettings>(
        "BattleEffectID|Type|CheckType|Value1|Value2|TriggerID|Duration",
        {"1|2|1|10|0.5|0|-1", "2|2|1|0.9|0.25|0|-1", "3|2|2|100|0|0|-1", "4|2|3|0|1|0|-1", "5|2|7|0.25|0|0|-1",
         "6|2|8|0|1|0|-1", "7|2|10|0.25|0|0|-1", "8|2|5|0|-0.5|0|-1", "9|2|4|-50|0|0|-1", "10|2|6|0.125|0|0|-1",
         "11|2|9|0|2|0|-1", "12|1|1|999|0|0|-1", "13|10|4|0|0|2|-1"});
    const auto attacker = Fleet(Arm), target = Fleet(Armour);
    for (const int id : {1, 3, 4, 5, 6, 7, 8, 12}) attacker->AttatchBattleEffect(id);
    for (const int id : {1, 8, 9, 10, 11, 13}) target->AttatchBattleEffect(id);
    // Value1 is added and Value2 is a share of the base value. Attack is 9000 * (1 + 0.5 + 0.25) +
    // 10.9, cut to 15760; the 0.25 and 0.9 come from effect 2, which the target's effect 13
    // triggers on the attacker. Defense is 400 * (1 - 0.5) = 200, and AntiCritical 200 * (1 + 2) =
    // 600. Effect 12 has another Type and adds nothing, nor does the attack bonus on the target.
    hit = {15760, 4, 0, 400, 1400, 1, 0.5f, 1, 0.625f, 200, 450, 600, 0.25f};
    ExpectHitsOnShip(*attacker, *target);
}

TEST_F(ModuleDamage, LandsAtTheStartOfTheNextFrameAlsoOnAUnitThatIsGone) {
    const auto info = Info(CampType::Defender);
    TargetBuoy* const target = Add<TargetBuoy>(info).Get();
    Step();
    // The negative damage must not heal: 100 - 30 leaves 70, not 75. Nothing is taken off before
    // the next Step, by which time the unit is already destroyed.
    for (const int damage : {30, -5})
        module.EventSystem().SendEvent(
            CauseDamageEvent::Allocate(module.Context(), nullptr, target, damage, true, false));
    target->Destroy(false);
    EXPECT_EQ(info->NowHp, 100);
    Step();
    EXPECT_EQ(info->NowHp, 70);
    EXPECT_THROW(module.CauseDamage(*Make<TargetBuoy>(Info(CampType::Attacker, UnitType::Cannon)), 1, false, false),
                 std::out_of_range);
}

TEST_F(ModuleDamage, OnlyTheTeamOfAPlayerGetsHisBonuses) {
    const TechAbilityBonus research;
    const auto bonuses = std::make_shared<PlayerAbility>(7);
    bonuses->AddBaseAbility(research);
    module.AddPlayerAbility(bonuses);
    const auto ship = Fleet(Arm);
    EXPECT_EQ(module.CreateBattleAbility(*ship), nullptr);
    // The bonuses were made for player 7, and the team id is what links a ship to them. Before
    // this line the ship gets no ability at all.
    ship->UnitInfo()->TeamId = 7;
    EXPECT_EQ(module.CreateBattleAbility(*ship)->Attack, 100);
}

}  // namespace
}  // namespace GameLogic
