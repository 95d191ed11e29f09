/*
 * Runs the sign-in calendar: tabs choose a page, and the small items show its days. OnShow draws
 * what the store already knows, then asks it to sign today; the answer comes back as an event and
 * marks the new day in place. A store refresh rebuilds the view if the number of signed days
 * differs from the one shown. The page, the signed days and the sign-in data are shared by these
 * paths.
 */
#include "events_and_quests/screens/daily/SignInController.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StoreEvents.h"
#include "events_and_quests/screens/daily/SignInBigRewardItem.h"
#include "events_and_quests/screens/daily/SignInSmallRewardItem.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"

ENGINE_COMPONENT(SignInController);

namespace {

constexpr int DaysOfPage = SignInBigRewardItem::BigRewardToDays;

}  // namespace

void SignInController::OnShow() {
    HOTFIX(OnShow);
    auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    _signInfo = store->SignInRewarInfo();
    if (_signInfo) Init();
    // Both listeners are registered before the request goes out, so its answer can't be missed.
    RegisterListener(&SignInController::OnRecvSignInReward);  // tomorrow may come while the window is open
    RegisterListener<StoreRefreshEvent>(&SignInController::OnStoreRefresh);
    store->SendSignInReward();
}

void SignInController::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    // Lets the next OnShow build the calendar anew, since Init returns at once while this is set.
    isInitFinish = false;
}

void SignInController::OnEnabled() {
    HOTFIX(OnEnabled);
    SmallRewardRefreshVFX->GetObject().SetActive(false);
    _playing = false;
    // If the object was disabled in the middle of a page animation, some days are still hidden,
    // and OnFrame won't show them once _playing is false.
    for (SignInSmallRewardItem* const day : SmallRewardItems) day->GetObject().SetActive(true);
}

void SignInController::OnFrame() {
    HOTFIX(OnFrame);
    if (!_playing) return;
    constexpr float ShareForDays = 0.5833333f;
    // The days appear during the first 58% or so of the effect. With seven items and the effect at
    // 0.3, shown is about 0.51, so places 0 to 3 are visible (3/7 is 0.43) and place 4 (0.57)
    // still waits. Without a time the value exceeds 1, which shows them all and ends the
    // animation.
    const float shown = SmallRewardRefreshVFX->GetNormalizedTime().value_or(1) / ShareForDays;
    for (float place = 0; SignInSmallRewardItem* const day : SmallRewardItems)
        day->GetObject().SetActive(shown >= place++ / float(SmallRewardItems.Size()));
    _playing = shown < 1;
}

void SignInController::Init() {
    HOTFIX(Init);
    if (isInitFinish) return;
    SetHeader();
    // An index from 0 of the day that matters now: the one just signed, or else the next to sign.
    // With Days at 7 it is 6 on page 0 if today is signed, and 7 on page 1 if not.
    const int today = _signInfo->IsSigned() ? _signInfo->Days - 1 : _signInfo->Days;
    _tabIndex = today / DaysOfPage;
    // A full calendar gives way to a new one.
    if (_tabIndex >= int(BigRewardItems.Size())) _tabIndex = 0;
    SetBigRewardView(_tabIndex);
    SetSmallRewardView(_tabIndex, false);
    isInitFinish = true;
}

void SignInController::SetHeader() {
    SignInDays->SetStringKey("CashFlow_10040", {_signInfo->TotalDays});
    _shownDays = _signInfo->Days;
}

void SignInController::OnValueChange(int tabIndex) {
    HOTFIX(OnValueChange, tabIndex);
    // A page chosen again is filled without animation. That covers the tabs' first selection too,
    // because Init sets _tabIndex before it sets up the tabs.
    const int previous = std::exchange(_tabIndex, tabIndex);
    SetSmallRewardView(tabIndex, tabIndex != previous && previous != -1);
}

void SignInController::SetBigRewardView(int progressTabIndex) {
    HOTFIX(SetBigRewardView, progressTabIndex);
    for (int page = 0; SignInBigRewardItem* const item : BigRewardItems)
        item->Init(page++, progressTabIndex, *_signInfo, {this, &SignInController::OnValueChange});
}

void SignInController::SetSmallRewardView(int tabIndex, bool animation) {
    HOTFIX(SetSmallRewardView, tabIndex, animation);
    if (animation) {
        // Switched off and on again so that the effect restarts even if it is still running from
        // the last page.
        SmallRewardRefreshVFX->GetObject().SetActive(false);
        SmallRewardRefreshVFX->GetObject().SetActive(true);
        SmallRewardRefreshVFX->Play();
        _playing = true;
    }
    for (int day = tabIndex * DaysOfPage; SignInSmallRewardItem* const item : SmallRewardItems) {
        item->Init(day++, *_signInfo);
        // With animation the days start hidden, and OnFrame reveals them one by one.
        item->GetObject().SetActive(!animation);
    }
}

void SignInController::OnRecvSignInReward(const SignInRewardEvent& event) {
    HOTFIX(OnRecvSignInReward, event);
    _signInfo = event.SignInRewardInfo;
    // Nothing has been drawn yet, so Init draws it from the new data, with today included.
    if (!isInitFinish) return Init();
    SetHeader();
    const int today = _signInfo->Days - 1;
    if (today == 0) SetSmallRewardView(_tabIndex, false);  // of a new calendar
    // Another page is open, so no item here stands for today. The page gets its marks from
    // _signInfo when it is chosen.
    if (today < 0 || today / DaysOfPage != _tabIndex) return;
    const auto place = std::size_t(today % DaysOfPage);
    if (place < SmallRewardItems.Size()) SmallRewardItems[place]->ShowSignInEffect();
    // With Days at 9, today is 8: page 1, place 1. Item 1 gets the effect and item 0 loses its
    // mark as the last one. At place 0 the day before lies on another page, so there is nothing to
    // cancel.
    if (place > 0 && place <= SmallRewardItems.Size()) SmallRewardItems[place - 1]->CancelLastSigned();
}

void SignInController::OnStoreRefresh() {
    HOTFIX(OnStoreRefresh);
    _signInfo = NeedSubsystem<StoreSystem>().SignInRewarInfo();
    // With the same number of days a rebuild would only switch off the effect of the day just
    // signed.
    if (!_signInfo || (isInitFinish && _signInfo->Days == _shownDays)) return;
    isInitFinish = false;
    Init();
}
