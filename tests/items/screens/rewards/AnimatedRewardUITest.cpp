/*
 * Tests the reward window, which opens its box on a first tap and closes on a second. The fixture
 * fills small item, icon, part and reward tables, Show brings the window up with or without data,
 * and Rewards and Message read back what it displays.
 */
#include "items/screens/rewards/AnimatedRewardUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ships/screens/parts/PartSettingView.h"
#include "tables/StorageItemBind.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/TestWidget.h"
#include "ui/windows/WindowWorld.h"
#include "views/items/ItemInfoBindView.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct AnimatedRewardUITest : testing::Test {
    // Item 2 is of a type whose TargetIndex points to part 7. Reward 10001, 50 of item 1 and one
    // of item 2, is therefore expected as "50 of 1" and "part 7".
    AnimatedRewardUITest() {
        tables.Load<TableManager::ItemSettings>("ItemID|Type|TargetIndex|IconResources", {"1|21|0|1", "2|302|7|1"});
        tables.Load<TableManager::IconResourcesSettings>("ID|Path", {"1|Symbols/anchor"});
        tables.Load<TableManager::PartBaseSettings>("PartID|IconResource", {"7|1"});
        tables.Load<TableManager::RewardSettings>("RewardID|ItemIndex1|ItemAmount1|ItemIndex2|ItemAmount2",
                                                  {"10001|1|50|2|1"});
    }
    // Waits until the window is up and then plays one more step before handing it out. An earlier
    // window must be destroyed first, or the wait would be satisfied at once by the old one.
    AnimatedRewardUI& Show(Engine::DataPtr data = nullptr) {
        world.windows.Show(UIName::AnimatedRewardUI, std::move(data));
        EXPECT_TRUE(world.PumpUntil([&] { return IsShown(); }));
        world.Step();
        return dynamic_cast<AnimatedRewardUI&>(*world.windows.GetUI(UIName::AnimatedRewardUI));
    }
    bool IsShown() const { return world.windows.IsShow(UIName::AnimatedRewardUI); }
    /// The items in the box, by id; parts by that of the part.
    std::vector<std::string> Rewards(const AnimatedRewardUI& window) {
        // Takes the siblings of the item template in their order on screen. The part view is
        // looked for before the item view, and a part is reported without its amount.
        std::vector<std::string> rewards;
        for (const Engine::Transform* const view : Find<Engine::Transform>(window, "_itemView").Parent()->Children())
            if (!view->GetObject().IsActiveSelf())
                continue;  // a template
            else if (const auto* const part = view->Get<PartSettingView>())
                rewards.push_back("part " + std::to_string(part->id));
            else if (const auto* const item = view->Get<ItemInfoBindView>())
                rewards.push_back(std::to_string(item->Amount) + " of " + std::to_string(item->id));
        return rewards;
    }
    static std::string Message(const AnimatedRewardUI& window) {
        // Reads the switcher's field by its name, so the comparison is with the string it was
        // given rather than with the text displayed.
        return *Find<LanguageSwitcher>(window, "_message").FindField("_originalStr")->Read().As<std::string>();
    }

    Utility::UI::WindowWorld world;
    TableManager::TestTables tables;
};

TEST_F(AnimatedRewardUITest, TheFirstTapOpensTheBoxAndTheSecondClosesTheWindow) {
    auto info = std::make_shared<AnimatedRewardInfo>(10001);
    info->closeMessage = "Tap to open";
    auto& window = Show(info);
    EXPECT_THAT(Rewards(window), ElementsAre("50 of 1", "part 7"));
    EXPECT_EQ(Message(window), "Tap to open");
    Find<Engine::Button>(window, "_mask").Press();
    // The first tap only swaps the custom message for the usual one; the window must survive it.
    EXPECT_EQ(Message(window), AnimatedRewardUI::CloseAfterClick);
    EXPECT_TRUE(IsShown());
    Find<Engine::Button>(window, "_mask").Press();
    EXPECT_FALSE(IsShown());
}

TEST_F(AnimatedRewardUITest, WithoutDataItShowsTheUsualReward) {
    auto& window = Show();
    EXPECT_THAT(Rewards(window), ElementsAre("50 of 1", "part 7"));
    window.DestroyUI();
    // Here the contents are handed over directly instead of by a reward id. The bind was given no
    // amount, hence the 0 in the expected row.
    auto coal = std::make_shared<ItemInfoBind>(*TableManager::ItemSettings::Get(1));
    Show(std::make_shared<AnimatedRewardInfo>(
        std::vector{std::make_shared<StorageItemBind>(std::move(coal), nullptr, "")}));
    EXPECT_THAT(Rewards(window), ElementsAre("0 of 1"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(AnimatedRewardUITest, AnUnknownRewardIsAnEmptyBox) {
    auto& window = Show(std::make_shared<AnimatedRewardInfo>(5));
    // The unknown id is reported exactly once and the window still opens, so the player needs the
    // same two taps to get out.
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("錯誤的獎勵編號[5]")));
    EXPECT_THAT(Rewards(window), IsEmpty());
    Find<Engine::Button>(window, "_mask").Press();
    Find<Engine::Button>(window, "_mask").Press();
    EXPECT_FALSE(IsShown());
}

}  // namespace
