/*
 * Checks items from lookup to display: the indexes by part, captain, effect and type, the texts
 * filled from item effects, the use conditions, the icons, the labels and the names of capital
 * buffs. An item leads to its effect, and the effect leads on to a buff, ability or ship, so most
 * tests load several tables that refer to each other by id. Text and condition handlers are set on
 * services of the test world. Complaints are compared in order, which makes the order of the calls
 * part of the expectation.
 */
#include "tables/items/ItemSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/TextSources.h"
#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class ItemSettingsTest : public testing::Test {
protected:
    static const ItemSetting* Item(int id) { return ItemSettings::Get(id); }

    void LoadWhatEffectsName() {
        // The buffs differ in what names them: 70 has an ability worth 25%, 71 a special type and
        // 73 another buff type. 72, 74 and 75 have nothing of the kind and lead to the error
        // texts.
        tables.Load<AttributeTypeSettings>("AttributeTypeID|DisplayType", {"1203|2"});
        tables.Load<AbilitySettings>("AbilityID|Type|TargetType|ValueQuality1", {"1|12|3|0.25"});
        tables.Load<CapitalBuffSettings>("CapitalBuffID|BuffTypeIndex|SpecialType|AbilityID",
                                         {"70|1|0|1", "71|1|1|0", "72|1|0|0", "73|4|0|0", "74|1|0|0", "75|1|0|0"});
        tables.Load<ShipSettings>("ShipID|Name", {"203|{Destroyer}"});
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ItemSettingsTest, ItemsAreFoundByWhatTheyStandFor) {
    // Type 302 is indexed by TargetIndex as a part and 311 as a captain. In both indexes the
    // earlier row keeps the place and the later one is reported.
    tables.Load<ItemSettings>("ItemID|Type|TargetIndex|ItemEffect",
                              {"1|302|7|0", "2|302|7|5", "3|311|8|5", "4|311|8|0", "5|0|0|6", "6|302|9|0"});
    EXPECT_THAT(world.complaints,
                ElementsAre(EndsWith("Part Item Conflict !!! id: 2"), EndsWith("Captain Item Conflict !!! id: 4"),
                            EndsWith("Item type should not be ZEOR !!! id: 5")));
    EXPECT_EQ(ItemSettings::GetItemsByPartID(7), Item(1));
    EXPECT_EQ(ItemSettings::GetItemsByPartID(9), Item(6)) << "a conflict loses no later row";
    EXPECT_EQ(ItemSettings::GetItemsByPartID(8), nullptr);
    EXPECT_EQ(ItemSettings::GetItemsByCaptainID(8), Item(3));
    EXPECT_EQ(ItemSettings::GetCaptainIDByItemID(3), 8);
    EXPECT_EQ(ItemSettings::GetCaptainIDByItemID(4), 0) << "it lost the conflict";
    EXPECT_EQ(ItemSettings::GetCaptainIDByItemID(1), 0) << "no medal";
    // Losing the part conflict does not remove item 2 from the other indexes: it is still the
    // first item with effect 5 and still listed under type 302.
    EXPECT_EQ(ItemSettings::GetItemByEffectId(5), Item(2));
    EXPECT_EQ(ItemSettings::GetItemByEffectId(0), Item(1));
    EXPECT_THAT(*ItemSettings::GetItemsByItemType(302), ElementsAre(Item(1), Item(2), Item(6)));
    // The refused item 5 leaves an empty list under type 0, whereas a type without any rows gives
    // null.
    EXPECT_THAT(*ItemSettings::GetItemsByItemType(0), IsEmpty());
    EXPECT_EQ(ItemSettings::GetItemsByItemType(401), nullptr);
}

TEST_F(ItemSettingsTest, ItemsSayWhatTheyDo) {
    struct Case {
        const char* effect;  ///< Type|Value1|Value2|Period
        const char *first, *second, *subInfo;
    };
    // Type 7 turns seconds into minutes, so 3600 gives 60. For type 1 the second parameter and the
    // sub info turn the period into hours, 7200 giving 2, and the percentage of the buff comes
    // without its sign. Buff 71 takes the name of the item itself. Buff 72 yields an error text
    // but no complaint.
    const Case cases[] = {{"7|3600|0|0", "60", "0", "60m"},
                          {"2|1500|0|0", "1,500", "0", "1.5K"},
                          {"13|5|0|0", "5", "0", ""},
                          {"40|0|0.5|60", "0.5", "0.5", ""},
                          {"21|203|0|0", "{Destroyer}", "0", ""},
                          {"1|70|0|7200", "25", "2", "2h"},
                          {"1|71|0|86400", "{Shield}", "24", "24h"},
                          {"1|72|0|0", "Error[72]", "0", "0s"}};
    LoadWhatEffectsName();
    for (const Case& expected : cases) {
        tables.Load<ItemEffectSettings>("ItemEffectID|Type|Value1|Value2|Period",
                                        {"1|" + std::string(expected.effect)});
        // Effect 1 is replaced in each round, so each case gets an item id of its own, from 100 to
        // 107, and no text of an earlier item can answer for it. The subtraction needs expected to
        // be a reference into the array; with a copy it would be meaningless.
        const std::string id = std::to_string(100 + (&expected - cases));
        tables.Load<ItemSettings>("ItemID|Name|Type|ItemEffect", {id + "|{Shield}|201|1"});
        const ItemSetting& item = *Item(std::stoi(id));
        EXPECT_THAT(item.DescriptionParam(), ElementsAre(expected.first, expected.second)) << expected.effect;
        EXPECT_EQ(item.GetSubInfo(), expected.subInfo) << expected.effect;
    }
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ItemSettingsTest, TextsAskedTooEarlyAreNotKept) {
    tables.Load<ItemSettings>("ItemID|Name|Type|ItemEffect|ItemInfo", {"1|Food {0}|201|1|Gives {0}", "2|Ring|201|0|"});
    // No text handler is set yet, so the name comes back unformatted.
    EXPECT_EQ(Item(1)->FullName(), "Food {0}");
    world.Service<ORVUtility::TextSources>().getTextValue = [](std::string_view key, auto parameters) {
        return Core::Format(Core::RuntimeFormat{key}, parameters[0], parameters[1]);
    };
    // The handler now works but the effect row is missing, so the placeholder is filled with
    // nothing. This answer must not be kept either, or the 500 loaded next would not show.
    EXPECT_EQ(Item(1)->FullName(), "Food ");
    tables.Load<ItemEffectSettings>("ItemEffectID|Type|Value1", {"1|2|500"});
    LoadWhatEffectsName();
    EXPECT_EQ(Item(1)->FullName(), "Food 500");
    EXPECT_EQ(Item(1)->FullItemInfo(), "Gives 500");
    EXPECT_EQ(Item(2)->FullName(), "Ring");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ItemSettingsTest, AnItemIsUsedWhenItsConditionsHold) {
    tables.Load<ItemSettings>("ItemID|Type|Condition", {"1|201|0", "2|201|5", "3|201|6", "4|201|7", "5|201|8"});
    // The group is the condition id divided by 100, so item 2 needs both 501 and 502. Group 6 has
    // a single row of type 0, and group 8 has none at all.
    tables.Load<ConditionSettings>("ConditionID|Type|Value1", {"501|2|1", "502|2|9", "601|0|0", "701|2|1"});
    auto& sources = world.Service<GameSources>();
    // A condition holds here when its Value1 is below 5, so 502 with its 9 is the one that fails.
    sources.checkCondition = [](int, int value1, int, int&, auto*) { return value1 < 5; };
    sources.requirementText = [](int type, int value1, int) { return Core::Format("{0}:{1}", type, value1); };

    std::string lacks = "nothing";
    const ConditionSetting* unmet = nullptr;
    EXPECT_TRUE(Item(1)->CheckCondition(unmet));
    EXPECT_TRUE(Item(4)->CheckCondition(unmet));
    EXPECT_FALSE(Item(3)->CheckCondition(unmet)) << "its group states no condition";
    EXPECT_FALSE(Item(3)->CheckCondition(lacks));
    // These two checks have to come before item 2 is asked, because a failing condition writes to
    // both variables. A refusal without a stated condition leaves them as they were.
    EXPECT_EQ(unmet, nullptr);
    EXPECT_EQ(lacks, "nothing");
    EXPECT_FALSE(Item(2)->CheckCondition(unmet));
    EXPECT_FALSE(Item(2)->CheckCondition(lacks));
    EXPECT_EQ(unmet, ConditionSettings::Get(502));
    EXPECT_EQ(lacks, "2:9");
    EXPECT_THAT(world.complaints, IsEmpty());
    // A group without rows counts as not met and is reported, unlike group 6, which refuses
    // silently.
    EXPECT_FALSE(Item(5)->CheckCondition(unmet));
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("Condition id: 8, not exist in Condition.xlsx")));
}

TEST_F(ItemSettingsTest, MissingRowsOfAnItemAreNamed) {
    tables.Load<ItemSettings>("ItemID|Type|ItemEffect|IconResources", {"1|201|9|3", "2|201|1|3"});
    tables.Load<ItemEffectSettings>("ItemEffectID|Type", {"1|31"});
    EXPECT_FALSE(Item(1)->IsNameItem());
    EXPECT_EQ(Item(1)->IconResourcesPath(), "");
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("item effect don't exist in ItemEffect.xlsx, id: 9"),
                                              EndsWith("IconResources Id(3) not exist in IconResources.xlsx")));
    // Loading the icon row is enough for item 1 to find its path, so the earlier empty answer was
    // not kept.
    tables.Load<IconResourcesSettings>("ID|Path", {"3|Items/Food"});
    EXPECT_EQ(Item(1)->IconResourcesPath(), "Items/Food");
    EXPECT_TRUE(Item(2)->IsNameItem());
}

TEST_F(ItemSettingsTest, ChestsAreLabelledByTheirReward) {
    tables.Load<ItemSettings>("ItemID|Type|TargetIndex", {"1|402|13", "2|402|99", "3|201|0", "4|401|0"});
    tables.Load<RewardSettings>("RewardID|ProbabilityType", {"13|2"});
    // For the chest type 402, Value1 must equal the ProbabilityType of the reward: item 1 leads to
    // reward 13 with 2 and so gets the third row. For other types Value1 is not compared, which is
    // why the 7 does not keep item 3 from its label.
    tables.Load<ItemTypeLabelSettings>("Index|ItemType|Value1|Label",
                                       {"1|201|7|{SpeedUp}", "2|402|1|{Package}", "3|402|2|{Chest}"});
    EXPECT_EQ(ItemTypeLabelSettings::GetItemTypeName(*Item(1)), "{Chest}");
    EXPECT_EQ(ItemTypeLabelSettings::GetItemTypeName(*Item(2)), "");
    EXPECT_EQ(ItemTypeLabelSettings::GetItemTypeName(*Item(3)), "{SpeedUp}");
    EXPECT_EQ(ItemTypeLabelSettings::GetItemTypeName(*Item(4)), "");
}

TEST_F(ItemSettingsTest, ACapitalBuffIsCalledLikeItsItem) {
    LoadWhatEffectsName();
    // The name is found by going backwards from the buff to an effect of type 1 with that Value1,
    // and on to the item with that effect. Buff 70 gets through; 74 ends at effect 2, which no
    // item has, and 75 has no effect at all. Each error text names the id at which the search
    // stopped.
    tables.Load<ItemEffectSettings>("ItemEffectID|Type|Value1", {"1|1|70", "2|1|74"});
    tables.Load<ItemSettings>("ItemID|Name|Type|ItemEffect", {"1|{Boost}|211|1"});
    const auto nameOf = [](int id) { return CapitalBuffSettings::Get(id)->GetBuffName(); };
    EXPECT_EQ(nameOf(70), "{Boost}");
    // Buff 73 has buff type 4 and gets its name from that number, so it needs neither effect nor
    // item and causes no complaint.
    EXPECT_EQ(nameOf(73), "{CapitalBuffType_4_1}");
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(nameOf(75), "錯誤CapitalBuffId[75]");
    EXPECT_EQ(nameOf(74), "錯誤EffectId[2]");
    EXPECT_THAT(world.complaints,
                ElementsAre(EndsWith("GeyEffectByCapitalBuffId[75] error"), EndsWith("GetItemByEffectId[2] error")));

    tables.Load<CapitalBuffTypeSettings>("BuffTypeID|Tab|Order", {"3|1|9", "1|1|1", "2|0|1"});
    // The list follows the table and not the Order column, which would put 1 before 3. Tab 0 is a
    // tab like the others.
    EXPECT_THAT(*CapitalBuffTypeSettings::GetCapitalBuffTypeByTab(1),
                ElementsAre(CapitalBuffTypeSettings::Get(3), CapitalBuffTypeSettings::Get(1)));
    EXPECT_THAT(*CapitalBuffTypeSettings::GetCapitalBuffTypeByTab(0), ElementsAre(CapitalBuffTypeSettings::Get(2)));
    EXPECT_EQ(CapitalBuffTypeSettings::GetCapitalBuffTypeByTab(2), nullptr);
}

}  // namespace
}  // namespace TableManager
