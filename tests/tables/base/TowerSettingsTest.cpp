/*
 * Checks how a tower is found by type and level, how its icon path is looked up and how its power
 * is calculated. The power needs both parameter tables as well as the tower table, so the test for
 * it loads all three first.
 */
#include "tables/base/TowerSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestConstants.h"

namespace TableManager {
namespace {

using testing::HasSubstr;

class TowerSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(TowerSettingsTest, TheFirstRowOfATypeAndLevelCounts) {
    // Rows 5 and 4 share type 1 and level 2. Row 5 wins because it stands first, although its id
    // is larger.
    tables.Load<TowerSettings>("TowerID|Type|Level|IconResource", {"5|1|2|70", "4|1|2|0", "3|2|1|0"});
    EXPECT_EQ(TowerSettings::GetTowerSettingByTypeLevel(1, 2), TowerSettings::Get(5));
    EXPECT_EQ(TowerSettings::GetTowerSettingByTypeLevel(1, 1), nullptr);
    // A missing path is not remembered: it gives an empty text and a new complaint on each call.
    for (int use = 1; use <= 2; ++use) {
        EXPECT_EQ(TowerSettings::Get(5)->IconResourcesPath(), "");
        EXPECT_EQ(int(world.complaints.size()), use);
    }
    EXPECT_THAT(world.complaints.back(), HasSubstr("IconResources Id(70) not exist in IconResources.xlsx"));
}

TEST_F(TowerSettingsTest, PowerWeighsAttributesAndNumber) {
    LoadParameters(tables, {{"EnemyTowerPower_1", "100"},
                            {"MaxHPBasePower", "0.5"},
                            {"DetectBasePower", "2"},
                            {"PVEFleetPower_scale", "10"}});
    LoadBattleParameters(tables, {{"PVEFormulaDamage_3", "0.5"}});
    tables.Load<TowerSettings>("TowerID|Count|MaxHP|Detect", {"1|1|0|0", "2|2|0|0", "3|0|9|9", "4|1|41|0.25"});
    // The square root of 2 counts as 1.41.
    for (const auto& [id, power] : {std::pair(1, 1000), std::pair(2, 1410), std::pair(3, 0), std::pair(4, 1705)})
        EXPECT_EQ(TowerSettings::Get(id)->GetPower(), power) << id;
}

}  // namespace
}  // namespace TableManager
