/*
 * Keeps a web page in step with the window that frames it. OnCreated registers the window with
 * WebViewManager, OpenURL shows it and builds the page as a separate object, and OnHide destroys
 * that object, whichever way the window was closed.
 */
#include "app/web/WebViewUI.h"

#include "app/web/SafeAreaUtility.h"
#include "app/web/WebViewManager.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(WebViewUI);

WebViewUI::WebViewUI() {
    sortingLayer = UISortingLayer::CriticalMessage;
    dontDestroy = true;
}

void WebViewUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // The manager keeps the first window, so a second one removes itself.
    if (!WebViewManager::Instance()->SetWebViewUI(*this)) GetObject().Destroy();
}

void WebViewUI::OpenURL(const std::string& url) {
    HOTFIX(OpenURL, url);
    // While a page is open, a further address is dropped; OnHide must run first.
    if (_webViewObject) return;
    Utility::UI::UIManager::Instance()->Show(UIName::WebViewUI, nullptr, {}, false, true);
    Engine::SceneObject& page = Engine::SceneObject::Create("WebViewObject");
    page.SurviveSceneLoads();
    _webViewObject = page.Add<Engine::WebView>();
    _webViewObject->margins = PageMargins();
    _webViewObject->visible = true;
    _webViewObject->address = url;
}

Engine::WebView::Margins WebViewUI::PageMargins() const {
    HOTFIX(PageMargins);
    constexpr float usualDotsPerInch = 326, closeButton = 0.0625f;
    const Engine::Vector3 free = SafeAreaUtility::GetLocalScale(false);
    const Engine::Screen& screen = GetRuntime().Service<Engine::Device>().screen;
    const float density = screen.dotsPerInch / usualDotsPerInch;
    const float width = float(screen.width) * density, height = float(screen.height) * density;
    // The unfree width is split evenly between both sides. With free.x 0.875 and width 1600, side
    // is 0.0625, so left is 100 and right, with the button's strip, is 200.
    const float side = (1 - free.x) / 2;
    return {.left = int(side * width),
            .top = 0,
            .right = int((side + closeButton) * width),
            .bottom = int((1 - free.y) * height)};
}

void WebViewUI::CloseUI() {
    HOTFIX(CloseUI);
    Hide(true);
}

void WebViewUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    if (_webViewObject) _webViewObject->GetObject().Destroy();
    // Lets the next OpenURL build a new page.
    _webViewObject = nullptr;
}
