/*
 * Checks the texts and choices that the editor derives from tables: captions of battle effects,
 * lists of abilities, lines of ship details, and the ships and qualities on offer. Tests that
 * depend on table rows load a few of their own, so the expected texts follow from the rows beside
 * them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/editor/SimulateEditorShipDetail.h"

namespace SimulateEditor {
namespace {

TEST(SimulatorCaptions, TellWhatAnEffectDoesAndWhatItTriggers) {
    TableManager::TestTables tables;
    tables.Load<TableManager::BattleEffectSettings>(
        "BattleEffectID|Type|TriggerID|Value1|Value2|CheckType|Duration",
        {"1|1|0|0|0|2|0", "2|7|1|0|0|1|0", "3|2|0|12.5|0|12|0", "4|5|0|0|0.25|0|1.5", "5|8|5|0|0|14|0",
         "6|12|0|0|0|0|0", "7|10|99|0|0|15|0", "8|4|0|0|0|1|0"});
    // Effect 2 triggers effect 1 and repeats its caption. Effect 5 triggers itself, and its
    // caption breaks off instead of going round for ever. Effect 7 triggers 99, which is not in
    // the table, and effect 6 has a type without a caption.
    const char* const expected[] = {"狀態附予燃燒效果",           "弱化效果狀態附予時 觸發 狀態附予燃燒效果",
                                    "數值戰鬥船速加成變更12.5",   "每單位時間1.5造成 25%攻擊力 的傷害",
                                    "擁有狀態支援方出場時 觸發 ", "???",
                                    "判斷攻擊方種類 觸發",        ""};
    for (int id = 1; id <= 8; ++id)
        EXPECT_EQ(SimulateEditor::BattleEffectContent(TableManager::BattleEffectSettings::Get(id)), expected[id - 1]);
    EXPECT_EQ(SimulateEditor::BattleEffectContent(nullptr), "");
}

TEST(SimulatorCaptions, ListAbilitiesInTheOrderThatDesignersKnow) {
    // The input order does not matter: ability 1 comes first, then 10, then 1092. Ability 9999 has
    // no caption and is dropped.
    EXPECT_EQ(SimulateEditor::GetEquipAttrString({{1092, 0.5f}, {10, 120}, {1, 7}, {9999, 1}}),
              "攻擊力: 7\n最大耐久: 120\n工作加成: 0.5\n");
    EXPECT_EQ(SimulateEditorShipDetail::ShipDetailContent("最大耐久: ", 3000, 120), "最大耐久: 3000+120\n");
    // A bonus of zero is left out instead of being shown as +0.
    EXPECT_EQ(SimulateEditorShipDetail::ShipDetailContent("最大耐久: ", 3000, 0), "最大耐久: 3000\n");
}

TEST(SimulatorLists, OfferOnlyShipsThatPlayersHave) {
    TableManager::TestTables tables;
    const Engine::TestWorld world;
    tables.Load<TableManager::ShipSettings>("ShipID|Type", {"105|1", "106|1", "205|2", "1005|1"});
    // The leading 0 is the choice of no ship. Of the four rows 106 and 1005 are not offered, and
    // there are as many names as IDs.
    EXPECT_THAT(SimulateEditor::ShipIDList(), testing::ElementsAre(0, 105, 205));
    EXPECT_EQ(SimulateEditor::ShipNameList().size(), 3u);
    EXPECT_THAT(SimulateEditor::QualityNameList(), testing::ElementsAre("Common", "Fine", "Rare", "Epic", "Legendary"));
}

}  // namespace
}  // namespace SimulateEditor
