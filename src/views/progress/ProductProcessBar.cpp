/*
 * Presents one production: RefreshView fills in the texts and the icon, finds the timed job by its
 * id and slides the bar to its shown or hidden point. While frames run, CheckScheduleInfo reads
 * the remaining time and the fill from the shared _scheduleInfo, and stops once the time is up or
 * there is no job. A change event for the same id only fetches _scheduleInfo anew; the next frame
 * draws it.
 */
#include "views/progress/ProductProcessBar.h"

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/images/ImageLoader.h"
#include "views/items/SpeedUpRequester.h"
#include "views/progress/ScheduleLookup.h"

ENGINE_COMPONENT(ProductProcessBar);

void ProductProcessBar::OnEnabled() {
    HOTFIX(OnEnabled);
    // OnDisableFromBase drops all listeners, so each enabling has to register this one again.
    RegisterListener<ScheduleListChangeEvent>([this](ScheduleListChangeEvent& event) {
        if (IsScheduleNews(event, _scheduleId)) UpdateScheduleView();
    });
}

void ProductProcessBar::RefreshView(std::shared_ptr<IProductInfo> info) {
    HOTFIX(RefreshView, info);
    // A slide still under way would otherwise pull against the one started below.
    Engine::StopTweens(GetTransform());
    SetEnabled(info != nullptr);
    if (!info) {
        _scheduleInfo = nullptr;
        if (_speedUpRequester) _speedUpRequester->SetScheduleInfo(nullptr);
        SlideTo(_pointHide);
        return onProcessBarHide.Raise();
    }
    // Clears the fill left by the previous job; the next CheckScheduleInfo sets the real one.
    if (_processBar) _processBar->SetFillAmount(0);
    SetLevel(info->Level());
    SetAmount(info->Amount());
    SetTypeIconResourceId(info->TypeIconResourceId());
    if (_productState) _productState->SetStringKey(info->State());
    _scheduleId = info->ScheduleId();
    // Must follow the new _scheduleId and precede the hand-over to the speed-up requester, because
    // it replaces _scheduleInfo.
    UpdateScheduleView();
    if (_speedUpRequester) _speedUpRequester->SetScheduleInfo(_scheduleInfo);
    SlideTo(_pointShow);
    onProcessBarShow.Raise();
}

void ProductProcessBar::SlideTo(const Engine::Vector3& point) {
    HOTFIX(SlideTo, point);
    if (_playWhenRefresh) Engine::MoveAnchoredTo(*GetTransform().AsRect(), Engine::Vector2(point), SlideSeconds);
}

void ProductProcessBar::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    if (_level) _level->SetText(Localization::LocalizationManager::LevelString(level));
}

void ProductProcessBar::SetAmount(int amount) {
    HOTFIX(SetAmount, amount);
    // Thousands are grouped: 12345 reads "x 12,345".
    if (_amount) _amount->SetText(Core::Format("x {0:#,0}", amount));
}

void ProductProcessBar::SetTypeIconResourceId(int id) {
    HOTFIX(SetTypeIconResourceId, id);
    if (_typeIcon) ImageLoader::LoadByIconResourceId(id, _typeIcon);
}

void ProductProcessBar::UpdateScheduleView() {
    HOTFIX(UpdateScheduleView);
    _scheduleInfo = FindSchedule(_scheduleId);
}

void ProductProcessBar::CheckScheduleInfo() {
    HOTFIX(CheckScheduleInfo);
    // An id that FindSchedule did not know ends here too, as its _scheduleInfo is null.
    if (!_scheduleInfo || _scheduleInfo->RemainingTime() <= 0) return StopProcess();
    if (_leftTime) _leftTime->SetText(ORVUtility::SecondsToRemainingTimeString(_scheduleInfo->RemainingTime()));
    if (_processBar) _processBar->SetFillAmount(_scheduleInfo->PassedTimeFinalPercantage());
}

void ProductProcessBar::StopProcess() {
    HOTFIX(StopProcess);
    _scheduleInfo = nullptr;
    SetEnabled(false);
}

void ProductProcessBar::DoSpeedUp() {
    HOTFIX(DoSpeedUp);
    onSpeedUp();
}

void ProductProcessBar::DoCancel() {
    HOTFIX(DoCancel);
    onCancel();
}
