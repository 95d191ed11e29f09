/*
 * Checks how loading tips are chosen, changed and retried, by watching the text component that the
 * template wires to the tips event.
 */
#include "account/screens/startup/LoadingTips.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"
#include "tables/TestTables.h"
#include "tables/player/NotificationSettings.h"

namespace {

class LoadingTipsTest : public testing::Test {
protected:
    // The first tip is chosen while the widget is made, so a table must be loaded before this
    // call. The returned reference follows later changes.
    const std::string& Open() {
        const auto widget = world.Service<Engine::Templates>().Read(
            R"({"components": {"Text": {}, "LoadingTips": {"_onTipsChanged": [{"target": "@:Text", "operation": "SetText"}]}}})",
            "the test");
        return widget->Instantiate().Get<Engine::Text>()->GetText();
    }

    TableManager::TestTables tables;
    Engine::TestWorld world;
};

TEST_F(LoadingTipsTest, ShowsAnotherTipEverySevenSeconds) {
    tables.Load<TableManager::LoadingTipsSettings>("ID|Tipsinfo|IsOpen", {"1|{MainUI_Start}|1", "2|{MainUI_Help}|1"});
    const std::string& text = Open();
    const std::string first = text;
    EXPECT_THAT(first, testing::AnyOf("Start", "Help"));
    world.Skip(6.5);
    EXPECT_EQ(text, first);
    // This makes 7.5 seconds, enough for one change but not two. With two tips, a change must show
    // the other one.
    world.Skip(1);
    EXPECT_NE(text, first);
}

TEST_F(LoadingTipsTest, TriesAnewUntilATipHasAText) {
    tables.Load<TableManager::LoadingTipsSettings>("ID|Tipsinfo|IsOpen", {"1|{No_Such_Text}|1"});
    const std::string& text = Open();
    world.Step();
    EXPECT_EQ(text, "");
    tables.Load<TableManager::LoadingTipsSettings>("ID|Tipsinfo|IsOpen", {"1|{MainUI_Start}|1"});
    // One step is enough: without a text, the next try does not wait seven seconds.
    world.Step();
    EXPECT_EQ(text, "Start");
}

}  // namespace
