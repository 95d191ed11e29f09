/*
 * Checks how spaces are matched with the buildings that may stand on them, and how a city space
 * finds its conditions. The rows are loaded as text, and the lookups are compared with rows
 * fetched by id. Rows of BuildingType 2 are power towers, which some lookups include and others
 * leave out. The tests also tell an empty list from a null one, since callers get a pointer and
 * have to handle both.
 */
#include "tables/base/BuildingSpaceSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <climits>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Spaces = AvailableBuildingSettings;

class BuildingSpaceSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(BuildingSpaceSettingsTest, FindsTheSpacesOfABuilding) {
    tables.Load<Spaces>("AvailableBuildingID|SpaceID|BuildingType|BuildingValue",
                        {"1|12|1|10001", "2|7|1|10001", "3|3|2|10001", "4|7|1|10002"});
    // Returns the flag together with the number written through the reference, so that both can be
    // compared at once. The start value 0 shows that the method writes INT_MAX even when it finds
    // nothing.
    const auto smallest = [](int buildingId) {
        int spaceId = 0;
        const bool isFound = Spaces::GetMinAvailableSpaceId(buildingId, spaceId);
        return std::pair(isFound, spaceId);
    };
    EXPECT_EQ(smallest(10001), std::pair(true, 3)) << "rows of power towers count here";
    EXPECT_EQ(smallest(10002), std::pair(true, 7));
    EXPECT_EQ(smallest(10003), std::pair(false, INT_MAX));
    // Row 3 is a power tower and is left out here, although it gave the smallest space above. The
    // others keep the order of the rows, 12 before 7.
    EXPECT_THAT(Spaces::GetAvailableSpaceIdList(10001), ElementsAre(12, 7));
    EXPECT_THAT(Spaces::GetPowerTowerBuildingSetting(), ElementsAre(Spaces::Get(3)));
    EXPECT_THAT(*Spaces::GetAvailableBuildings(7), ElementsAre(Spaces::Get(2), Spaces::Get(4)));
    EXPECT_EQ(Spaces::GetAvailableBuildings(8), nullptr);
}

TEST_F(BuildingSpaceSettingsTest, ASpaceWithoutItsBuildingIsEmpty) {
    tables.Load<Spaces>("AvailableBuildingID|SpaceID|BuildingType|BuildingValue", {"5|12|1|0"});
    // The row is dropped for its BuildingValue of 0, but its space stays known: the list exists
    // and is empty, whereas an unknown space gives null.
    EXPECT_THAT(*Spaces::GetAvailableBuildings(12), IsEmpty());
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("AvailableBuilding.xlsx, BuildingValue is ZERO !!! AvailableBuildingID: 5")));
}

// A space that was asked before the buildings were loaded once had none for ever.
TEST_F(BuildingSpaceSettingsTest, FindsABuildingThatIsLoadedLater) {
    tables.Load<Spaces>("AvailableBuildingID|BuildingType|BuildingValue", {"1|1|10001", "2|2|10001"});
    // Null is the answer while the buildings are not loaded. It brings no complaint and must not
    // be kept, or the next check would fail.
    EXPECT_EQ(Spaces::Get(1)->BuildingSetting(), nullptr);
    tables.Load<BuildingSettings>("BuildingID", {"10001"});
    EXPECT_EQ(Spaces::Get(1)->BuildingSetting(), BuildingSettings::Get(10001));
    EXPECT_EQ(Spaces::Get(2)->BuildingSetting(), nullptr) << "a power tower";
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(BuildingSpaceSettingsTest, ASpaceWithoutConditionsHasNoList) {
    // Conditions are grouped by their id divided by 100, so 501 falls into group 5 and 1 into
    // group 0. Row 1 is there to create group 0, which a space with Condition 0 must not receive.
    tables.Load<ConditionSettings>("ConditionID|Type", {"1|2", "501|2"});
    tables.Load<BuildingCitySettings>("SpaceID|Condition", {"1|0", "2|5"});
    EXPECT_EQ(BuildingCitySettings::Get(1)->ConditionSettins(), nullptr) << "group 0 exists all the same";
    EXPECT_THAT(*BuildingCitySettings::Get(2)->ConditionSettins(), ElementsAre(ConditionSettings::Get(501)));
}

}  // namespace
}  // namespace TableManager
