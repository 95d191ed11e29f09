/*
 * Checks how much a power tower is worth and whether its materials are at hand. The power comes
 * from the effects a tower can roll, so the effects have to be loaded before the numbers mean
 * anything. The materials are found through the requirement of the tower in the manufacture
 * tables, and the final answer comes from a function in GameSources.
 */
#include "tables/base/PowerTowerSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PowerTowerSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(PowerTowerSettingsTest, TowersAreWorthWhatTheirEffectsCanRoll) {
    // The product of base and rate is rounded up to the next ten: 1000 * 0.123456 is 123.456 and
    // becomes 130, and 1005 becomes 1010. A multiple of ten stays as it is.
    for (const auto& [base, rate, power] :
         {std::tuple(1000, 0.123456f, 130), {1000, 1.0f, 1000}, {1005, 1.0f, 1010}, {0, 0.7f, 0}})
        EXPECT_EQ(PowerTowerSetting::GetPower(base, rate), power) << base << " " << rate;

    tables.Load<PowerTowerSettings>("PowerTowerID|Type|RandomEffect2|RandomEffect3|RandomEffect9",
                                    {"1|4|7|7|8", "2|5|0|0|0", "3|4|9|6|0"});
    // This 0 must not be kept, because the same tower is asked again after the effects are loaded.
    EXPECT_EQ(PowerTowerSettings::Get(1)->MaxPower(), 0) << "the effects are not loaded yet";
    tables.Load<PowerTowerEffectSettings>("PowerTowerEffectID|Type|TargetType|ValueMin|ValueMax|BasePower",
                                          {"7|3|5|0.5|2|1000", "8|3|5|1|2|200", "9|3|5|1|0|500"});
    using Effects = PowerTowerEffectSettings;
    const PowerTowerSetting& tower = *PowerTowerSettings::Get(1);
    // An effect named in two columns is listed twice, and the order is that of the columns.
    EXPECT_THAT(tower.RandomEffectList(), ElementsAre(Effects::Get(7), Effects::Get(7), Effects::Get(8)));
    // An effect gives at least BasePower * ValueMin / ValueMax. That is 1000 * 0.5 / 2 = 250 for
    // effect 7 and 200 * 1 / 2 = 100 for effect 8, and the smaller one counts. The greatest power
    // is the largest BasePower, here 1000.
    EXPECT_EQ(tower.MinPower(), 100);
    EXPECT_EQ(tower.MaxPower(), 1000);
    EXPECT_EQ(PowerTowerSettings::Get(2)->MinPower(), 0);
    EXPECT_THAT(world.complaints, IsEmpty());
    // Effect 9 has a ValueMax of 0, which gives a least power of 0 and no division by zero, while
    // the greatest is still its full BasePower of 500.
    EXPECT_EQ(PowerTowerSettings::Get(3)->MinPower(), 0) << "an effect without a range";
    EXPECT_EQ(PowerTowerSettings::Get(3)->MaxPower(), 500);
    EXPECT_EQ(world.complaints.size(), 1u) << "effect 6 is missing";

    EXPECT_THAT(*PowerTowerSettings::GetByTowerType(4),
                ElementsAre(PowerTowerSettings::Get(1), PowerTowerSettings::Get(3)));
    tables.Load<AttributeTypeSettings>("AttributeTypeID", {"305"});
    // The id of the attribute type is Type * 100 + TargetType, here 3 * 100 + 5.
    EXPECT_EQ(Effects::Get(7)->TypeSetting(), AttributeTypeSettings::Get(305));
}

TEST_F(PowerTowerSettingsTest, AsksForTheMaterialsOfAPowerTower) {
    tables.Load<ManufactureSettings>("ManufactureID", {"10", "11"});
    // Both materials belong to requirement 10. Requirement 11 has none, and tower 3 names a
    // requirement 12 that has no row.
    tables.Load<ManufactureMaterialSettings>("ManufactureMaterialID|ItemID", {"1001|21", "1002|22"});
    tables.Load<PowerTowerSettings>("PowerTowerID|Requirement", {"1|10", "2|11", "3|12"});
    EXPECT_FALSE(PowerTowerSettings::Get(1)->IsMaterialEnough()) << "no game is running";
    EXPECT_TRUE(PowerTowerSettings::Get(2)->IsMaterialEnough()) << "needs none";
    for (const bool answer : {false, true}) {
        // Both materials have to arrive in a single call, and the answer given here has to come
        // back unchanged.
        world.Service<GameSources>().hasMaterials = [&](const auto& materials) {
            EXPECT_EQ(materials.size(), 2u);
            return answer;
        };
        EXPECT_EQ(PowerTowerSettings::Get(1)->IsMaterialEnough(), answer);
        EXPECT_FALSE(PowerTowerSettings::Get(3)->IsMaterialEnough()) << "its requirement is missing";
    }
}

}  // namespace
}  // namespace TableManager
