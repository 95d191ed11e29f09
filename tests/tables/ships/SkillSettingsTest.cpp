/*
 * Checks the way from a skill to its battle effects, the text that describes an effect, and the
 * link between technologies and tactics. A skill's BattleEffectID is a group: 10 covers the effect
 * rows from 1001 on. Tactics are found the other way round, from a technology and its level
 * through the conditions that the tactics name. Several tests load tables late or again, because
 * answers must follow the tables as they are now.
 */
#include "tables/ships/SkillSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ConditionSettings.h"
#include "tables/ships/BattleEffectSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class SkillSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(SkillSettingsTest, TellsOfASkillWithoutEffects) {
    tables.Load<SkillSettings>("SkillID|BattleEffectID|IconResource", {"1|10|4", "2|11|4"});
    tables.Load<BattleEffectSettings>("BattleEffectID|Type", {"1001|0"});
    // An effect of type 0 is left out, but its group still exists, so skill 1 gets an empty list
    // and skill 2 null. Both cause a complaint.
    EXPECT_THAT(*SkillSettings::Get(1)->BattleEffects(), IsEmpty()) << "only a row of no kind";
    EXPECT_EQ(SkillSettings::Get(2)->BattleEffects(), nullptr);
    EXPECT_THAT(world.complaints,
                ElementsAre(EndsWith("there is no matching side effect setting !!! skillEffectId: 10"),
                            EndsWith("there is no matching side effect setting !!! skillEffectId: 11")));
    EXPECT_FALSE(SkillSettings::Get(1)->GetIconPath());
    // The missing icon row adds no complaint.
    EXPECT_EQ(world.complaints.size(), 2u);
}

TEST_F(SkillSettingsTest, AnEffectIsToldByItsFirstValue) {
    // The first value that is not 0 counts, in the order Value1, Value2, Duration. Row 1 is
    // therefore "5" in spite of its 0.25. Value2 is a share and shown in percent.
    tables.Load<BattleEffectSettings>("BattleEffectID|Value1|Value2|Duration",
                                      {"1|5|0.25|0", "2|0|0.25|0", "3|-3|0|0", "4|0|0.5|9", "5|0|0|1.5", "6|0|0|0"});
    struct Case {
        int id;
        const char *text, *withSignal;
    };
    for (const auto& c : {Case{1, "5", "+5"}, Case{2, "25%", "+25%"}, Case{3, "-3", "-3"}, Case{5, "1.5", "+1.5"}}) {
        const BattleEffectSetting& effect = *BattleEffectSettings::Get(c.id);
        EXPECT_EQ(effect.TacticValueString(false), c.text);
        // Without another effect to compare with, the value itself is shown; a plus is added,
        // while a minus is there already.
        EXPECT_EQ(effect.TacticValueCompareString(nullptr, true), c.withSignal);
    }
    const BattleEffectSetting& better = *BattleEffectSettings::Get(4);
    // The difference is shown: 0.5 - 0.25 gives "+25%", and the Duration of 9 is passed over.
    EXPECT_EQ(better.TacticValueCompareString(BattleEffectSettings::Get(2), true), "+25%");
    EXPECT_EQ(better.TacticValueCompareString(&better, true), "0%");
    EXPECT_EQ(BattleEffectSettings::Get(6)->TacticValueCompareString(&better, true), "");
    // Comparing an empty effect is silent, while asking for its value complains, so the order of
    // these checks matters.
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(BattleEffectSettings::Get(6)->TacticValueString(true), "");
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("Empty BattleEffectSetting 6")));

    tables.Load<BattleEffectSettings>("BattleEffectID|Value1", {"1|7"});
    EXPECT_EQ(BattleEffectSettings::Get(1)->TacticValueString(true), "+7") << "a reload changes the text too";
}

TEST_F(SkillSettingsTest, TechnologiesUnlockTactics) {
    // A question before the tables were loaded once had the answer 0 stay for ever.
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(5, 1), 0);
    tables.Load<TacticSkillSettings>("TacticSkillID|PVESkillID|Condition", {"1|101|10", "2|102|11", "3|103|99"});
    // The conditions are still missing, and this 0 must not stick either.
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(5, 1), 0);
    // Type 3 ties a tactic to a technology in Value1 and its level in Value2. Rows 1001 and 1102
    // both name technology 5 at level 1; the first tactic, with skill 101, keeps the place.
    tables.Load<ConditionSettings>("ConditionID|Type|Value1|Value2",
                                   {"1001|3|5|1", "1002|1|6|1", "1101|3|5|2", "1102|3|5|1"});
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(5, 1), 101);
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(5, 2), 102);
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(5, 3), 0);
    EXPECT_EQ(TacticSkillSettings::GetTechRelationSkillID(6, 1), 0) << "that is a player's level";
    // The clash is reported once, not at each question.
    EXPECT_EQ(world.complaints.size(), 1u) << "a second skill for one level";

    EXPECT_EQ(TacticSkillSettings::GetSkillSetting(7), nullptr);
    EXPECT_THAT(world.complaints.back(), EndsWith("TacticSkillSettings id: 7, not exist in TacticSkillSettings.xlsx"));
}

}  // namespace
}  // namespace TableManager
