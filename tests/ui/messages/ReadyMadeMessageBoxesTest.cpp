/*
 * Checks purchase and use confirmations at two levels: the shared MessageBoxManager, which either
 * shows a box or runs the action at once, and MessageBoxRequest, whose factory functions fill in
 * texts, parameters and buttons. The first group works through a fixture that turns lockShow on
 * and counts payments. A test that wants a visible box must therefore turn lockShow off before it
 * asks. The second group reads the finished requests and calls their click actions directly,
 * without a queue.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "tables/items/ItemTypes.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace Utility {
namespace {

class ConfirmationTest : public testing::Test {
protected:
    ConfirmationTest() { queue.lockShow = true; }

    // The action holds the fixture by pointer, so it must not run after the test has ended.
    MessageBoxManager::Action Pay() {
        return MessageBoxManager::Action::Unowned([this] { ++paid; });
    }

    UI::WindowWorld world;
    // Declared after world, so the world already exists when Instance() is called.
    MessageBoxManager& queue = *MessageBoxManager::Instance();
    int paid = 0;
};

TEST_F(ConfirmationTest, WhoeverDoesNotWantToBeAskedPaysAtOnce) {
    queue.lockShow = false;
    queue.ShowPurchaseCheck(100, Pay());
    EXPECT_TRUE(queue.IsShowing());
    EXPECT_EQ(paid, 0);
    queue.Dismiss();

    MessageBoxManager::s_DONT_ASK_AGAIN_FOR_GOLD_USE() = true;
    queue.ShowPurchaseCheck(100, Pay());
    EXPECT_FALSE(queue.IsShowing());
    // The dismissed box paid nothing; this single payment comes from the second call, which
    // skipped the question.
    EXPECT_EQ(paid, 1);
    queue.ShowPurchaseCheckUseDiamond(100, Pay());
    EXPECT_TRUE(queue.IsShowing()) << "diamonds are another matter";
}

TEST_F(ConfirmationTest, AQuestionIsAnsweredOrWithdrawn) {
    // With lockShow still on from the constructor, the yes action runs inside Ask.
    MessageBoxManager::Ask({.onYes = Pay()});
    EXPECT_EQ(paid, 1);
    queue.lockShow = false;
    MessageBoxManager::Ask({.name = "sell", .onYes = Pay()});
    // A name that does not match the open question leaves it standing.
    MessageBoxManager::Withdraw("buy");
    EXPECT_TRUE(queue.IsShowing());
    MessageBoxManager::Withdraw("sell");
    EXPECT_FALSE(queue.IsShowing());
    // Withdrawing is not a yes: the count is still the one from the first Ask.
    EXPECT_EQ(paid, 1);
}

TEST_F(ConfirmationTest, TheTickCountsOnlyWithAYes) {
    bool& dontAsk = MessageBoxManager::s_DONT_ASK_AGAIN_FOR_BUY_AND_USE_WILL_OVER_LIMIT();
    dontAsk = false;
    queue.ShowBuyAndUseWillOverLimitConfirm(true, Pay());
    EXPECT_EQ(paid, 1);
    EXPECT_FALSE(dontAsk);
}

TEST(ReadyMadeMessageBoxes, ParametersAndButtonsFollowTheirArguments) {
    UI::WindowWorld world;
    const auto minutes = [](std::int32_t seconds) {
        const auto box = MessageBoxRequest::CreateEnterFuriousAlert(seconds, {}, "{Message_100040}");
        return Core::FormatValue(box.ContentParam.at(1).Argument());
    };
    // Whole minutes, rounded down: 119 / 60 gives 1, and 120 is the first value to give 2.
    EXPECT_EQ(minutes(119), "1");
    EXPECT_EQ(minutes(120), "2");

    const auto price = MessageBoxRequest::CreatePurchaseCheck(true, EItemType::eGOLD, 12345, {});
    EXPECT_EQ(price.ContentText, "{Message_100012}");
    EXPECT_THAT(Core::FormatValue(price.ContentParam.at(0).Argument()), testing::HasSubstr("12,345"));
    EXPECT_TRUE(price.HasPositiveButton && price.HasNegativeButton && price.HasCancelButton && price.CheckBoxState);
    EXPECT_EQ(price.CheckBoxText, "{Message_100008}");
    EXPECT_EQ(MessageBoxRequest::GetMessageBoxText(MessageBoxText::SpendDiamondBuyGold), "{Message_100131}");

    EXPECT_FALSE(MessageBoxRequest::CreateSingleButton("", "", "OK", {}).HasPositiveButton);
    EXPECT_TRUE(MessageBoxRequest::CreateCantTeleport().HasPositiveButton);
}

TEST(ReadyMadeMessageBoxes, AnOldApplicationLeadsToTheNewOne) {
    UI::WindowWorld world;
    int skipped = 0;
    const auto skip = MessageBoxRequest::Action::Unowned([&] { ++skipped; });
    const auto box = MessageBoxRequest::CreateUpdateApp("Update", "New", "https://example.com/app", false, skip);
    box.OnPositiveClick()(box);
    EXPECT_THAT(world.Service<Engine::Device>().openedPages, testing::ElementsAre("https://example.com/app"));
    box.OnNegativeClick()(box);
    EXPECT_EQ(skipped, 1);
    const auto forced = MessageBoxRequest::CreateUpdateApp("Update", "New", "", true, skip);
    forced.OnNegativeClick()(forced);
    // A forced update does not run the skip action on the negative button, so the count stays at 1
    // from the optional box.
    EXPECT_EQ(skipped, 1);
    EXPECT_EQ(forced.NegativeText, "{MainUI_Cancel}");
}

}  // namespace
}  // namespace Utility
