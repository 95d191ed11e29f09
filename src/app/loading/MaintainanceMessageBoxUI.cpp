/*
 * Shows either the maintenance notice with a countdown and a refresh button, or the login tips
 * with a login button, depending on the type in its data. The end of the countdown and a click on
 * refresh both load the configuration again. RefreshByConfig then shows the new times or, when the
 * maintenance is over, updates the bundles and leaves through ForceGoToLevel0. _maintainEndTime is
 * set only while the countdown runs, _lastClickTime spaces out the requests, and _updateTask keeps
 * a second update from starting.
 */
#include "app/loading/MaintainanceMessageBoxUI.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/loading/ServiceTime.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/LanguageSettings.h"
#include "ui/loading/LoadingMaskManager.h"

using Core::DateTime;
using OrvSdk::OrvSdkCross;
using Utility::UI::MaintainMsgBoxInitData;

ENGINE_COMPONENT(MaintainanceMessageBoxUI);

namespace {

// Takes a UTC time and shows it in the local time of the device.
std::string TimeText(const DateTime& time) {
    return time.ToLocalTime().ToString("yyyy-MM-dd HH:mm");
}

}  // namespace

MaintainanceMessageBoxUI::MaintainanceMessageBoxUI() {
    sortingLayer = UISortingLayer::LoadingView;  // over that view, and below urgent messages
}

void MaintainanceMessageBoxUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<MaintainMsgBoxInitData>(InitData());
    if (!data) return Debug::LogError("MaintainanceMessageBoxUI OnShow data == null");
    // Clears what an earlier showing may have left, so that no old countdown runs on and the first
    // refresh is not refused.
    _lastClickTime.reset();
    _maintainEndTime.reset();
    _loginCallback = data->onLoginClick;

    const bool isClosed = data->type == MaintainMsgBoxInitData::Type::Maintain;
    forumBtn->GetObject().SetActive(true);
    refreshBtn->GetObject().SetActive(isClosed);
    countDownRoot->SetActive(isClosed);
    loginBtn->GetObject().SetActive(!isClosed);
    // Without a matching forum or without the icons the image stays as it is.
    if (const auto* const forum = FindForum(); forum && forumIcons.Get())
        forumImage->SetSprite(forumIcons.Get()->GetSprite(forum->Content));
    if (isClosed)
        ShowMaintenance(data->config);
    else
        ShowLoginTips(data->config);
}

void MaintainanceMessageBoxUI::ShowLoginTips(const OrvSdk::CustomConfig& config) {
    HOTFIX(ShowLoginTips, config);
    const std::string& text = config.Messages.content.loginTips;
    const OrvSdk::VersionInfo& info = config.LoginBox;
    try {
        const DateTime end = ServiceTimeToUtc(info.endTime);
        if (end <= DateTime::UtcNow()) return Debug::LogError("should not happend here 2 !!!!");
        const std::string startText = TimeText(ServiceTimeToUtc(info.startTime)), endText = TimeText(end);
        // The order is part of the contract with the translated text, which picks the values by
        // position: the kingdom must stay fourth and the award fifth.
        const Core::Argument arguments[]{startText, endText, "", info.maintenanceKingdomID, info.maintenanceAwardNum};
        maintainContentText->SetText(LocalizationManager::FormatText(text, arguments));
    } catch (const std::exception& error) {
        Debug::LogError(std::string("MaintainanceMessageBoxUI OnShow 2 e: ") + error.what());
        // When a time cannot be read, the text appears with its placeholders unfilled rather than
        // not at all.
        maintainContentText->SetText(text);
    }
}

void MaintainanceMessageBoxUI::ShowMaintenance(const OrvSdk::CustomConfig& config) {
    HOTFIX(ShowMaintenance, config);
    try {
        ShowMaintenanceTimes(config);
        // The normal case, a maintenance that has begun. Before its start the configuration is
        // loaded again, as the one at hand may be out of date.
        if (ServiceTimeToUtc(config.Update.isMaintain.startAt) <= DateTime::UtcNow()) return;
        Debug::LogError("MaintainanceMessageBoxUI onShow not yet !!");
        OnRefreshClick();
    } catch (const std::exception& error) {
        Debug::LogError(std::string("MaintainanceMessageBoxUI OnShow 1 e: ") + error.what());
        maintainContentText->SetText(config.Messages.content.maintain);
    }
}

void MaintainanceMessageBoxUI::ShowMaintenanceTimes(const OrvSdk::CustomConfig& config) {
    HOTFIX(ShowMaintenanceTimes, config);
    // Both times are read before anything changes, so an unreadable one throws while text and
    // countdown are still untouched. The callers catch it.
    const DateTime end = ServiceTimeToUtc(config.Update.isMaintain.endAt);
    const std::string startText = TimeText(ServiceTimeToUtc(config.Update.isMaintain.startAt));
    const std::string endText = TimeText(end);
    const Core::Argument arguments[]{startText, endText, "", config.Update.maintainItemNum};
    maintainContentText->SetText(LocalizationManager::FormatText(config.Messages.content.maintain, arguments));
    // Must be set before ShowCountdown, which reads it without a test.
    _maintainEndTime = end;
    ShowCountdown();
    // An end that has passed leaves the countdown at zero but switches it off, or OnFrame would
    // soon ask for a refresh by itself.
    if (end <= DateTime::UtcNow()) _maintainEndTime.reset();
}

void MaintainanceMessageBoxUI::ShowCountdown() {
    HOTFIX(ShowCountdown);
    // Never below zero, and cut to whole seconds: 59.9 seconds are shown as 59.
    const double seconds = std::max((*_maintainEndTime - DateTime::UtcNow()).TotalSeconds(), 0.0);
    countDownText->SetStringKey("{MainUI_Maintain04}",
                                {ORVUtility::SecondsToRemainingTimeString(std::int64_t(seconds))});
}

void MaintainanceMessageBoxUI::OnFrame() {
    HOTFIX(OnFrame);
    if (!_maintainEndTime) return;
    _deltaTime += GetRuntime().Time().delta;
    if (_deltaTime <= 1) return;
    // The part beyond one second is dropped. The countdown still does not drift, since it is
    // worked out from the clock each time.
    _deltaTime = 0;
    ShowCountdown();
    if (*_maintainEndTime > DateTime::UtcNow()) return;
    // Cleared first, so the end of the countdown asks for one refresh only. A later end in the new
    // configuration starts it again.
    _maintainEndTime.reset();
    OnRefreshClick();
}

void MaintainanceMessageBoxUI::OnEscape() {
    HOTFIX(OnEscape);
    UIRootHandler::OnEscape();
    GetRuntime().Quit();
}

void MaintainanceMessageBoxUI::OnRefreshClick() {
    HOTFIX(OnRefreshClick);
    // After a refresh at second 100, a click at 103 is refused and one at 105 goes through. With
    // no time noted, the click always passes.
    if (_lastClickTime && GetRuntime().Time().realNow - *_lastClickTime < 5)
        Debug::LogWarning("don't click so fast !!");
    else
        DoRefresh();
}

void MaintainanceMessageBoxUI::DoRefresh() {
    HOTFIX(DoRefresh);
    if (_updateTask.IsRunning()) return;
    _lastClickTime = GetRuntime().Time().realNow;
    OrvSdkCross::Instance()->LoadConfig({.onLoaded = {this, &MaintainanceMessageBoxUI::RefreshByConfig},
                                         .onLoadFailed = {this, &MaintainanceMessageBoxUI::OnRefreshFailed}});
}

void MaintainanceMessageBoxUI::OnRefreshFailed() {
    HOTFIX(OnRefreshFailed);
    // Lets the player try again at once instead of waiting out the five seconds.
    _lastClickTime.reset();
}

void MaintainanceMessageBoxUI::RefreshByConfig(const OrvSdk::ORVAppConfig& config) {
    HOTFIX(RefreshByConfig, config);
    // Tested again because the configuration arrives later than the click, and an update may have
    // begun in between.
    if (_updateTask.IsRunning()) return;
    const OrvSdk::CustomConfig custom = config.CustomConfig();
    try {
        const OrvSdk::MaintainState& maintenance = custom.Update.isMaintain;
        // The end time is read only when the state is "1", so an unreadable one does no harm once
        // the maintenance is switched off.
        if (maintenance.state != "1" || ServiceTimeToUtc(maintenance.endAt) < DateTime::UtcNow())
            _updateTask = StartRoutine(UpdateBundle());
        else
            ShowMaintenanceTimes(custom);
    } catch (const std::exception& error) {
        Debug::LogError(std::string("MaintainanceMessageBoxUI OnRefreshClick e: ") + error.what());
        maintainContentText->SetText(custom.Messages.content.maintain);
    }
}

Engine::Routine MaintainanceMessageBoxUI::UpdateBundle() {
    HOTFIX_ROUTINE(UpdateBundle);
    // Covers the screen through both updates, which must be finished before the game begins anew
    // with the new content.
    auto mask = Utility::LoadingMaskManager::Instance()->Show("UpdateBundle");
    co_await Utility::Resource::PatchManager::Instance()->UpdateFirstBundle();
    co_await Utility::Resource::AssetBundleManager::Instance()->UpdateManifest();
    mask.Dismiss();
    DestroyUI();
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
}

const TableManager::MaintenanceSetting* MaintainanceMessageBoxUI::FindForum() {
    HOTFIX_STATIC(MaintainanceMessageBoxUI, FindForum);
    const TableManager::MaintenanceSetting* forAll = nullptr;
    for (const TableManager::MaintenanceSetting& forum : TableManager::MaintenanceSettings::GetAll()) {
        // An entry for the current language wins at once, wherever it stands. The one for all
        // languages is merely remembered and used when the search finds nothing better; without
        // either the result is null.
        if (forum.Language == LocalizationManager::CurrentLanguageId()) return &forum;
        if (forum.Language == ConstantDefine::AllLanguageId) forAll = &forum;
    }
    return forAll;
}

void MaintainanceMessageBoxUI::OnForumClick() {
    HOTFIX(OnForumClick);
    if (const auto* const forum = FindForum()) GetRuntime().Service<Engine::Device>().OpenPage(forum->URL);
}

void MaintainanceMessageBoxUI::OnLoginClick() {
    HOTFIX(OnLoginClick);
    // Called before DestroyUI, because the callback is a member of this window.
    _loginCallback();
    DestroyUI();
}
