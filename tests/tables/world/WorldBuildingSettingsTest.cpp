/*
 * Checks the lookups on world buildings and resource tiles: the row for a level, the kinds of
 * buildings, the list of abilities and the name with a level. Tables are loaded from a few lines
 * of text, and a test may load one again to see what rows that are already in use make of it. What
 * cannot be found comes back as null, in some cases with a complaint that the world collects.
 */
#include "tables/world/WorldBuildingSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/TextSources.h"
#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/items/AbilitySettings.h"
#include "tables/world/ResourceTileSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class WorldBuildingSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(WorldBuildingSettingsTest, ABuildingLooksAsAtTheNearestLowerLevel) {
    using Levels = WorldBuildingLevelSettings;
    // An id is the building times 100 plus the level, so 1203 is building 12 at level 3. Level 5
    // falls back to 1203 and level 2 to 1201; level 0 has nothing below it, and row 0 stands for
    // no row. Level 105 would add up to 1305, which belongs to building 13, so the answer must
    // stay at 1203.
    tables.Load<Levels>("WorldBuildingLevelID", {"1201", "1203", "1305"});
    struct Case {
        int building, level, row;
    };
    for (const auto& c :
         {Case{12, 5, 1203}, Case{12, 3, 1203}, Case{12, 2, 1201}, Case{12, 0, 0}, Case{13, 4, 0}, Case{12, 105, 1203}})
        EXPECT_EQ(Levels::GetByIdAndLevel(c.building, c.level), Levels::Get(c.row)) << c.building << " " << c.level;
    EXPECT_EQ(Levels::Get(1305)->WorldBuildingId(), 13);
}

TEST_F(WorldBuildingSettingsTest, TellsTheKindsOfBuildingsApart) {
    tables.Load<WorldBuildingSettings>("WorldBuildingID|Type", {"4|10", "1|2", "2|5", "3|6", "5|11", "100000|6"});
    std::string kinds;
    // One letter for each row in the order of loading, not of ids: row 4 comes first and gives the
    // first f.
    for (const WorldBuildingSetting& row : WorldBuildingSettings::GetAll())
        kinds += row.IsTower() ? 't' : row.IsFacility() ? 'f' : '-';
    EXPECT_EQ(kinds, "ft-f-f");
    EXPECT_THAT(*WorldBuildingSettings::GetByType(6),
                ElementsAre(WorldBuildingSettings::Get(3), WorldBuildingSettings::CapitalSetting()));
    // A type without rows gives null, not an empty list.
    EXPECT_EQ(WorldBuildingSettings::GetByType(3), nullptr);
    EXPECT_EQ(WorldBuildingSettings::AllianceFortSetting(), nullptr);
}

// Abilities that were asked for before their table was loaded once stayed away for ever.
TEST_F(WorldBuildingSettingsTest, ListsThreeAbilitiesWithGaps) {
    tables.Load<WorldBuildingSettings>("WorldBuildingID|Ability|Ability2|Ability3", {"1|0|7|0"});
    const WorldBuildingSetting& building = *WorldBuildingSettings::Get(1);
    EXPECT_THAT(building.AbilityList(), ElementsAre(nullptr, nullptr, nullptr));
    tables.Load<AbilitySettings>("AbilityID", {"7"});
    EXPECT_THAT(building.AbilityList(), ElementsAre(nullptr, AbilitySettings::Get(7), nullptr));
    // The reference was taken before this second load and must stay usable. It still shows the old
    // 0, 7, 0 and not the new 7, 0, 7.
    tables.Load<WorldBuildingSettings>("WorldBuildingID|Ability|Ability2|Ability3", {"1|7|0|7"});
    EXPECT_THAT(building.AbilityList(), ElementsAre(nullptr, AbilitySettings::Get(7), nullptr))
        << "never some of the old ones with some of the new";
}

TEST_F(WorldBuildingSettingsTest, AResourceTileHasANameWithItsLevel) {
    tables.Load<ResourceTileSettings>("ResourceTileID|Name|Level|IconResources2", {"1|Tile_Farm|3|80"});
    // Puts the first parameter right behind the key, so the result shows which text was asked for
    // and with which level.
    world.Service<ORVUtility::TextSources>().getTextValue = [](std::string_view key, auto parameters) {
        return std::string(key) + parameters[0];
    };
    EXPECT_EQ(ResourceTileSettings::Get(1)->LevelWithName(), "Attribute_LevelDisplay3 Tile_Farm");
    EXPECT_EQ(ResourceTileSettings::Get(1)->IconResourcesSetting2(), nullptr);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("icon resource id: 80 , not in IconResources.xlsx")));
}

}  // namespace
}  // namespace TableManager
