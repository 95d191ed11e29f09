/*
 * Shows a ready choice of speed-ups for one job and sends it when the player confirms. InitView
 * copies the choice into _inputData, from which the rows, the total and the request are made, so a
 * dropped item leaves all three. Hide clears the job, the choice and the callback, and a null
 * _scheduleInfo tells the other methods that nothing is pending.
 */
#include "items/screens/speedup/SpeedUpAtOnceView.h"

#include <algorithm>
#include <functional>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "ui/hints/HintManager.h"
#include "ui/text/UITextHandler.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(SpeedUpAtOnceView);

void SpeedUpAtOnceView::InitView(const std::shared_ptr<ScheduleInfoBind>& schedule, const SpeedUpChoice& choice,
                                 const Engine::Callback<void()>& onNeedRefresh) {
    HOTFIX(InitView, schedule, choice, onNeedRefresh);
    if (IsShowing()) return;
    _onNeedRefreshOccur = onNeedRefresh;
    _scheduleInfo = std::make_shared<NormalScheduleInfo>(schedule, false);
    _inputData = choice;
    // Emptied so that RefreshPerframe below fills in the time and percentage even if the last job
    // stood at the same second.
    _lastRemainingTimeCached.reset();
    _openViewTime = Engine::Clock::Current().SinceStart();

    scheduleTitleInvoke.Raise(_scheduleInfo->NameKey);
    RefreshUsedTotalTime();
    Show();
    _rows.Show(*rowTemplate, _inputData, std::bind_front(&SpeedUpAtOnceView::ShowRow, this));
    RefreshPerframe();
}

void SpeedUpAtOnceView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void SpeedUpAtOnceView::Hide() {
    HOTFIX(Hide);
    _inputData.clear();
    _scheduleInfo = nullptr;
    _onNeedRefreshOccur = nullptr;
    GetObject().SetActive(false);
}

void SpeedUpAtOnceView::RefreshUsedTotalTime() {
    HOTFIX(RefreshUsedTotalTime);
    tryUsedTimeInvoke.Raise(ORVUtility::SecondsToFullRemainingString(SpeedUpSeconds(_inputData)));
}

void SpeedUpAtOnceView::RefreshPerframe() {
    HOTFIX(RefreshPerframe);
    if (!_scheduleInfo) return;
    const std::int64_t remaining = _scheduleInfo->GetRemainTime();
    // Stores the new value and compares the old one, so the rest, closing included, runs only when
    // the count of seconds changes.
    if (std::exchange(_lastRemainingTimeCached, remaining) == remaining) return;
    if (remaining <= 0 || Engine::Clock::Current().SinceStart() - _openViewTime > LongestOpen) return Hide();
    percentInvoke.Raise(_scheduleInfo->GetPercent());
    remainTimeText->SetText(ORVUtility::SecondsToFullRemainingString(remaining));
}

void SpeedUpAtOnceView::OnConfirm() {
    HOTFIX(OnConfirm);
    auto* const items = GetSubsystem<ItemSystem>();
    if (!_scheduleInfo || !items) return Hide();
    // With 600 seconds chosen and 590 left, the callback runs instead of the request.
    if (SpeedUpSeconds(_inputData) <= _scheduleInfo->GetRemainTime())
        items->SendUseItem(_scheduleInfo->ScheduleUId(), _inputData);
    else if (_onNeedRefreshOccur)
        _onNeedRefreshOccur();
    else
        HintManager::PushHintMessage("{AutoUse_6}");
    // Comes last because it clears the job, choice and callback used above.
    Hide();
}

void SpeedUpAtOnceView::OnCancelClick(int itemId) {
    HOTFIX(OnCancelClick, itemId);
    // Drops the item with its whole count, not one piece of it.
    std::erase_if(_inputData, [itemId](const auto& chosen) { return chosen.first->Id == itemId; });
    if (_inputData.empty()) return Hide();
    _rows.Update(*rowTemplate, _inputData, std::bind_front(&SpeedUpAtOnceView::ShowRow, this));
    RefreshUsedTotalTime();
}

void SpeedUpAtOnceView::ShowRow(ItemInfoBindView& row, const SpeedUpChoice::value_type& chosen) {
    HOTFIX(ShowRow, row, chosen);
    row.InitView(chosen.first, ItemInfoBindView::NoNeed, false);
    row.SetAmount(chosen.second);
    row.SetAvailableUse(true);
    // In this view the row's use button takes the item out of the choice.
    row.onUseClick = {this, &SpeedUpAtOnceView::OnCancelClick};
}
