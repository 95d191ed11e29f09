/*
 * Checks the figures computed for ships: counts and power of stacks, shown values with their
 * limits, the bonuses of parts and sets, and the power of ships with parts and captains. The
 * fixture loads small tables with round numbers, so the expected values can be worked out by hand
 * from its rows. Parts and captains contribute abilities, which are gathered by type and then
 * applied to the base value of the ship. The last test uses the content tables instead, and
 * therefore compares with values read from them.
 */
#include <gtest/gtest.h>

#include "captains/Captain.h"
#include "engine/TestWorld.h"
#include "protocol/messages/Battles.h"
#include "ships/BattleParameter.h"
#include "ships/FullShipViewInfo.h"
#include "ships/ShipAbilityFormula.h"
#include "ships/ShipSet.h"
#include "ships/ShipSortInfo.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ContentTables.h"
#include "tables/TestConstants.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {
namespace {

class ShipFiguresTest : public testing::Test {
protected:
    ShipFiguresTest() {
        tables.Load<ShipSettings>("ShipID|Type|Level|MaxHP|Attack|Detect|Cooldown|AttackRange|Capacity",
                                  {"101|1|1|100|10|0.5|10|90|30", "203|2|3|1|1|0|1|1|1"});
        // Attack: flat, a tenth more, and flat again; then ships.
        tables.Load<AbilitySettings>("AbilityID|Type|ValueQuality1", {"1|1|4", "2|1001|0.1", "3|1|1000", "4|11|2.9"});
        tables.Load<PartBaseSettings>("PartID|Ship|Type", {"11|1|1"});
        // The IDs of levels and qualities are built from the part and two digits: 1103 is part 11
        // at level 3, and 1102 is part 11 in quality 2.
        tables.Load<PartLevelSettings>("PartLevelID|Ability1", {"1103|1", "1105|1"});
        tables.Load<PartQualitySettings>("PartQualityID|QualityAbility1", {"1101|0", "1102|4"});
        // Sets of type 1 ask for a level and those of type 2 for a quality: level 3 brings a tenth
        // more attack, level 4 and quality 2 bring 1000 each.
        tables.Load<PartSetSettings>("ID|Type|Value|Ability1", {"1|1|3|2", "2|1|4|3", "3|2|2|3"});
        LoadParameters(tables, {{"ShipPower_ShipLevel1", "5"},
                                {"ShipPower_ShipLevel3", "18"},
                                {"TravelSpeed_1", "10"},
                                {"MaxHPBasePower", "0.5"},
                                {"AttackBasePower", "2"},
                                {"DetectBasePower", "1"},
                                {"PVEFleetPower_scale", "2"}});
        LoadBattleParameters(tables, {{"FormulaDamage_2", "1.5"},
                                      {"ShipRangeSpeedRate", "10"},
                                      {"ChangeAttackSpeed_1", "1000"},
                                      {"PVEFormulaDamage_3", "0.5"}});
    }
    static std::shared_ptr<PartInfoBind> Part(int level, int quality) {
        return std::make_shared<PartInfoBind>(*PartBaseSettings::Get(11), quality, level);
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ShipFiguresTest, AUnionHasStacksOfItsOwnWhosePowerFollowsTheirCount) {
    ShipSet first, second;
    first.UpdateShipSet(101, 2);
    second.UpdateShipSet(203, 1);
    second.UpdateShipSet(101, 3);
    // The union adds up equal ships, 2 + 3 of ship 101, in stacks of its own; changing them leaves
    // first and second with their 6 ships.
    ShipSet both(first, second);
    const auto destroyers = both.GetShipSetInfo(EShipType::EDestroyer, 3);
    EXPECT_EQ(destroyers->Power(), 18);
    both.UpdateShipSet(203, 4);
    // UpdateShipSet replaces the count, so four ships at 18 each make 72. The stack fetched before
    // the update shows it too, as it is shared with the union.
    EXPECT_EQ(destroyers->Power(), 72);
    EXPECT_EQ(both.GetAllTypeShipCount(), 9);
    EXPECT_EQ(first.GetAllTypeShipCount() + second.GetAllTypeShipCount(), 6);
    // A count below zero removes the stack, and its ship no longer appears among the IDs.
    both.UpdateShipSet(101, -1);
    EXPECT_EQ(both.GetAllShipId(), std::vector{203});
    // A ship missing from the tables has a power of -1, times its count.
    EXPECT_EQ(ShipSetInfo(999, 7).Power(), -7);

    ShipSortInfo ranked(*ShipSettings::Get(101), 1, 4, 0.5f);
    ranked.CalculatePower(5, 2, 1);
    // Four ships of capacity 30 with a bonus of one half: 30 * 4 * 1.5.
    EXPECT_EQ(ranked.AllCapacity, 180);
    EXPECT_EQ(ranked.AllPower, 80u);
}

TEST_F(ShipFiguresTest, ShownFiguresAreCutAndCapped) {
    using F = ShipAbilityFormula;
    EXPECT_EQ(F::GetFPS(10, 1), 16);
    // The flat bonus is added first and the two rates multiply: (100 + 20) * 1.5 * 1.1. The next
    // line shows that a sum beyond the range of an int ends at the cap and doesn't wrap round.
    EXPECT_EQ(F::GetMaxHp(100, 20, 0.5f, 0.1f), 198);
    EXPECT_EQ(F::GetMaxHp(INT32_MAX, 2'000'000, 0, 0), 9'999'999);
    EXPECT_EQ(F::GetDefense(9'000, 1'000, 0, 0), 9'999);
    EXPECT_EQ(F::GetAttack(99'999, 1, 0, 0), 99'999);
    // There is a cap but no floor: a penalty larger than the base gives a negative value.
    EXPECT_EQ(F::GetAttack(5, -9, 0, 0), -4);
    // (2 + 1) * 1.5 times the rate of 10 from the parameters.
    EXPECT_EQ(F::GetBattleSpeed(2, 1, 0.5f), 45);
    EXPECT_EQ(F::GetBattleSpeed(200, 0, 0), 999.99f);
    EXPECT_EQ(F::GetDetect(2000, 0), 9999.99f);
    EXPECT_EQ(F::GetDodge(7, 2, 50), 9);
    EXPECT_EQ(F::GetDRRate(0.6f, 0.5f), 1);
    // A speed of zero doesn't divide; it gives the whole parameter, 1000. Otherwise the quotient
    // is cut, 1000 / 3 to 333.
    EXPECT_EQ(F::GetChangeAttackSpeed(0), 1000);
    EXPECT_EQ(F::GetChangeAttackSpeed(3), 333);
    EXPECT_EQ(F::GetCruiseTravelSpeed(2.5f, 1), 12);
    for (const auto& [cooldown, word] : {std::pair(3, "慢"), {4, "中"}, {6, "中"}, {7, "快"}})
        EXPECT_EQ(F::GetAttackSpeed(cooldown), word) << cooldown;
    // The upper limit belongs to the nearer band: 70 and 80 still count to the band below.
    for (const auto& [range, word] : {std::pair(70.0f, "近程"), {70.5f, "中程"}, {80.0f, "中程"}, {80.1f, "遠程"}})
        EXPECT_EQ(F::GetDisplayAttackRange(range), word) << range;
}

TEST_F(ShipFiguresTest, ExactlyFivePartsBringTheSetBonusesOfTheWeakest) {
    const auto attackWith = [](const BattleParameter::Parts& parts) {
        ShipAbilities abilities;
        // Left over on purpose: UpdateParts has to clear the old abilities before it adds new
        // ones, or 77 would show up in each result.
        abilities.Add(EAbilityType::eAttack, 77);  // of the last ship
        BattleParameter::UpdateParts(parts, abilities);
        return BattleParameter::TryGetIntValue(abilities, EAbilityType::eAttack, 100);
    };
    const auto good = Part(5, 2);
    EXPECT_EQ(attackWith({}), 100);
    EXPECT_EQ(attackWith({good, good, good, good}), 116);
    // Five parts add 4 each, and the weakest has level 3, so the tenth applies: (100 + 20) * 1.1.
    // With quality 2 throughout, 1000 joins the flat part before the rate: 1120 * 1.1 is 1232.
    // With level 5 throughout, both level sets count as well: 2120 * 1.1 is 2332.
    EXPECT_EQ(attackWith({good, good, Part(3, 1), good, good}), 132);
    EXPECT_EQ(attackWith({good, good, Part(3, 2), good, good}), 1232);
    EXPECT_EQ(attackWith({good, good, good, good, good}), 2332);
    // Six parts bring their own 4 each but no set.
    EXPECT_EQ(attackWith({good, good, good, good, good, good}), 124);
    EXPECT_EQ(BattleParameter::TryGetIntValue({}, EAbilityType::eAttack, 2.5f), 2);
}

TEST_F(ShipFiguresTest, AFleetGetsItsPartsAndEmptySlotsAreNone) {
    Wire::ArmyEquipmentUnit slots;
    // An ID of 0 marks an empty slot. Those slots still carry a level and a quality, so counting
    // them would bring the bonuses of a full set.
    for (const int id : {11, 0, 0, 0, 0}) {
        auto& part = *slots.equipmentLists.emplace_back(std::make_shared<Wire::PartInfo>());
        part.id = id;
        part.quality = 2;
        part.enhancementLevel = 5;
    }
    const auto fleet = ShipSettings::Get(101)->ToFleet(10);
    BattleParameter::UpdateParts(slots, fleet);
    EXPECT_EQ(fleet->attack, 14);
    EXPECT_EQ(fleet->hp, 100);
    // The quality of the part brings 2.9 ships; 10 + 2.9 is rounded to 13, not cut to 12.
    EXPECT_EQ(fleet->originalFleetSize, 13);
}

TEST_F(ShipFiguresTest, PowerWeighsAbilitiesAndGrowsWithTheRootOfTheCount) {
    using enum FullShipViewInfo::PowerType;
    const auto ships = FullShipViewInfo::Create(101, 2, {Part(5, 2)});
    // One ship is worth 1 + 50 + 20 + 50, and its part 8; the root of two counts as 1.41.
    EXPECT_EQ(ships.GetPower(Original, true), 342);
    // The part's 8 is its 4 attack at a weight of 2. The product is rounded up: 129 * 2 * 1.41 is
    // 363.78 and gives 364, as 341.22 gave 342 without the part.
    EXPECT_EQ(ships.GetPower(WithParts, false), 364);
    EXPECT_EQ(ships.GetPower(Full, true), 129 * 2 * 2);
    EXPECT_EQ(ships.GetPower(Extra, true), 9 * 2 * 2);
    // An unknown type of power gives 0, and so does a count of no ships.
    EXPECT_EQ(ships.GetPower(FullShipViewInfo::PowerType(-1), true), 0);
    EXPECT_EQ(FullShipViewInfo::Create(101, 0).GetPower(Full, false), 0);
}

TEST(FullShipViewInfoTest, CaptainsAddTheirShipsAndSkillsUntilTheyAreReplaced) {
    const ContentTables tables;
    Engine::TestWorld world;
    const auto captain = Captain::GetFullCaptain(1);
    auto ships = FullShipViewInfo::Create(101, 10, {}, {captain, captain});
    const auto& skill = *AbilitySettings::Get(captain->GetSkillAbilityList(true).at(0));
    EXPECT_EQ(ships.ExtraCount, 2 * captain->GetMaxFleetSize());
    // At least, because other abilities of the captain may have the same type. The captain is
    // listed twice and counts twice.
    EXPECT_GE(ships.GetCaptainAbility(skill.Type), 2 * skill.ValueQuality1);
    EXPECT_GT(ships.GetPower(FullShipViewInfo::PowerType::Original, true),
              ships.GetPower(FullShipViewInfo::PowerType::Original, false));
    // The new list replaces the old one, so an empty one takes the captains' ships and abilities
    // away again.
    ships.UpdateCaptains({});
    EXPECT_EQ(ships.ExtraCount, 0);
    EXPECT_EQ(ships.GetCaptainAbility(skill.Type), 0);
}

}  // namespace
}  // namespace TableManager
