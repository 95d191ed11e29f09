/*
 * Checks the tool page that puts the steps and triggers of lessons into words. The first test
 * feeds single steps to the text function without a scene; the second loads the page's scene with
 * the real tables and types ids into its input field. There the table loader must be in place
 * before the scene is loaded.
 */
#include "tutorial/screens/inspection/NewbieCheckerView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Folders.h"
#include "engine/ui/UiWorld.h"
#include "tables/ContentTables.h"
#include "tables/TableLoader.h"
#include "tables/player/TutorialSettings.h"
#include "ui/TestWidget.h"

namespace {

using TableManager::PerformSetting;

TEST(NewbieChecker, SaysEachStepInWords) {
    const Engine::TestWorld world;
    const TableManager::ContentTables tables;
    struct Case {
        int type, value, subValue;
        const char *content, *text;
    };
    // The type picks the sentence and the values fill it. Type 7 reads its sub value as a switch:
    // 1 opens marker 12, 0 closes it and 2 gives the error wording. Types 3 and 14 have no
    // sentence and give an empty text.
    for (const auto& [type, value, subValue, content, text] :
         {Case{1, 0, 0, "{Hello}", "腳色[(沒填)]說[{Hello}]"}, Case{3, 1, 1, "x", ""},
          Case{4, 4, 0, "", "轉場景到[MainScene:4]"}, Case{5, 119, 0, "", "開啟介面[NewbieQuestUI]"},
          Case{7, 12, 1, "", "開啟標記[12]"}, Case{7, 12, 0, "", "關閉標記[12]"}, Case{7, 12, 2, "", "錯誤標記[12]"},
          Case{10, 2, 0, "Farm", "點擊元件[Farm]並且有指引"}, Case{10, 9, 0, "Farm", "點擊元件[Farm]並且有遮罩和指引"},
          Case{13, 2, 5, "", "移鏡頭到[下一點]然後等待[5]秒"}, Case{13, 7, 5, "", "移鏡頭到[錯誤的參數]然後等待[5]秒"},
          Case{14, 1, 1, "x", ""}}) {
        PerformSetting step;
        step.Type = type;
        step.MainValue = value;
        step.SubValue = subValue;
        step.Content = content;
        // Starts filled, so that a type without a sentence is seen to clear the line and not just
        // to leave it alone.
        std::string line = "old";
        NewbieChecker::GetPerformText(step, line);
        EXPECT_EQ(line, text) << type;
    }
}

TEST(NewbieChecker, HasASceneOfItsOwn) {
    Engine::UiWorld world;
    const TableManager::ContentTables tables;
    const std::string folder = world.Service<Engine::Folders>().content / "TableSetting/";
    const Tavrin::Modules::CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(folder));
    world.GetScenes().Load("TeachInspector", Engine::LoadScene::Alone);
    ASSERT_TRUE(world.PumpUntil([&] { return world.GetScenes().FindFirst<NewbieCheckerView>(); }));
    world.Step();
    auto& page = *world.GetScenes().FindFirst<NewbieCheckerView>();
    // Raises the event of a finished entry without writing into the field, so whatever the field
    // shows afterwards was put there by the page.
    const auto look = [&](const char* id) {
        Find<Engine::InputField>(page, "teachIdInput").onEndEdit.Raise(id);
        return Find<Engine::Text>(page, "triggerView").GetText();
    };
    EXPECT_EQ(look("8"), "當區域編號(2)解鎖時");
    // An entry that is no number raises no complaint: the sentence stays the same and the field
    // shows 1. A number that no lesson has empties the sentence.
    EXPECT_EQ(look("x"), "當區域編號(2)解鎖時");
    EXPECT_EQ(Find<Engine::InputField>(page, "teachIdInput").GetText(), "1");
    EXPECT_EQ(look("999999"), "");
    EXPECT_EQ(world.complaints, std::vector<std::string>());
}

}  // namespace
