/*
 * Runs the window with three tabs and the line of text they share, which is either the server's
 * clock or the days left of the month pass. Switch sets up a tab, whether OnShow or a toggle asks
 * for it. OnFrame keeps the clock going and notices a new date, upon which SignToday sends the
 * request if the sign-in tab is open. Store refreshes update the countdown and the effect on the
 * month tab's toggle.
 */
#include "events_and_quests/screens/daily/SignInUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/Digit2String.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tutorial/NewbieManager.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(SignInUI);

void SignInUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    int tab = 0;
    // The place in the list becomes the SignInUIType, so the toggles must stand in the order of
    // the enum.
    for (Engine::Toggle* const toggle : ToggleList)
        toggle->onValueChanged.Add(this, [this, type = SignInUIType(tab++)](bool isOn) { OnTabChanged(type, isOn); });
}

void SignInUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The cast gives null when the window was opened without data or with data of another kind,
    // and then the sign-in tab opens.
    const auto* const data = dynamic_cast<const SignInUIIniData*>(InitData().get());
    const SignInUIType type = data ? data->InitType : SignInUIType::SignIn;
    _currentUI = type;  // so that the toggle says nothing new
    ToggleList[std::size_t(type)]->SetOn(true);
    Switch(type);
    // The date that UpdateServerTime compares with. Without it the first update would take the
    // time left from an earlier showing, or the initial value, for a change of day.
    _serverTime = TimeManager::Instance()->ServerDateTime();
    RegisterListener(&SignInUI::OnRecvStoreRefreshEvent);
}

void SignInUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void SignInUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_clock.Ticks(GetRuntime().Time().delta)) UpdateServerTime();
}

void SignInUI::OnTabChanged(SignInUIType type, bool isOn) {
    // A change of tab can report twice, the old toggle going off and the new one going on. Just
    // the latter counts, and not for the tab that is already open.
    if (!isOn || type == _currentUI) return;
    Switch(type);
    SignToday();  // a new day may have begun on another tab
}

void SignInUI::SignToday() {
    HOTFIX(SignToday);
    if (auto* const store = GetSubsystem<StoreSystem>(); store && _currentUI == SignInUIType::SignIn)
        store->SendSignInReward();
}

void SignInUI::Switch(SignInUIType type) {
    HOTFIX(Switch, type);
    PanelSwitcher->Switch(int(type));
    // Set before RefreshMonthVFX, which reads it to hide the effect on the open tab. SignToday
    // depends on it too, so OnTabChanged calls Switch first.
    _currentUI = type;
    if (type == SignInUIType::MonthReward)
        SetMonthCountDown();
    else
        SetServerTime(TimeManager::Instance()->ServerDateTime());
    if (type == SignInUIType::PiggyBank) {
        const auto* const store = GetSubsystem<StoreSystem>();
        const auto piggy = store ? store->StoreGroupInfo->PiggyInfo : nullptr;
        if (!piggy) return;
        constexpr int FreePiggyBank = 1;
        // The same condition under which SignInPiggyItem offers the bank for free: something in
        // it, and level 1.
        if (piggy->Piggy->buffer != 0 && piggy->Piggy->level == 1)
            NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::GUI, int(UIName::SignInUI), FreePiggyBank);
    }
    TopPanel->SetActive(type == SignInUIType::PiggyBank);
    RefreshMonthVFX();
}

void SignInUI::SetServerTime(Core::DateTime time) {
    HOTFIX(SetServerTime, time);
    ShowServerTimeBackground.Raise(true);
    const auto& digits = ORVUtility::DigiTable2;
    // The mspace tag gives the characters one width, so the text doesn't jitter as the seconds
    // change.
    ServerTime->SetText(LocalizationManager::UTCPrefix(
        Core::Format("<mspace=2.75em>{0}-{1}-{2} {3}:{4}:{5}</mspace>", time.Year(), time.Month(), time.Day(),
                     digits[time.Hour()], digits[time.Minute()], digits[time.Second()])));
}

void SignInUI::UpdateServerTime() {
    HOTFIX(UpdateServerTime);
    const auto* const time = TimeManager::Instance();
    // On the month tab the text holds the days that are left, and the clock must not write over
    // it.
    if (_currentUI == SignInUIType::MonthReward || !time) return;
    const Core::DateTime now = time->ServerDateTime();
    // Has to come before _serverTime is replaced, or the change of date would be lost. On the
    // piggy bank's tab SignToday sends nothing and the change is used up, which is why
    // OnTabChanged signs as well.
    if (now.Date() != _serverTime.Date()) SignToday();
    // Several updates can fall into one second, and the text would be the same.
    if (now.UnixSeconds() == _serverTime.UnixSeconds()) return;
    _serverTime = now;
    SetServerTime(now);
}

void SignInUI::SetMonthCountDown() {
    HOTFIX(SetMonthCountDown);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    StoreGroup& group = *store->StoreGroupInfo;
    ShowServerTimeBackground.Raise(group.IsBuyMonth());
    const auto pass = group.IsContinueMonth() ? group.ContinueMonthInfo() : group.NormalMonthInfo();
    // Without a bought pass the line is emptied, or it would still show the clock of the tab
    // before.
    if (!group.IsBuyMonth() || !pass) return ServerTime->SetText("");
    // Today counts as a day left until its reward has been taken. If Days() gives 4, the text says
    // 5 before that and 4 after.
    const int days = (pass->EndTime - TimeManager::Instance()->ServerDateTime()).Days() + !group.IsGotMonth();
    ServerTime->SetStringKey("{CashFlow_10010}", {days});
}

void SignInUI::RefreshMonthVFX() {
    HOTFIX(RefreshMonthVFX);
    const auto* const store = GetSubsystem<StoreSystem>();
    // The effect calls attention to a bought pass whose reward is still to be taken, and is
    // needless on the tab where that is done.
    const bool isWaiting = store && store->StoreGroupInfo->IsBuyMonth() && !store->StoreGroupInfo->IsGotMonth();
    MonthToggleVFX->SetActive(isWaiting && _currentUI != SignInUIType::MonthReward);
}

void SignInUI::OnRecvStoreRefreshEvent(const StoreRefreshEvent& event) {
    HOTFIX(OnRecvStoreRefreshEvent, event);
    // Taking the reward changes the number of days. The other tabs show the clock, which OnFrame
    // updates anyway.
    if (_currentUI == SignInUIType::MonthReward) SetMonthCountDown();
    RefreshMonthVFX();
}
