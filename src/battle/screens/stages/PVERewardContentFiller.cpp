/*
 * Shows the rewards of a sweep row by row in a routine. SetData copies the list and starts the
 * routine, which waits, adds one row, and scrolls down once the rows outgrow the view.
 */
#include "battle/screens/stages/PVERewardContentFiller.h"

#include <ranges>

#include "battle/screens/stages/PVERewardListItem.h"
#include "battle/stage/PVESweepInitData.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PVERewardContentFiller);

void PVERewardContentFiller::SetData(const PVESweepInitData& data) {
    HOTFIX(SetData, data);
    _rewardList = data.Rewards;
    _rows.Show();
    // A reveal still running from an earlier call would add rows alongside the new one.
    _reveal.Stop();
    _reveal = StartTask(OnRevealRows());
}

Engine::Routine PVERewardContentFiller::OnRevealRows() {
    HOTFIX_ROUTINE(OnRevealRows);
    constexpr int RowsInSight = 3;
    // At the default ScrollSpeed of 0.03 a scroll gets 0.03 * 10,000 = 300.
    constexpr float BeyondTheRow = 235, MillisecondsPerSpeed = 10'000;
    while (true) {
        co_await Engine::Seconds(WaitSecond);
        if (_rows.Count() >= std::ssize(_rewardList)) co_return;
        // With two rows shown this takes three rewards, and the new row at index 2 gets number 3.
        _rows.Update(*ItemTemplate, _rewardList | std::views::take(_rows.Count() + 1),
                     [](PVERewardListItem& row, const auto& reward, int index) { row.SetData(*reward, index + 1); });
        co_await Engine::Seconds(0.1);
        _rows.WhenShown([this] {
            if (_rows.Count() > RowsInSight)
                ListScrollRect->ScrollToListItem(_rows.Count() - 1, ListScrollRect::ListAnchor::End, BeyondTheRow,
                                                 ScrollSpeed * MillisecondsPerSpeed);
        });
    }
}
