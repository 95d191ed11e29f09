/*
 * Follows abilities from the tables into a simulated player's sums and on into the fleets of an
 * army. Parts bring abilities through the rows for their level and quality, through passive skills
 * and through the bonus for a whole set; captains bring theirs through their skills. The fixture
 * loads small tables whose ids are composed, so a row is found by arithmetic on part, level or
 * quality. Most tests fill a player, turn it into an army and compare both the sums and the
 * finished fleet.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/simulator/SimulatePlayerData.h"
#include "protocol/messages/Battles.h"
#include "tables/TestConstants.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/SkillSettings.h"

namespace SimulateEditor {
namespace {

using testing::ElementsAre;
using testing::Pair;

constexpr int Submarines = int(GameLogic::UnitType::Submarine);

class AbilitiesTest : public testing::Test {
protected:
    AbilitiesTest() {
        LoadBattleParameters(tables, {{"ShipRangeSpeedRate", "100"}});
        tables.Load<TableManager::ShipSettings>("ShipID|Type|Attack|Speed", {"101|1|60|2"});
        // The expected sums all use ValueQuality1; a 9 from the other column would stand out in
        // any of them.
        tables.Load<TableManager::AbilitySettings>("AbilityID|Type|ValueQuality1|ValueQuality3",
                                                   {"1|1|0.58|9", "2|1031|0.25|9", "3|1031|0.5|9", "4|2001|1|9"});
        // An effect's id is the skill's BattleEffectID times 100 plus its place: skill 1 names
        // 101, so its first effect is row 10101.
        tables.Load<TableManager::BattleEffectSettings>(
            "BattleEffectID|Type|Value1|Value2|CheckType",
            {"10101|2|0|0.5|5", "10201|2|0.1|0.5|12", "10301|1|5|0|1", "10401|2|0|0.5|2", "10501|2|5|0|15"});
        tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID",
                                                 {"1|101", "2|102", "3|103", "4|104", "5|105", "6|106"});
        tables.Load<TableManager::PartBaseSettings>("PartID|Ship|Type", {"7|1|1"});
        // The id is the part times 100 plus the level, so 703 is part 7 at level 3. Row 800 is
        // what level 100 of part 7 would wrongly reach.
        tables.Load<TableManager::PartLevelSettings>("PartLevelID|Ability1",
                                                     {"703|1", "704|1", "705|1", "706|1", "800|4"});
        tables.Load<TableManager::PartQualitySettings>("PartQualityID|QualityAbility1|Skill1|Skill2",
                                                       {"702|2|1|2", "703|0|0|0"});
        tables.Load<TableManager::CaptainSettings>("CaptainID|CaptainSkill1", {"1|1"});
        tables.Load<TableManager::CaptainSkillSettings>("CaptainSkillID|Ability", {"1|2"});
        tables.Load<TableManager::CaptainRankSettings>("CaptainRankID|Unlock", {"1|4", "2|5"});
        // Type 1 rows ask for a level and Type 2 rows for a quality that all five parts must
        // reach; Value is that threshold.
        tables.Load<TableManager::PartSetSettings>("ID|Type|Value|Ability1", {"1|1|3|3", "2|1|4|4", "3|2|3|4"});
    }

    TableManager::TestTables tables;
};

TEST_F(AbilitiesTest, APassiveSkillGivesWhatItsFirstEffectNames) {
    const auto of = [](int skill) {
        AbilityDict abilities;
        SimulatePlayerShipEquipment::GetSkillAbility(skill, abilities);
        return abilities;
    };
    // Skill 1 gives the 0.5 of Value2, while skill 2 below gives the 0.1 of Value1 although its
    // Value2 is set too.
    EXPECT_THAT(of(1), ElementsAre(Pair(1002, 0.5f))) << "a share of the ship's own defence";
    EXPECT_THAT(of(2), ElementsAre(Pair(7, 0.1f)));
    // Skill 3 has an effect of another Type, 4 and 5 have a CheckType that gives nothing with
    // their values, 6 names an effect without a row, and 99 is no skill.
    for (const int none : {3, 4, 5, 6, 99}) EXPECT_TRUE(of(none).empty()) << none;
}

TEST_F(AbilitiesTest, FivePartsOfAShipMakeASet) {
    SimulatePlayerData player;
    player.UpdateShipData(1, 101, 10, 1);
    player.CaptainGroup.UpdateCaptain(1, 1, 1, 1, 1);
    std::vector<SimulateEquipment>& slots = player.ShipEquipment.EquipmentDict.at(Submarines);
    // All the parts are the same but for their levels, of which 3 is the lowest and so the one
    // that counts for the set.
    for (std::size_t i = 0; const int level : {3, 5, 5, 4, 6}) slots[i++] = {.ItemID = 7, .Level = level, .Quality = 2};
    const auto army = player.ToArmy(1, GameLogic::CampType::Attacker, false);

    // The lowest level reaches the first bonus for a level, and no quality that for a quality.
    EXPECT_THAT(player.ShipEquipment.EquipmentSetAbilityDict,
                ElementsAre(Pair(Submarines, ElementsAre(Pair(1031, 0.5f)))));
    // Each of the five parts has the quality row 702, which names ability 2 with its 0.25.
    EXPECT_FLOAT_EQ(player.ShipEquipment.GetAbility(Submarines, 1031), 5 * 0.25f);
    EXPECT_FLOAT_EQ(player.ShipEquipment.GetAbility(Submarines, 1002), 5 * 0.5f) << "by the first skill";
    // 1.75 is five times 0.25 from the parts plus 0.5 from the set; the captain's skill adds
    // another 0.25.
    EXPECT_FLOAT_EQ(army->suppressRate.at(0)->value, 1.75f + 0.25f) << "with that of the captain";
    // The entries are numbered on from 1031, so the one at index 7 has 1038.
    EXPECT_EQ(army->suppressRate.at(7)->battleSuppressId, 1038);
    // The attack is 60 and five times 0.58, that is 62.9, cut down to 62.
    EXPECT_EQ(army->fleets.at(0)->attack, 62) << "of 2.9 only the whole number counts";
    // The ship's speed of 2 and 0.1 from the second skill of each of the five parts.
    EXPECT_FLOAT_EQ(army->fleets.at(0)->battleSpeed, 2.5f);
    EXPECT_EQ(army->armyEquipmentUnits.at(0)->shipType, int(EShipType::ESubmarine));

    // A level or a quality that no part has adds nothing, nor does a fifth part that the table lacks.
    slots[0] = {.ItemID = 7, .Level = 100, .Quality = 101};
    slots[1].Quality = std::numeric_limits<int>::max();
    // The slots were written directly, so the sums must be worked out again before they are read.
    player.ShipEquipment.RefreshAbility();
    // The part at level 100 drops out and four still give their 0.58. Had it reached row 800,
    // ability type 2001 would not be 0 below.
    EXPECT_FLOAT_EQ(player.ShipEquipment.GetAbility(Submarines, 1), 4 * 0.58f);
    EXPECT_EQ(player.ShipEquipment.GetAbility(Submarines, 2001), 0);
    // Part 8 has no base row, so only four known parts are left and the set is gone.
    slots[4].ItemID = 8;
    player.ShipEquipment.RefreshAbility();
    EXPECT_TRUE(player.ShipEquipment.EquipmentSetAbilityDict.empty());
}

TEST_F(AbilitiesTest, EachValueOfAFleetHasItsPlace) {
    // Each value repeats its type, as a whole number or in hundredths, so a value that lands in
    // the wrong field is seen at once.
    tables.Load<TableManager::AbilitySettings>("AbilityID|Type|ValueQuality1",
                                               {"2|2|2", "3|3|3", "4|4|4", "5|5|5", "10|10|10", "13|13|13", "6|6|0.06",
                                                "12|12|0.12", "14|14|0.14", "15|15|0.15", "8|8|8", "9|9|9"});
    tables.Load<TableManager::CaptainSkillSettings>(
        "CaptainSkillID|Ability",
        {"2|2", "3|3", "4|4", "5|5", "10|10", "13|13", "6|6", "12|12", "14|14", "15|15", "8|8", "9|9"});
    // Three captains with four skills each carry the twelve abilities that the two lists below
    // check.
    tables.Load<TableManager::CaptainSettings>("CaptainID|CaptainSkill1|CaptainSkill2|CaptainSkill3|CaptainSkill4",
                                               {"1|2|3|4|5", "2|10|13|6|12", "3|14|15|8|9"});
    SimulatePlayerData player;
    player.UpdateShipData(1, 101, 10, 1);
    for (const int captain : {1, 2, 3}) player.CaptainGroup.UpdateCaptain(captain, captain, 1, 1, 1);
    const auto army = player.ToArmy(1, GameLogic::CampType::Attacker, false);
    const Wire::Fleet& fleet = *army->fleets.at(0);
    EXPECT_THAT((std::array{fleet.defense, fleet.hp, fleet.accuracy, fleet.dodge, fleet.critical, fleet.antiCritical}),
                ElementsAre(2, 10, 3, 4, 5, 13));
    EXPECT_THAT((std::array{fleet.damageReduceRate, fleet.damageAddRate, fleet.criticalDamageRate,
                            fleet.penetrationRate, fleet.detect, fleet.antidetect}),
                testing::Pointwise(testing::FloatEq(), {0.06f, 0.12f, 0.14f, 0.15f, 8.0f, 9.0f}));
}

TEST_F(AbilitiesTest, ARankOpensTheFifthSkillAndALowerOneTakesItBack) {
    SimulateCaptainGroup captains;
    // A skill for a slot without a captain leaves a default captain there and is not kept; a slot
    // that was never touched, as 1 at the end, gives null.
    captains.UpdateCaptainSkill(3, 8);
    EXPECT_EQ(*captains.GetCaptain(3), SimulateCaptain());
    captains.UpdateCaptain(3, 1, 9, 4, 2);
    captains.UpdateCaptainSkill(3, 8);
    // Another captain at the same rank keeps the fifth skill; the last argument is the rank, and
    // rank 1 unlocks only four.
    captains.UpdateCaptain(3, 2, 9, 4, 2);
    EXPECT_EQ(captains.GetCaptain(3)->RandomSkillID, 8);
    captains.UpdateCaptain(3, 2, 9, 4, 1);
    EXPECT_EQ(captains.GetCaptain(3)->RandomSkillID, 0);
    EXPECT_FALSE(captains.GetCaptain(1));
}

}  // namespace
}  // namespace SimulateEditor
