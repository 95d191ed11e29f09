/*
 * Opens a page in the game's own window or in the device's browser. Initialize shows the window
 * once, and the window then reports itself through SetWebViewUI. Until that has happened, or
 * without the setting for it, OpenURL goes to the device.
 */
#include "app/web/WebViewManager.h"

#include "app/settings/StaticGameSetting.h"
#include "app/web/WebViewUI.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(WebViewManager);

Engine::Routine WebViewManager::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // The flag is set before the window is shown, so later callers only wait.
    if (!std::exchange(_isInitialized, true)) Utility::UI::UIManager::Instance()->Show(UIName::WebViewUI, false);
    co_await Engine::Until([this] { return bool(_webViewUI); });
}

bool WebViewManager::SetWebViewUI(WebViewUI& ui) {
    HOTFIX(SetWebViewUI, ui);
    if (_webViewUI) return false;
    _webViewUI = ui;
    // Hides the window that was shown just to be created; _webViewUI must be set by now.
    CloseURL();
    return true;
}

void WebViewManager::OpenURL(const std::string& url) {
    HOTFIX(OpenURL, url);
    const auto* const setting = Utility::StaticGameSetting::Instance();
    if (_webViewUI && setting && setting->DebugSetting().UseWebView())
        _webViewUI->OpenURL(url);
    else
        GetRuntime().Service<Engine::Device>().OpenPage(url);
}

void WebViewManager::CloseURL() {
    HOTFIX(CloseURL);
    if (_webViewUI) _webViewUI->Hide(true);
}

bool WebViewManager::IsOpening() const {
    HOTFIX(IsOpening);
    return _webViewUI && _webViewUI->IsVisible();
}
