// Opens every window that there is, by name, as the game does.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "tables/TestTables.h"
#include "tables/items/RewardSettings.h"
#include "ui/windows/WindowWorld.h"

namespace Utility::UI {
namespace {

bool IsMade(UIName name) {
    auto& assets = Engine::Service<Engine::Assets>();
    const std::string window(Core::EnumName(name));
    return Engine::ComponentClass::FindInAnyCase(window) || assets.Contains("UISceneTemplates/" + window) ||
           assets.Contains("PreloadTemplates/" + window);
}

/// They are nothing without the data that others open them with, and say so.
constexpr UIName NeedData[] = {UIName::LanguageSelectionUI, UIName::MaintainanceMessageBoxUI, UIName::MovieViewUI,
                               UIName::TimeSelectUI};

TEST(EveryWindow, OpensAndClosesWithoutComplaint) {
    int opened = 0;
    for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>()) {
        SCOPED_TRACE(entry.name);
        const auto name = UIName(entry.value);
        WindowWorld world;
        // The start-up's own windows belong to its tests: one starts the game, the other waits out of sight.
        if (name == UIName::None || name == UIName::InitialUI || name == UIName::WebViewUI || !IsMade(name)) continue;
        ++opened;
        std::optional<TableManager::TestTables> tables;
        if (name == UIName::AnimatedRewardUI)  // shows this reward when nobody says which one
            tables.emplace().Load<TableManager::RewardSettings>("RewardID", {"10001"});
        // Some windows are opened by those who look after them.
        if (!world.windows.IsSettingExist(name)) world.windows.Show(name, false);
        ASSERT_TRUE(world.PumpUntil([&] { return world.windows.IsShow(name) || !world.complaints.empty(); }));
        if (std::ranges::count(NeedData, name) != 0) {
            EXPECT_THAT(world.complaints, testing::SizeIs(1));
            continue;
        }
        world.Skip(1);
        const UIRootHandler* const window = world.windows.GetUI(name);
        ASSERT_TRUE(window);
        EXPECT_EQ(window->uiName(), name);
        world.windows.DestroyUI(name, true, false);
        world.Step();
        EXPECT_FALSE(world.windows.IsSettingExist(name));
        EXPECT_THAT(world.complaints, testing::IsEmpty());
    }
    EXPECT_GE(opened, 5);
}

}  // namespace
}  // namespace Utility::UI
