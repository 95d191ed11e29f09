/*
 * Drives the dialog that asks how many of an item to use or buy, and checks the slider's range,
 * its starting value, the preview and the warnings. A test sets the stock with Own, opens the
 * dialog through one of the InitView overloads, moves the slider and reads the texts that the
 * player would see. The expected figures follow from stock, effect and price, so they change when
 * the item tables do. Use callbacks write to a shared list of calls, which the tests of
 * OnContinueClick compare at their end.
 */
#include "captains/Captain.h"
#include "items/ItemWindowClient.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/Records.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/StoreSettings.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The dialog is made on the first call of Dialog() and kept for the rest of the test. Count(),
// Shown() and Preview() read through that kept reference, so Dialog() has to be called before
// them.
class AmountDialogTest : public ItemWindowClient {
protected:
    static constexpr int Hour = 20103, OilCard = 12301, EnergyCard = 11201, ExpCard = 10102, Oil = 23;

    /// Fresh, and about to be used.
    ItemContinueUseOrBuyView& Dialog() {
        if (!_dialog) _dialog = &Find<ItemContinueUseOrBuyView>(Make("AmountDialog name=dialog"), "dialog");
        _dialog->Hide();
        // This assigns the callback instead of adding one, so a press is noted once however often
        // a test asks for the dialog.
        _dialog->onContinueUseClick = {_dialog,
                                       [this](int, int count) { calls.push_back("use " + std::to_string(count)); }};
        return *_dialog;
    }
    InputSlider& Count() { return CountIn(_dialog->GetObject()); }
    std::string Shown(std::string_view name) { return Text(_dialog->GetObject(), name); }
    // The parts are joined without a separator, so a label runs straight into its figure, as in
    // "Time left:01:00:00".
    std::string Preview() { return Shown("before") + Shown("outcome") + Shown("after"); }
    /// It has not begun, so its time stands still.
    static std::shared_ptr<const ScheduleInfoBind> Job(int seconds, EScheduleType type) {
        // The shift needs a 64-bit operand, since 1 << 40 does not fit an int.
        return std::make_shared<ScheduleInfoBind>(1, BaseSchedule(std::int64_t(1) << 40, seconds), type);
    }

    std::vector<std::string> calls;

private:
    Engine::Ref<ItemContinueUseOrBuyView> _dialog;
};

TEST_F(AmountDialogTest, WhoOwnsEnoughSpeedUpsStartsOneBelowTheNeed) {
    struct Case {
        int hours, owned, most, start;
    };
    const auto withoutFreeTime = EScheduleType(-1);
    // With 8 cards for 3 hours the slider ends at 3, the need, and starts at 2. With 2 cards it
    // ends at the stock and still starts one lower, at 1. A single card leaves nothing to choose,
    // so the slider is locked. With 3 cards for 5 hours it starts at its end.
    for (const auto [hours, owned, most, start] : {Case{3, 8, 3, 2}, {3, 2, 2, 1}, {3, 1, 1, 1}, {5, 3, 3, 3}}) {
        SCOPED_TRACE(Core::Format("{0} against {1} hours", owned, hours));
        Own(Hour, owned);
        Dialog().InitView(EntryOf(Hour), Job(hours * 3600, withoutFreeTime));
        EXPECT_EQ(Count().maxValue(), most);
        EXPECT_EQ(Count().value(), start);
        EXPECT_EQ(Count().interactable(), most > 1);
        // Each card takes off a full hour: 3 hours less 2 cards reads 01:00:00.
        EXPECT_EQ(Preview(), Core::Format("Time left:0{0}:00:00", hours - start));
    }
    // The last row left 3 cards in stock. Two of them cover the 2 hours exactly, and that is
    // enough for both the finishing text and the warning.
    Dialog().InitView(EntryOf(Hour), Job(2 * 3600, withoutFreeTime));
    Count().SetValue(2);
    EXPECT_EQ(Preview(), "This finishes the work");
    EXPECT_EQ(Shown("warning"), "More than you need");
    Count().SetValue(1);
    EXPECT_EQ(Shown("warning"), "");
}

TEST_F(AmountDialogTest, TheFillPreviewWarnsOfTheTargetAndOfTheCap) {
    struct Case {
        std::int64_t stock;
        std::optional<std::int64_t> target;
        int count;
        std::string preview, warning;
    };
    constexpr int Cap = 2'000'000'000;
    Own(OilCard, 5);
    // One card adds 1,000, so 2 cards turn 500 into 2,500. The sum is coloured while it is below
    // the target and plain once it reaches it. Near the cap the sum is cut to 2,000,000,000, and
    // the warning about the limit wins over the one about the target, as the last row shows.
    for (const auto& [stock, target, count, preview, warning] :
         {Case{500, {}, 2, "2,500", ""},
          {500, 4000, 2, "<color=#F47C7CFF>2,500</color>/4,000", ""},
          {500, 4000, 4, "4,500/4,000", "More than you need"},
          {Cap - 10, {}, 1, "2,000,000,000", "Beyond the limit"},
          {Cap - 10, Cap - 5, 1, "2,000,000,000/1,999,999,995", "Beyond the limit"}}) {
        Own(Oil, stock);
        Dialog().InitView(EntryOf(OilCard), target, true);
        Count().SetValue(count);
        EXPECT_EQ(Preview(), preview);
        EXPECT_EQ(Shown("warning"), warning) << preview;
    }
    // The stock is still 10 below the cap, so one card fills it and four of the five owned are out
    // of reach.
    EXPECT_EQ(Count().maxValue(), 1);

    Own(EnergyCard, 5);
    Dialog().InitView(EntryOf(EnergyCard), std::int64_t(Me().Energy().Value() + 10), false);
    // The slider is not moved here: the starting count by itself meets a target 10 above the
    // present energy, without passing it.
    EXPECT_EQ(Preview(), Core::Format("{0}/{0}", Me().Energy().Value() + 10));
}

TEST_F(AmountDialogTest, ARefreshShowsTheNewStock) {
    Own(Oil, 500);
    Own(OilCard, 5);
    auto& dialog = Dialog();
    dialog.InitView(EntryOf(OilCard), false);
    Grant({{Oil, 100}});
    dialog.RefreshContent();
    // The preview is built from the stock at the time of the refresh: 500 + 100 + one card of
    // 1,000.
    EXPECT_EQ(Preview(), "1,600");
}

TEST_F(AmountDialogTest, ARefreshOffersOnlyWhatIsLeft) {
    Own(OilCard, 10);
    auto& dialog = Dialog();
    dialog.InitView(EntryOf(OilCard), false);
    Count().SetValue(8);
    // The chosen 8 is now more than the stock, so the refresh has to lower both the range and the
    // value to 3. With nothing left the dialog hides itself.
    Own(OilCard, 3);
    dialog.RefreshContent();
    EXPECT_EQ(Count().maxValue(), 3);
    EXPECT_EQ(Count().value(), 3);
    Own(OilCard, 0);
    dialog.RefreshContent();
    EXPECT_FALSE(dialog.GetObject().IsActive());
}

TEST_F(AmountDialogTest, ExperienceEndsAtTheTopWithAFullLevel) {
    Own(ExpCard, 90000);
    Dialog().InitViewWithPlayerEXPCard(EntryOf(ExpCard));
    // Far more cards are owned than the top level takes, so the range ends where the experience
    // does and not at the stock.
    EXPECT_LT(Count().maxValue(), 90000);
    EXPECT_EQ(Count().value(), Count().maxValue());
    EXPECT_THAT(Preview(), AllOf(HasSubstr("Lv. 1 (0%)"), testing::EndsWith("(100%)</color>")));

    constexpr int CaptainCard = 10601;
    Own(CaptainCard, 90000);
    const auto captain = std::make_shared<Captain>(1, 1, 0, 1, 1, 0, 0, ECaptainOccupation());
    Dialog().InitView(EntryOf(CaptainCard), captain);
    EXPECT_THAT(Shown("outcome"), HasSubstr(Core::Format("Lv. {0} (99%)", captain->LevelLimit())));
    EXPECT_THAT(Shown("lost"), HasSubstr("lost")) << "of the last card";
    // At the full count the last card overshoots the captain's limit and part of it is lost. One
    // card fewer loses nothing and also stays short of that limit.
    Count().SetValue(Count().maxValue() - 1);
    EXPECT_EQ(Shown("lost"), "");
    EXPECT_THAT(Shown("outcome"), Not(HasSubstr(Core::Format("Lv. {0} (99%)", captain->LevelLimit()))));
}

TEST_F(AmountDialogTest, NoMoreBookmarkItemsThanThereIsRoomFor) {
    constexpr int TenBookmarks = 27701;
    Own(TenBookmarks, 99);
    Dialog().InitView(EntryOf(TenBookmarks), false);
    Count().SetValue(99);
    // Eight items of ten bookmarks fill what is left of the 100 places, so the 99 asked for is cut
    // to 8.
    EXPECT_EQ(Count().value(), 8);
    EXPECT_EQ(Preview(), "100/100");
}

TEST_F(AmountDialogTest, LargeSumsAreExact) {
    constexpr int Food = 21, BigFoodCard = 12102;
    Own(Food, 0);
    Own(BigFoodCard, 39'999);
    Dialog().InitView(EntryOf(BigFoodCard), false);
    Count().SetValue(39'999);
    // 39,999 cards of 50,000 each. A single-precision float moves in steps of 128 at this size and
    // could not hold the sum.
    EXPECT_EQ(Shown("total"), "1,999,950,000");
}

TEST_F(AmountDialogTest, AnEffectOfNothingCountsAsOneAndTheCountIsNeverNothing) {
    // With an effect of 0 the number of cards needed would be a division by zero. Counted as 1
    // instead, the way from 500 to 503 takes 3 cards.
    const_cast<TableManager::ItemEffectSetting*>(TableManager::ItemEffectSettings::Get(OilCard))->Value1 = 0;
    Own(Oil, 500);
    Own(OilCard, 5);
    Dialog().InitView(EntryOf(OilCard), std::int64_t(503), true);
    EXPECT_EQ(Count().value(), 3);

    auto& dialog = Dialog();
    dialog.InitView(EntryOf(OilCard), 0);
    dialog.OnContinueClick();
    EXPECT_THAT(calls, ElementsAre("use 1"));
}

TEST_F(AmountDialogTest, BothCallbacksRunThoughTheFirstHidesTheDialog) {
    Own(GoldItem, 1000);
    auto& dialog = Dialog();
    dialog.onContinueBuyClick = {&dialog, [&](const TableManager::StoreSetting& goods, int count) {
                                     calls.push_back(Core::Format("buy {0} of {1}", count, goods.GoodsID));
                                     dialog.Hide();
                                 }};
    dialog.InitView(
        std::make_shared<StorageItemBind>(Items().GetItem(Hour), TableManager::StoreSettings::Get(1022), ""), 9);
    Count().SetValue(3);
    // Each piece costs 60 gold, so 3 of them take 180 of the 1,000 owned.
    EXPECT_EQ(Preview(), "180/1,000");
    dialog.OnContinueClick();
    // The first press runs the buy callback and then the use callback, although the former has
    // hidden the dialog by then. This second press meets a hidden dialog and must add no call.
    dialog.OnContinueClick();
    EXPECT_THAT(calls, ElementsAre("buy 3 of 1022", "use 3"));
}

}  // namespace
}  // namespace Standin
