/*
 * Sets the text and its width when the window opens, then moves it left each frame until it has
 * left the area. _hasData is true from OnShow until the end, and End uses it to report that end
 * just once, whether the text ran through or the window was closed early.
 */
#include "ui/text/MarqueeUI.h"

#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"

ENGINE_COMPONENT(MarqueeUI);

void MarqueeUI::Initialize() {
    HOTFIX(Initialize);
    _langSwitcher = _viewGo->GetObject().GetOrAdd<LanguageSwitcher>();
    // At the position 0 the text's left edge lies on the area's right one.
    _viewGo->SetPivot({0, 1});
    // Both anchors sit on the area's top right corner, so the position counts from there and falls
    // below 0 as the text moves in.
    _viewGo->SetAnchors({1, 1}, {1, 1});
}

void MarqueeUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    Initialize();
    if (!InitData()) return;
    const auto& data = Engine::TakeData<MarqueeInitData>(InitData());
    _callback = data.callback;
    _hasData = true;
    _langSwitcher->SetStringKey(
        ORVUtility::ParseTimeTag(data.content, Localization::LocalizationManager::CurrentLanguageCode()),
        {data.parameters.begin(), data.parameters.end()});
    SetTextWidth(PreferredWidth());
    _viewGo->SetAnchoredPosition({});
}

void MarqueeUI::OnHide() {
    HOTFIX(OnHide);
    End();
}

void MarqueeUI::OnFrame() {
    HOTFIX(OnFrame);
    if (!_hasData) return;
    const float x = _viewGo->AnchoredPosition().x - GetRuntime().Time().delta * _speed;
    _viewGo->SetAnchoredPosition({x, 0});
    // The text is through when its right edge passes the area's left one: with an area of 800, a
    // text of 300 and a speed of 100, after 1100 units or 11 seconds.
    if (x <= -(_canvasGo->Width() + _viewGo->Width())) {
        End();
        DestroyUI();
    } else if (const float width = PreferredWidth(); width != _preferredWidth) {
        SetTextWidth(width);  // the font or the language has changed
    }
}

float MarqueeUI::PreferredWidth() const {
    HOTFIX(PreferredWidth);
    return _langSwitcher->Handler() ? _langSwitcher->Handler()->PreferredWidth() : 0;
}

void MarqueeUI::SetTextWidth(float width) {
    HOTFIX(SetTextWidth, width);
    _preferredWidth = width;
    _viewGo->SetSize(Engine::Axis::Horizontal, width);
}

void MarqueeUI::End() {
    HOTFIX(End);
    // Flag and callback are both reset before the call, so the OnHide that follows a finished text
    // reports nothing more.
    if (std::exchange(_hasData, false)) std::exchange(_callback, {})();
}
