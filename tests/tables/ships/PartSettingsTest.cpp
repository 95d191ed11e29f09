/*
 * Checks what a ship part brings along: abilities, skills, the state its skills cause, and the
 * bonuses of a set. Level and quality rows are found by part ID * 100 + level or quality, so part
 * 7 at level 3 is row 703. From a quality row the way leads on to its skills and from there to a
 * group of battle effects. Parts are also listed by ship type and part type, in table order.
 */
#include "tables/ships/PartSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PartSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(PartSettingsTest, APartHasTheAbilitiesOfItsLevelAndQuality) {
    tables.Load<PartBaseSettings>("PartID|Ship|Type", {"7|2|1", "5|1|1", "6|2|3"});
    tables.Load<PartLevelSettings>("PartLevelID|Ability1|Ability2|Ability3", {"703|11|0|13"});
    tables.Load<PartQualitySettings>("PartQualityID|QualityAbility1|QualityAbility2|QualityAbility3",
                                     {"700|1|1|1", "702|0|22|23"});
    const PartBaseSetting* part = PartBaseSettings::Get(7);
    // Row 703 gives 11 and 13, row 702 gives 22 and 23; an ability of 0 is an empty place and is
    // skipped.
    EXPECT_THAT(part->GetAbilityIDList(3, 2), ElementsAre(11, 13, 22, 23));
    // Level 4 has no row, and quality 0 adds nothing although a row 700 exists.
    EXPECT_THAT(part->GetAbilityIDList(4, 0), IsEmpty()) << "no quality is no row";
    EXPECT_EQ(PartBaseSetting::GetLevelString(5), " +5");

    EXPECT_THAT(PartBaseSettings::GetShipPartSettings(EShipType::EDestroyer),
                ElementsAre(part, PartBaseSettings::Get(6)));
    EXPECT_THAT(PartBaseSettings::GetShipPartSettingsWithPartType(EShipType::EDestroyer, EPartType::eEngine),
                ElementsAre(PartBaseSettings::Get(6)));
    EXPECT_THAT(PartBaseSettings::GetShipPartSettings(EShipType::EWorker), IsEmpty());
}

// An index that only a completed load built anew once named parts by the type of ship that they had before.
TEST_F(PartSettingsTest, PartsAreListedByTheirPresentShip) {
    tables.Load<PartBaseSettings>("PartID|Ship", {"7|2"});
    // The row with an unreadable ID is dropped with one complaint and must not keep part 7 from
    // moving to its new ship type.
    tables.Load<PartBaseSettings>("PartID|Ship", {"7|1", "no number|1"});
    EXPECT_EQ(world.complaints.size(), 1u);
    EXPECT_THAT(PartBaseSettings::GetShipPartSettings(EShipType::ESubmarine), ElementsAre(PartBaseSettings::Get(7)));
    EXPECT_THAT(PartBaseSettings::GetShipPartSettings(EShipType::EDestroyer), IsEmpty());
}

TEST_F(PartSettingsTest, TellsWhichStateItsSkillsBringAbout) {
    tables.Load<PartBaseSettings>("PartID", {"7"});
    tables.Load<PartQualitySettings>("PartQualityID|Skill1|Skill2", {"701|1|2", "702|0|2", "703|9|3"});
    const PartBaseSetting& part = *PartBaseSettings::Get(7);
    EXPECT_EQ(part.GetBattleEffectStateID(1), 0) << "asked too early, which spoils nothing";

    tables.Load<SkillSettings>("SkillID|BattleEffectID|Info", {"1|10|first", "2|20|second", "3|30|third"});
    tables.Load<BattleEffectSettings>("BattleEffectID|Type|CheckType", {"1001|1|5", "2001|2|1", "2002|1|3"});
    // The second skill decides: Skill2 is 2, its group 20 holds rows 2001 and 2002, and the 3 is
    // the CheckType of 2002. The 5 of the first skill's effect plays no part.
    EXPECT_EQ(part.GetBattleEffectStateID(1), 3);
    EXPECT_EQ(part.GetSkillString(1), "first\nsecond");
    // The line break stays even without a first skill, so the second text is always on the second
    // line.
    EXPECT_EQ(part.GetSkillString(2), "\nsecond");
    EXPECT_EQ(part.GetSkillString(4), "");
    // A skill of 0 and a quality without a row are normal and silent. Skill 9, named but missing,
    // is not, which is why this check comes before quality 3.
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(part.GetSkillString(3), "\nthird") << "its first skill has no row";
    EXPECT_EQ(part.GetBattleEffectStateID(3), 0) << "its second skill has no effects";
    EXPECT_EQ(world.complaints.size(), 2u);
}

TEST_F(PartSettingsTest, TheHighestBonusThatIsReachedHolds) {
    tables.Load<PartSetSettings>("ID|Type|Value|Ability1|Ability2|Ability3",
                                 {"1|1|10|1|0|0", "2|1|20|2|0|0", "3|1|20|3|0|4", "4|2|15|5|0|0"});
    // The 99 shows that the list is emptied before it is filled.
    std::vector<int> abilities{99};
    // Rows 2 and 3 both ask for 20, and the later one supplies the abilities. Type 1 rows serve
    // levels and type 2 rows qualities.
    EXPECT_EQ(PartSetSettings::GetLevelAbility(25, abilities), 20);
    EXPECT_THAT(abilities, ElementsAre(3, 4));
    EXPECT_EQ(PartSetSettings::GetLevelAbility(19, abilities), 10);
    EXPECT_EQ(PartSetSettings::GetLevelAbility(5, abilities), 0);
    EXPECT_THAT(abilities, IsEmpty());
    // A value equal to the threshold already reaches it.
    EXPECT_EQ(PartSetSettings::GetQualityAbility(15, abilities), 15);
    EXPECT_THAT(abilities, ElementsAre(5));
}

}  // namespace
}  // namespace TableManager
