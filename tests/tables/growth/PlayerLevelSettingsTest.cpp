/*
 * Checks what players gain with their level: rewards, portraits, VIP privileges and features that
 * open at a level. Most lookups rest on how the ids are built or on the order of the rows, so the
 * tables hold duplicates, gaps and numbers at the edge of a range. Texts for privileges may need
 * the abilities and attribute types too, which a test loads afterwards to show both results.
 */
#include "tables/growth/PlayerLevelSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

class PlayerLevelSettingsTest : public testing::Test {
protected:
    // Fetches a row by its whole id, the plain way to name the row that the other lookups should
    // return.
    static const VIPDataSetting* Vip(int id) { return VIPDataSettings::Get(id); }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(PlayerLevelSettingsTest, FindsTheRewardOfALevel) {
    tables.Load<PlayerLevelSettings>("PlayerLevel|RewardId", {"1|0", "2|500"});
    EXPECT_EQ(PlayerLevelSettings::Get(2)->RewardSetting(), nullptr);
    tables.Load<RewardSettings>("RewardID", {"500"});
    EXPECT_EQ(PlayerLevelSettings::Get(2)->RewardSetting(), RewardSettings::Get(500));
}

TEST_F(PlayerLevelSettingsTest, TellsPortraitsFromFrames) {
    // The ids sit at the edges: those below 100 are portraits except 0, which is a frame like 101
    // and 200. 100 and 201 are in neither list.
    tables.Load<PortraitSettings>("PortraitID|IconResource",
                                  {"0|7", "1|7", "99|7", "100|7", "101|7", "200|7", "201|7", "-3|7"});
    const auto portrait = [](int id) { return PortraitSettings::Get(id); };
    EXPECT_THAT(PortraitSettings::GetAllPlayerPortraits(), ElementsAre(portrait(1), portrait(99), portrait(-3)));
    EXPECT_THAT(PortraitSettings::GetAllVipFrames(), ElementsAre(portrait(0), portrait(101), portrait(200)));

    // A missing path is reported but not kept, so the portrait finds its picture once the icons
    // are loaded.
    EXPECT_EQ(portrait(1)->IconResourcesPath(), "");
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("IconResources Id(7) not exist in IconResources.xlsx")));
    tables.Load<IconResourcesSettings>("ID|Path", {"7|Icons/Captain.png"});
    EXPECT_EQ(portrait(1)->IconResourcesPath(), "Icons/Captain.png");
}

TEST_F(PlayerLevelSettingsTest, FindsPrivileges) {
    EXPECT_EQ(VIPDataSettings::MaxLevel(), 0);
    tables.Load<VIPDataSettings>(
        "VIPDataID|Type|Value1|Value2",
        {"905|4|130|1", "305|2|60|0", "105|2|90|0", "303|4|120|1", "403|4|121|1", "304|4|122|0", "1000100|1|5|0"});
    // Rows exist for the levels 0, 3, 4 and 5, and the result is 4 although level 5 has rows.
    EXPECT_EQ(VIPDataSettings::MaxLevel(), 4);
    EXPECT_EQ(VIPDataSettings::Get(5, 3), Vip(305));
    EXPECT_EQ(VIPDataSettings::Get(0, 10001), Vip(1000100));
    EXPECT_EQ(VIPDataSettings::Get(5, 4), nullptr);
    EXPECT_EQ(VIPDataSettings::GetLevelDic(6), nullptr);
    // The entries keep the order of the rows, so 9 comes before 3 and 1.
    EXPECT_THAT(*VIPDataSettings::GetLevelDic(5), ElementsAre(Pair(9, Vip(905)), Pair(3, Vip(305)), Pair(1, Vip(105))));
    // Rows 305 and 105 both have type 2 at level 5, and the first one is returned.
    EXPECT_EQ(VIPDataSettings::Find(2, 5), Vip(305));
    EXPECT_EQ(VIPDataSettings::Find(7, 5), nullptr);
    EXPECT_EQ(VIPDataSettings::FindLevelByValue1(4, 122), 4);
    // The value 60 does exist, but in a row of type 2, so type and value have to match together.
    EXPECT_EQ(VIPDataSettings::FindLevelByValue1(4, 60), std::nullopt);

    // Level 5 is already in the map and keeps its null, although 905 would fit. At level 3 the
    // first row, 303, wins over 403, and 304 is left out because its Value2 is 0.
    std::map<int, const VIPDataSetting*> frames{{5, nullptr}};
    VIPDataSettings::GetAllVipFrameSetting(frames);
    EXPECT_THAT(frames, ElementsAre(Pair(3, Vip(303)), Pair(5, nullptr)));

    tables.Load<VIPDataSettings>("VIPDataID", {"306"});
    EXPECT_EQ(VIPDataSettings::Get(6, 3), Vip(306));
}

TEST_F(PlayerLevelSettingsTest, DescribesPrivileges) {
    // Type 2 shows Value1 divided by 3600, so 7200 becomes 2. Type 5 shows the number itself, and
    // type 3 takes Value1 as the id of an ability.
    tables.Load<VIPDataSettings>("VIPDataID|Type|Value1|Name", {"101|2|7200|Queue", "201|5|12|Slots", "301|3|9|None"});
    const auto texts = [](int id) {
        const auto [content, valueStr] = Vip(id)->GetInformation();
        return content + ":" + valueStr;
    };
    EXPECT_EQ(texts(101), "Queue:2");
    EXPECT_EQ(texts(201), "Slots:12");
    EXPECT_EQ(texts(301), ":") << "there is no such ability";

    tables.Load<AbilitySettings>("AbilityID|Type|TargetType|ValueQuality1", {"9|1001|20|5"});
    tables.Load<AttributeTypeSettings>("AttributeTypeID|Name|DisplayType", {"100120|Top 5 attack|1"});
    // The value is replaced by {0} in the finished text, so the 5 inside the attribute name is
    // replaced as well.
    EXPECT_EQ(texts(301), "Top {0} attack+{0}:5") << "also where the value stands in the name";
}

TEST_F(PlayerLevelSettingsTest, TakesTheNextHigherLevelOfAFeature) {
    // The smallest Level that is not below the one asked for wins: 6 leads to row 3 with level 10.
    // Rows 1 and 4 both have level 5, and the first counts.
    tables.Load<LevelFunctionSettings>("Index|Type|Level",
                                       {"1|8|5", "2|8|1", "3|8|10", "4|8|5", "5|7|7", "6|9|2147483647"});
    struct Case {
        // A row of 0 stands for no result, since the table has no such index. It is expected above
        // the highest level, for an unknown type and for the level 2147483647.
        int type, level, row;
    };
    for (const Case& c :
         {Case{8, 0, 2}, Case{8, 5, 1}, Case{8, 6, 3}, Case{8, 11, 0}, Case{7, 1, 5}, Case{6, 1, 0}, Case{9, 1, 0}})
        EXPECT_EQ(LevelFunctionSettings::GetSettingByTypeAndLevel(c.type, c.level), LevelFunctionSettings::Get(c.row))
            << c.type << " at " << c.level;
    EXPECT_EQ(LevelFunctionSettings::GetGroupByType(8)->size(), 4u);
    EXPECT_EQ(LevelFunctionSettings::GetGroupByType(6), nullptr);
}

}  // namespace
}  // namespace TableManager
