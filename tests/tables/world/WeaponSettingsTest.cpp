/*
 * Checks how rows of the weapon tables add the player's bonuses to their own values, which
 * parameters an effect's description gets, and when a missing effect resource is complained about.
 * A test loads small tables as text, column names first and then rows, with bars between the
 * fields. The world supplies the service that bonuses come from and collects the complaints.
 */
#include "tables/world/WeaponSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class WeaponSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(WeaponSettingsTest, ThePlayersBonusCounts) {
    tables.Load<WarWeaponSettings>("WarWeaponID|Target|AttackRange", {"1|1,4|30"});
    tables.Load<WeaponEffectSettings>("WeaponEffectID|Value1|AbilityType", {"1|0.5|77", "2|0.5|0"});
    EXPECT_EQ(WarWeaponSettings::Get(1)->AttackRangeWithAbility(), 30);
    EXPECT_EQ(WeaponEffectSettings::Get(1)->Value1WithAbility(), 0.5f);

    // Without sources the plain values came back. Now 30 + 5 gives 35 and 0.5 + 0.25 gives 0.75,
    // while effect 2 with AbilityType 0 keeps 0.5; a lookup with a wrong type or target would add
    // 9.
    auto& sources = world.Service<GameSources>();
    sources.attributeValue = [](int id) { return id == 46100 ? std::optional(5) : std::nullopt; };
    sources.abilityValue = [](int type, int target) { return type == 77 && target == 0 ? 0.25f : 9.0f; };
    EXPECT_EQ(WarWeaponSettings::Get(1)->AttackRangeWithAbility(), 35);
    EXPECT_EQ(WeaponEffectSettings::Get(1)->Value1WithAbility(), 0.75f);
    EXPECT_EQ(WeaponEffectSettings::Get(2)->Value1WithAbility(), 0.5f);
}

TEST_F(WeaponSettingsTest, ADescriptionGetsWhatItsKindNeeds) {
    // The text gets Value1 without its sign: -0.2 in row 2 becomes 0.2.
    tables.Load<WeaponEffectSettings>("WeaponEffectID|TargetType|Value1", {"1|4|0.5", "2|5|-0.2", "3|1|2"});
    EXPECT_THAT(WeaponEffectSettings::Get(1)->GetInfoParam("2h"), ElementsAre("2h"));
    EXPECT_THAT(WeaponEffectSettings::Get(2)->GetInfoParam("2h"), ElementsAre("0.2", "2h"));
    EXPECT_THAT(WeaponEffectSettings::Get(3)->GetInfoParam("2h"), ElementsAre("2", "1", "2h"));
}

TEST_F(WeaponSettingsTest, OnlyAnEffectThatIsNamedCanBeMissing) {
    // CastResource 0 names no effect, so null comes back quietly; 60 names one that is not loaded,
    // so its null comes with a complaint.
    tables.Load<WarWeaponSettings>("WarWeaponID|Target|CastResource", {"1|1|0", "2|1|60"});
    EXPECT_EQ(WarWeaponSettings::Get(1)->CastEffectSetting(), nullptr);
    EXPECT_EQ(WarWeaponSettings::Get(2)->CastEffectSetting(), nullptr);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("EffectResourcesSetting is null, id : 60")));
}

}  // namespace
}  // namespace TableManager
