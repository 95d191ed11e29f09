#pragma once

#include <string>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

class WebViewUI;

/// Shows web pages: inside the game if the build does so, otherwise in the device's browser.
class WebViewManager : public Singleton<WebViewManager> {
public:
    /// Ends when there is a window for pages.
    Engine::Routine Initialize();
    /// The window is there. False when there is another one already.
    bool SetWebViewUI(WebViewUI& ui);

    void OpenURL(const std::string& url);
    void CloseURL();
    /// Whether a page is shown inside the game.
    bool IsOpening() const;

private:
    Engine::Ref<WebViewUI> _webViewUI;
    bool _isInitialized = false;
};
