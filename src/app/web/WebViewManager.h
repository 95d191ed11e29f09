#pragma once

#include <string>

#include "core/singleton/Singleton.h"

/// Shows web pages inside the game.
class WebViewManager : public Singleton<WebViewManager> {
public:
    /// Without a web view the page is only logged.
    void OpenURL(const std::string& url);
};
