#include "tutorial/screens/inspection/NewbieCheckerView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "services/localisation/LocalizationManager.h"
#include "startup/FeatureSources.h"
#include "tables/ContentTables.h"
#include "tables/player/TutorialSettings.h"
#include "ui/TestWidget.h"

namespace {

using TableManager::PerformSetting;
using testing::HasSubstr;

TEST(NewbieChecker, SaysEachStepInWords) {
    const Engine::TestWorld world;
    const TableManager::ContentTables tables;
    struct Case {
        int type, value, subValue;
        const char *content, *text;
    };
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
        std::string line = "old";
        NewbieChecker::GetPerformText(step, line);
        EXPECT_EQ(line, text) << type;
    }
}

}  // namespace
