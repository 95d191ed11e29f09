/*
 * Checks how the tables of levels are put together from small settings tables loaded for the test.
 * Buildings, research and talents each pass through FormUiInitData, which adds up abilities over
 * the levels, while BuildingDetailContentFiller writes single levels into the cells of a row. A
 * last test covers the widget that reports how much of a cost is lacking.
 */
#include <gmock/gmock.h>

#include "base/screens/buildings/BuildingDetailContentFiller.h"
#include "engine/TestWorld.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/TestTables.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "ui/TestWidget.h"
#include "views/forms/FormUiInitData.h"
#include "views/forms/FormUiItem.h"
#include "views/requirements/RequireCostInfo.h"

using testing::ElementsAre;

namespace {

class LevelTablesTest : public testing::Test {
protected:
    using Row = FormUiInitData::Row;

    // The rows are linked by their ids: ability type 11 finds its name under 1100, and level 2 of
    // building 10001 is row 1000102. A 0 in an ability or unlock column means none. New rows have
    // to keep to this pattern.
    LevelTablesTest() {
        using namespace TableManager;
        tables.Load<AttributeTypeSettings>("AttributeTypeID|Name|Type|DisplayType",
                                           {"1100|Size|1|1", "6100|Food|1|1", "109200|Speed|2|2"});
        tables.Load<AbilitySettings>("AbilityID|Type|ValueQuality1",
                                     {"1|11|600", "2|61|5", "3|1092|0.125", "4|1092|0.175"});
        tables.Load<BuildingSettings>("BuildingID", {"10001"});
        tables.Load<BuildingLevelUpSettings>("BuildingLevelUpID|Level|Ability1|Ability2|Ability3|Unlock",
                                             {"1000101|1|1|2|0|0", "1000102|2|1|0|0|7", "1000103|3|1|2|3|0"});
        tables.Load<UnlockSettings>("UnlockID|Type", {"701|9", "702|41", "703|5"});
        tables.Load<TechSettings>("TechID|Name|TechInfo", {"1|Drills|", "2|Radio|Lets you listen"});
        tables.Load<TechLevelSettings>("TechLevelID|Level|Ability", {"101|1|3", "102|2|4", "201|1|0"});
        tables.Load<TalentSettings>("TalentID|Name", {"1|Leader"});
        tables.Load<TalentLevelSettings>("TalentLevelID|Level|Ability", {"101|1|1", "102|2|1"});
    }

    TableManager::TestTables tables;
    Engine::TestWorld world;
};

TEST_F(LevelTablesTest, ABuildingSumsItsFirstAbilitiesAndListsLaterOnesApart) {
    const auto& building = *TableManager::BuildingSettings::Get(10001);
    const auto table = FormUiInitData::GetBuildingInitData(building, 0);
    EXPECT_EQ(table->SelectIndex, -1);
    EXPECT_THAT(table->ContentTitleList, ElementsAre("{UI_Building_Level_1}", "Size", "Food", "{MainUI_Unlock}"));
    // Level 1 sets the columns Size and Food. Size grows by 600 a level to 600, 1,200 and 1,800.
    // Food is blank at level 2, which lacks that ability, yet its sum is kept, so level 3 shows 5
    // + 5 = 10.
    EXPECT_THAT(table->ContentList, ElementsAre(Row{"1", "600", "5", ""}, Row{"2", "1,200", "", "{MainUI_NewShipyard}"},
                                                Row{"3", "1,800", "10", ""}));
    // Speed first appears at level 3 and so has no column of its own; it is listed apart, together
    // with its level.
    EXPECT_THAT(table->BounsContentList, ElementsAre(ElementsAre("3", testing::HasSubstr("+12.5%"))));

    // The same table comes back for another level, and only SelectIndex moves, from -1 for no
    // level to 2 for level 3. Whoever holds the earlier pointer sees the change too.
    EXPECT_EQ(FormUiInitData::GetBuildingInitData(building, 3), table);
    EXPECT_EQ(table->SelectIndex, 2);
}

TEST_F(LevelTablesTest, ResearchAndTalentsShowRunningValuesOrTheirDescription) {
    const auto tech = [](int id) { return FormUiInitData::GetTechInitData(*TableManager::TechSettings::Get(id), 1); };
    // The values are running sums: 0.125 at level 1, and 0.125 + 0.175 = 0.3 at level 2. The
    // second technology has no ability, so its description fills the column.
    EXPECT_THAT(tech(1)->ContentList, ElementsAre(ElementsAre("1", "12.5 %"), ElementsAre("2", "30 %")));
    EXPECT_THAT(tech(2)->ContentList, ElementsAre(ElementsAre("1", "Lets you listen")));
    EXPECT_THAT(FormUiInitData::GetTalentInitData(*TableManager::TalentSettings::Get(1), 2)->ContentList,
                ElementsAre(ElementsAre("1", "600"), ElementsAre("2", "1,200")));
}

TEST_F(LevelTablesTest, TheDetailsOfALevelHideTheColumnsThatItLacks) {
    auto& row = Engine::SceneObject::Create("Row").Add<FormUiItem>();
    for (int column = 0; column < 3; ++column) {
        Engine::SceneObject& cell = Engine::SceneObject::Create("Cell", &row.GetObject());
        cell.Add<Engine::Text>();
        row.collumnTexts.Add() = cell.Add<LanguageSwitcher>();
    }
    BuildingDetailContentFiller details(10001, 0);
    EXPECT_THAT(details.GetTitleTexts(), ElementsAre("LEVEL", "Size", "Food"));
    EXPECT_EQ(details.GetItemType(0), 1);

    // The index starts at 0, so 1 is level 2 and 3 would be level 4, which the tables lack. That
    // second call must complain and leave the row as the first one filled it.
    details.UpdateListItem(1, 0, row);
    details.UpdateListItem(3, 0, row);
    // Here the level's own 600 is shown, not the sum of 1,200 that the table of levels gives.
    // Level 2 has no Food, so the third cell is hidden.
    EXPECT_EQ(row.collumnTexts[0]->Text() + " " + row.collumnTexts[1]->Text(), "2 600");
    EXPECT_FALSE(row.collumnTexts[2]->GetObject().IsActive());
    EXPECT_THAT(world.complaints, testing::Contains(testing::HasSubstr("building id: 10001 , level: 4")));
}

TEST(RequireCostInfoTest, TellsWhatLacksOnlyWhileItIsEnabled) {
    using namespace CommonUtility::EventSystem;
    Engine::TestWorld world;
    SubscribableField<std::int64_t> oil{1000};
    PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::PlayerHasOil, oil);
    auto& cost = MakeWidget<RequireCostInfo>(R"("_propertyKey": "PlayerHasOil")");
    cost.SetCost(1500);
    EXPECT_EQ(cost.Spread(), 500);
    cost.SetEnabled(false);
    EXPECT_EQ(cost.Spread(), 0);
    cost.SetEnabled(true);
    // The amount exceeds 32 bits, and the cost is now far below it. The result has to be 0 and not
    // the negative difference.
    oil.SetValue(5000000000);
    EXPECT_EQ(cost.Spread(), 0);
}

}  // namespace
