/*
 * Checks the records that carry stats from the tables into a battle: how abilities are added and
 * multiplied, how a table row becomes a fleet or building record and then a stat block, and how an
 * army answers for its equipment. Records made by AllocateSelf are shared through handles, so the
 * tests watch who still holds them as well as their values. Tests that read tables load the rows
 * they need first.
 */
#include "battle/TestBattle.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/ArmyBind.h"
#include "battle/formulas/BuildingBind.h"
#include "battle/formulas/CombatFleetBind.h"
#include "battle/formulas/PlayerAbility.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/PartSettings.h"

namespace GameLogic {
namespace {

TEST(BattleAbility, APlayersBonusesAreAddedAndThenMultiplied) {
    BattleAbility ship, doubling;
    ship.Attack = 10;
    ship.Critical = 5;
    ship.BattleSpeed = 2;
    doubling.Attack = doubling.Critical = 1;
    doubling.BattleSpeed = 0.5f;
    const TechAbilityBonus tech;
    const VipAbilityBonus vip;
    PlayerAbility player(1);
    player.AddMultiplyAbility(doubling);
    player.AddBaseAbility(tech);
    player.AddBaseAbility(vip);
    // The multiplier was handed over first but is applied last. Tech and vip add 150 between them,
    // so the attack is (10 + 150) * 2 = 320 and not 10 * 2 + 150 = 170. The critical value stays
    // at 5 although the multiplier sets one.
    player.GetFinalBattleAbility(ship);
    EXPECT_EQ(std::tuple(ship.Attack, ship.Critical, ship.BattleSpeed), std::tuple(320, 5, 3.0f));
}

TEST(BattleAbility, AttackAndDefenceCutTheFractionBeforeTheyAddIt) {
    BuildingAbility tower;
    BattleAbility factor;
    tower.Attack = tower.Defense = tower.Accuracy = tower.Dodge = tower.Durable = 10;
    factor.Attack = factor.Defense = factor.Accuracy = factor.Dodge = factor.Durable = 2;
    // For accuracy, dodge and durability the factor is 2 * (1 - 0.5) = 1. Attack and defence cut
    // the -0.5 to 0 first and keep the full factor: 10 * 2 = 20.
    tower.MultiplyAbility(factor, -0.5f);
    EXPECT_EQ((std::array{tower.Attack, tower.Defense, tower.Accuracy, tower.Dodge, tower.Durable}),
              (std::array{20, 20, 10, 10, 10}));
}

TEST(BattleAbility, MergingChangesKnownSuppressionInPlaceAndSharesTheRest) {
    const auto shared = SuppressRateBind::AllocateSelf(7, 0.25f);
    BattleAbility own, other;
    own.BattleSuppressRate = {shared};
    other.BattleSuppressRate = {SuppressRateBind::AllocateSelf(9, 1), SuppressRateBind::AllocateSelf(7, 0.5f),
                                SuppressRateBind::AllocateSelf(9, 2)};
    // The rate for 7 is changed in the object itself, 0.25 + 0.5 = 0.75, which every holder of it
    // sees. The two rates for 9 are new to own and are appended as the same objects, not joined
    // with each other.
    own.PlusAbility(other);
    EXPECT_EQ(own.BattleSuppressRate,
              (SuppressRates{shared, other.BattleSuppressRate[0], other.BattleSuppressRate[2]}));
    EXPECT_EQ(shared->value, 0.75f);
    own.MultiplyAbility(other, 1);
    EXPECT_EQ(shared->value, 0.375f);
}

TEST(BattleAbility, OnlyAWarshipGivesItsValues) {
    TestBattle battle;
    battle.tables.Load<TableManager::ShipSettings>("ShipID|Type|Attack|Defense|MaxHP|Dodge", {"1|4|11|12|13|14"});
    const BattleAbility ship(*battle.Create(battle.FleetInfo(CampType::Attacker)));
    EXPECT_EQ((std::array{ship.Attack, ship.Defense, ship.Durable, ship.Dodge}), (std::array{11, 12, 13, 0}));
    EXPECT_EQ(BattleAbility(*battle.Add(battle.Info())).Attack, 0);
}

TEST(FleetBind, ComesFromARowAndBecomesAStatBlock) {
    TableManager::TestTables tables;
    tables.Load<TableManager::ShipSettings>("ShipID|Type|Attack|MaxHP|Speed|DamageReduceRate|Antidetect",
                                            {"201|2|11|0|3.5|1.4|6"});
    const auto fleet = TableManager::ShipSettings::Get(201)->ToFleetBind(12);
    fleet->suppressRate = {SuppressRateBind::AllocateSelf(7, 1)};
    const auto ability = fleet->ConvertData();
    // The row has a MaxHP of 0 and no column for the critical value, yet both come out as 1.
    // Below, the reduction of 1.4 is held to 1.
    EXPECT_EQ((std::array{fleet->fleetSize, fleet->oriFleetSize, ability->shipId, ability->Attack, ability->Durable,
                          ability->Critical}),
              (std::array{12, 12, 201, 11, 1, 1}));
    EXPECT_EQ((std::array{ability->BattleSpeed, ability->DamageReduceRate, ability->Antidetect}),
              (std::array{3.5f, 1.0f, 6.0f}));
    EXPECT_EQ(ability->BattleSuppressRate, fleet->suppressRate);

    CombatFleetBind shown{.shipId = 201, .oriFleetSize = 100, .fleetSize = 40, .durable = 50};
    // InitRound has to run before nowHp is read: it sets 40 * 50 = 2000 from the present size,
    // while MaxHP goes by the original one, 100 * 50.
    shown.InitRound();
    EXPECT_EQ((std::array{shown.MaxHP(), shown.nowHp, shown.shipType(), CombatFleetBind().shipType()}),
              (std::array{5000, 2000, 2, 1}));
}

// Pooled records used to keep their values and their army's list, which the next user emptied.
TEST(FleetBind, RecordsComeOutOfTheirPoolsLikeNew) {
    TableManager::TestTables tables;
    tables.Load<TableManager::TowerSettings>("TowerID|Defence|MaxHP|Detect", {"5|7|8|9"});
    const auto rate = SuppressRateBind::AllocateSelf(7, 1);
    {
        const auto army = ArmyBind::AllocateSelf();
        const auto fleet = army->Fleets.emplace_back(FleetBind::AllocateSelf());
        const auto tower = TableManager::TowerSettings::Get(5)->ToBuildingBind();
        EXPECT_EQ(std::tuple(tower->tableId, tower->Defense, tower->Durable, tower->Detect), std::tuple(5, 7, 8, 9.0f));
        army->suppressRate = fleet->suppressRate = tower->suppressRate = {rate};
        army->slotId = fleet->serialIdx = fleet->Attack = 3;
        fleet->ConvertData()->usedSkills = {1};
    }
    // The army, fleet and tower were released at the end of the block and must have dropped the
    // rate with that, so the handle here is the last one.
    EXPECT_EQ(rate->UseCount(), 1);
    EXPECT_EQ(ArmyBind::AllocateSelf()->slotId, 0);
    EXPECT_EQ(FleetBind::AllocateSelf()->serialIdx + FleetBind::AllocateSelf()->Attack, 0);
    EXPECT_EQ(BuildingBind::AllocateSelf()->Defense, 0);
    EXPECT_EQ(FleetBindAbility::AllocateSelf()->Attack, 0);
    EXPECT_TRUE(FleetBindAbility::AllocateSelf()->usedSkills.empty());
}

TEST(ArmyBind, AnswersForTheEquipmentOfOneTypeOfShip) {
    TableManager::TestTables tables;
    tables.Load<TableManager::PartBaseSettings>("PartID|Type|WeaponIndex", {"5|2|0", "7|3|0", "8|1|80"});
    // A quality row is found by the part's ID times 100 plus the quality: part 5 at quality 2 is
    // row 502.
    tables.Load<TableManager::PartQualitySettings>("PartQualityID|Skill1|Skill2", {"502|0|21", "801|21|22"});
    const auto army = ArmyBind::AllocateSelf();
    const auto equip = [&](EShipType type, std::vector<int> parts, std::vector<int> qualities) {
        const auto& equipment = army->ArmyEquipmentUnits.emplace_back(ArmyEquipmentUnitBind::AllocateSelf());
        equipment->shipType = int(type);
        equipment->equipmentList = std::move(parts);
        equipment->equipQuality = std::move(qualities);
    };
    equip(EShipType::EBattleShip, {99, 5, 8}, {});
    equip(EShipType::EDestroyer, {5, 0, 7}, {2});
    equip(EShipType::EDestroyer, {8}, {});

    // Neither the unknown part 99 nor part 5, whose weapon index is 0, ends the search before part
    // 8.
    EXPECT_EQ(army->GetWeaponID(UnitType::Battleship), 80);
    EXPECT_EQ(army->GetWeaponID(UnitType::Destroyer), 0) << "only the first equipment is searched";
    std::vector<int> skills;
    // Both destroyer entries are read here. Part 5 gives 21, and zeros are skipped among parts and
    // skills. Part 7 has no quality listed, so 1 is taken and the missing row is logged. Part 8
    // gives 21 and 22, and the repeated 21 stays.
    EXPECT_THAT(LoggedBy([&] { army->GetUsedSkill(UnitType::Destroyer, skills); }),
                testing::HasSubstr("Part Quality Null 7 , 1"));
    EXPECT_THAT(skills, testing::ElementsAre(21, 21, 22));

    const auto parts = BattlePartInfo::Allocate(UnitType::Worker);
    army->UpdateEquipment(UnitType::Destroyer, *parts);
    for (const auto& [slot, id, quality] :
         {std::tuple{PartType::Armor, 5, 2}, {PartType::Engine, 7, 1}, {PartType::Weapon, 8, 1}}) {
        std::pair<int, int> found;
        parts->GetPartData(slot, found.first, found.second);
        EXPECT_EQ(found, std::pair(id, quality));
    }
}

}  // namespace
}  // namespace GameLogic
