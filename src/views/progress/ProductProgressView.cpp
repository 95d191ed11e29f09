/*
 * Passes the values of a production on through invoke events instead of drawing them. RefreshView
 * raises the fixed ones once, then UpdateScheduleView hands the job to _timer, which reports time
 * and progress back through OnTimer. The component is enabled only when a job is found, and
 * OnFrame disables it when the timer says so.
 */
#include "views/progress/ProductProgressView.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "protocol/messages/HomeBase.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/ResourcePathSettings.h"
#include "ui/windows/UIManager.h"
#include "views/progress/ScheduleLookup.h"

ENGINE_COMPONENT(ProductProgressView);

void ProductProgressView::OnCreated() {
    HOTFIX(OnCreated);
    _timer.onCountDown = {this, &ProductProgressView::OnTimer};
    RegisterListener<ScheduleListChangeEvent>([this](ScheduleListChangeEvent& event) {
        if (IsScheduleNews(event, _scheduleId)) UpdateScheduleView();
    });
}

void ProductProgressView::RefreshView(std::shared_ptr<IProductInfo> info) {
    HOTFIX(RefreshView, info);
    _info = std::move(info);
    // Without an info the id falls back to 0, and the values raised earlier are not raised again.
    _scheduleId = _info ? _info->ScheduleId() : 0;
    if (_info) {
        _level.Raise(std::to_string(_info->Level()));
        _amount.Raise(ORVUtility::ConvertIntToStringWithCommas(_info->Amount()));
        _state.Raise(_info->State());
        if (const auto* const icon = TableManager::IconResourcesSettings::Get(_info->TypeIconResourceId()))
            Utility::Resource::LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(
                icon->Path, {this, [this, shown = _info](auto& request) {
                                 // The picture may arrive after another RefreshView. The captured
                                 // pointer is compared with the current _info, so a late picture
                                 // for an earlier production is dropped.
                                 if (shown == _info) _icon.Raise(request.LoadedAsset());
                             }});
    }
    UpdateScheduleView();
}

void ProductProgressView::UpdateScheduleView() {
    HOTFIX(UpdateScheduleView);
    auto schedule = FindSchedule(_scheduleId);
    // The check has to come before the move below, which leaves schedule null.
    SetEnabled(schedule != nullptr);
    _timer.Initialize(std::move(schedule));
}

void ProductProgressView::OnFrame() {
    HOTFIX(OnFrame);
    if (_timer.MoveNext()) SetEnabled(false);
}

void ProductProgressView::OnTimer(bool isOver, std::int64_t remainingTime, float elapsedRate) {
    HOTFIX(OnTimer, isOver, remainingTime, elapsedRate);
    _elapsedRate.Raise(elapsedRate);
    _remainTime.Raise(ORVUtility::SecondsToRemainingTimeString(remainingTime));
    // Comes last, so that an override of OnScheduleEnd runs after the final rate and time were
    // raised.
    if (isOver) OnScheduleEnd();
}

void ProductProgressView::SpeedUp() {
    HOTFIX(SpeedUp);
    Utility::UI::UIManager::Instance()->Show(
        UIName::SpeedUpItemUseUI, std::make_shared<SpeedUpItemUiInitData>(_scheduleId, EScheduleType::eUnknown));
}
