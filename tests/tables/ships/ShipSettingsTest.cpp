/*
 * Checks ship rows and the tables they lead to: manufacture rows with their conditions, icons,
 * fleet records and ready-made ship groups. A ship names a manufacture row, whose conditions have
 * IDs made of its number and two more digits, as 1001 to 1003 belong to 10. Whether a condition
 * holds is decided by a callback in GameSources. The tests also fix what happens when a row on the
 * way is missing, and which record fields count as set.
 */
#include "tables/ships/ShipSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/TextSources.h"
#include "engine/TestWorld.h"
#include "protocol/messages/Records.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/ShipGroupSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

class ShipSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ShipSettingsTest, NamesTheFirstConditionThatKeepsAShipFromBeingMade) {
    tables.Load<ShipSettings>("ShipID|Requirement1|Requirement2", {"204|10|99", "205|98|20"});
    tables.Load<ManufactureSettings>("ManufactureID", {"10", "20", "98"});
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1|Value2",
                                              {"1001|2|1|1", "1002|2|1|5", "1003|2|1|6", "2001|3|7|1"});
    const ShipSetting& ship = *ShipSettings::Get(204);
    const ShipSetting& highest = *ShipSettings::Get(205);
    // Starts at a value that is no result, so that both calls below visibly write to it.
    int condition = -1;
    EXPECT_EQ(ship.GetProduceCondition(), 1001) << "nothing holds while nobody can check it";
    EXPECT_EQ(world.complaints.size(), 1u);

    std::vector<int> levels;
    // Only the address matters: the callback compares this pointer and never reads through it.
    auto* const robot = reinterpret_cast<Subsystems::ISystemManager*>(this);
    // Levels below 5 pass, or below 6 for the robot, which moves the first failing condition from
    // 1002 to 1003.
    world.Service<GameSources>().checkCondition = [&](int type, int, int level, int&, auto* usedSystem) {
        levels.push_back(level);
        return type == 2 && level < (usedSystem == robot ? 6 : 5);
    };
    EXPECT_EQ(ship.GetProduceCondition(), 1002);
    // 1003 was not asked, as the search stops at the first condition that fails.
    EXPECT_THAT(levels, ElementsAre(1, 5));
    EXPECT_EQ(ship.GetProduceCondition(robot), 1003);
    EXPECT_EQ(highest.GetProduceCondition(), 0) << "its manufacture row has no conditions";

    // The condition comes from the next ship: 205 has 20 as Requirement2, which leads to 2001.
    // Ship 205 has no successor, so the call returns false and resets the output to 0.
    EXPECT_TRUE(ship.TryGetUpgradeCondition(condition));
    EXPECT_EQ(condition, 2001);
    EXPECT_FALSE(highest.TryGetUpgradeCondition(condition));
    EXPECT_EQ(condition, 0);
}

TEST_F(ShipSettingsTest, LooksForAMissingRowAgain) {
    tables.Load<ShipSettings>("ShipID|IconResources|Requirement1|Level|Type", {"203|7|8|3|2"});
    const ShipSetting& ship = *ShipSettings::Get(203);
    EXPECT_EQ(ship.IconPath(), "");
    EXPECT_EQ(ship.RequirementSetting1(), nullptr);
    EXPECT_THAT(world.complaints,
                ElementsAre(EndsWith("IconResources id: 7, not exist in IconResources.xlsx"),
                            EndsWith("ManufactureSetting id: 8, not exist in ManufactureSetting.xlsx")));
    // A failed lookup is not remembered, so the same ship row finds its icon once the table is
    // there.
    tables.Load<IconResourcesSettings>("ID|Path", {"7|Icon/Destroyer"});
    EXPECT_EQ(ship.IconPath(), "Icon/Destroyer");

    world.Service<ORVUtility::TextSources>().getTextValue = [](std::string_view, std::span<const std::string> level) {
        return "Lv." + level[0];
    };
    // The level reaches the text source as its first argument; Type 2 supplies the key in braces.
    EXPECT_EQ(ship.GetLevelType(), "Lv.3 {EDestroyer}");
}

TEST_F(ShipSettingsTest, ToFleetSetsExactlyWhatTheRowKnows) {
    tables.Load<ShipSettings>("ShipID|MaxHP|CriticalRate|Speed", {"203|500|0.25|1.5"});
    const auto fleet = ShipSettings::Get(203)->ToFleet(12);
    EXPECT_EQ(fleet->shipId, 203);
    EXPECT_EQ(fleet->hp, 500);
    EXPECT_EQ(fleet->battleSpeed, 1.5f);
    EXPECT_EQ(fleet->criticalDamageRate, 0.25f);
    EXPECT_EQ(fleet->fleetSize, 12);
    EXPECT_EQ(fleet->originalFleetSize, 12);
    // Attack is not among the loaded columns, so its value is 0, but it still counts as specified,
    // unlike the fields below.
    EXPECT_TRUE(fleet->attack.Specified()) << "also what is 0";
    for (const auto& absent : {fleet->critical, fleet->id, fleet->antiCritical, fleet->shipPower, fleet->type})
        EXPECT_FALSE(absent.Specified());
    for (const auto& absent : {fleet->damageAddRate, fleet->penetrationRate}) EXPECT_FALSE(absent.Specified());
}

TEST_F(ShipSettingsTest, AGroupHasFiveSlots) {
    tables.Load<ShipSettings>("ShipID|Type", {"203|2"});
    tables.Load<ShipGroupSettings>("ShipGroupID|ShipID|Amount|Weapon|WeaponLevel|WeaponQuality|Engine",
                                   {"9|203|10|71|5|3|73", "4|203|10|0|0|0|0", "5|999|10|0|0|0|0"});
    // Rows 9 and 4 both fit ship 203 with amount 10, and the first in the table wins.
    const ShipGroupSetting* group = ShipGroupSettings::GetSetting(203, 10);
    // Stops the test on failure, because group is dereferenced below.
    ASSERT_EQ(group, ShipGroupSettings::Get(9));
    EXPECT_EQ(ShipGroupSettings::GetSetting(203, 11), nullptr);

    const auto equipment = group->GetArmyEquipmentUnit();
    std::vector<int> ids;
    for (const auto& part : equipment->equipmentLists) ids.push_back(part->id);
    // The list has five places in fixed order, weapon first and engine third, and empty ones are
    // kept as 0 so that the others do not move up.
    EXPECT_THAT(ids, ElementsAre(71, 0, 73, 0, 0));
    EXPECT_EQ(equipment->equipmentLists[0]->enhancementLevel, 5);
    EXPECT_EQ(equipment->equipmentLists[0]->quality, 3);
    EXPECT_TRUE(equipment->equipmentLists[1]->id.Specified()) << "an empty slot is told as such";
    EXPECT_EQ(equipment->shipType, 2);
    // Slots run from 0 to 4, and an index outside gives null.
    EXPECT_EQ(group->GetPart(-1), nullptr);
    EXPECT_EQ(group->GetPart(5), nullptr);
    EXPECT_EQ(ShipGroupSettings::Get(5)->GetArmyEquipmentUnit()->shipType, 0) << "a ship without a row";
}

}  // namespace
}  // namespace TableManager
