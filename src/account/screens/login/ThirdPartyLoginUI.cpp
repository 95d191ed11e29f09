/*
 * Offers the ways to sign in that suit the device and reports the chosen one to whoever opened the
 * window. OnShow takes the callback from the opening data and decides which buttons are visible.
 * The click handlers for accounts differ only in the type they pass to Choose, which calls back
 * and closes the window. Help stays apart from this and leaves the window open.
 */
#include "account/screens/login/ThirdPartyLoginUI.h"

#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"

using OrvSdk::ORVLoginType;

ENGINE_COMPONENT(ThirdPartyLoginUI);

void ThirdPartyLoginUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<Utility::UI::ThirdPartyLoginUIInitData>(InitData());
    if (!data) return;
    _onLoginTypeClick = data->onLoginTypeClick;

    const Engine::Platform platform = Engine::Service<Engine::Device>().facts.platform;
    const bool isAndroid = platform == Engine::Platform::Android, isIos = platform == Engine::Platform::IOS;
    const bool isSupported = isAndroid || isIos;
    if (!isSupported) CommonUtility::Debug::LogError("not support");
    // Where no sign-in is supported the other four buttons are hidden, so cancelling must be
    // possible even if canCancel is false; the player would otherwise have no button to leave by.
    cancelBtn->SetActive(data->canCancel || !isSupported);
    googleBtn->SetActive(isAndroid);
    appleGameCenterBtn->SetActive(isIos);
    facebookBtn->SetActive(isSupported);
    deviceBtn->SetActive(isSupported);
}

void ThirdPartyLoginUI::Choose(ORVLoginType type) {
    HOTFIX(Choose, type);
    // The callback runs first, while this window is still open.
    _onLoginTypeClick(type);
    Hide();
}

void ThirdPartyLoginUI::OnGoogleClick() {
    HOTFIX(OnGoogleClick);
    Choose(ORVLoginType::GOOGLE_PLAY);
}

void ThirdPartyLoginUI::OnAppleGameCenterClick() {
    HOTFIX(OnAppleGameCenterClick);
    Choose(ORVLoginType::APPLEGAMECENTER);
}

void ThirdPartyLoginUI::OnFacebookClick() {
    HOTFIX(OnFacebookClick);
    Choose(ORVLoginType::FACEBOOK);
}

void ThirdPartyLoginUI::OnDeviceClick() {
    HOTFIX(OnDeviceClick);
    Choose(ORVLoginType::GUEST);
}

void ThirdPartyLoginUI::OnHelpClick() {
    HOTFIX(OnHelpClick);
    // Without a help address the click does nothing.
    if (const std::string url = ORVUtility::GetHelpURL(); !url.empty()) WebViewManager::Instance()->OpenURL(url);
}
