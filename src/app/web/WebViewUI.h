#pragma once

#include <string>

#include "engine/device/WebView.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIRootHandler.h"

/// The frame around a web page that is shown inside the game, one at a time. WebViewManager opens it.
class WebViewUI : public Utility::UI::UIRootHandler {
public:
    WebViewUI();

    void OpenURL(const std::string& url);
    void CloseUI();

    void OnCreated() override;
    void OnHide() override;

private:
    /// So that the page leaves room for the close button, whatever the screen's shape.
    Engine::WebView::Margins PageMargins() const;

    Engine::Field<UITextHandler> Title{this, "Title"};
    Engine::Ref<Engine::WebView> _webViewObject;
};
