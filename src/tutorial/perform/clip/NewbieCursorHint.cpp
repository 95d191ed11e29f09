/*
 * Shows a localised text by its key and fits the text's box and the bubble around it to the width
 * that the text asks for.
 */
#include "tutorial/perform/clip/NewbieCursorHint.h"

#include <cmath>

#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(NewbieCursorHint);

void NewbieCursorHint::OnCreated() {
    HOTFIX(OnCreated);
    _hint = _handler->GetObject().GetOrAdd<LanguageSwitcher>();
    GetObject().SetActive(false);
}

void NewbieCursorHint::Show(const std::string& key) {
    HOTFIX(Show, key);
    GetObject().SetActive(!key.empty());
    if (key.empty()) return GetTransform().SetPosition({0, 10000, 0});
    _hint->SetStringKey(key);
    const float width = _handler->PreferredWidth();
    // Rounds up to whole lines: with the default sizes, a width of 450 takes 3 lines, so the text
    // is 200 by 120 and the bubble 240 by 160.
    const float lines = width <= _maxWidth ? 1 : std::ceil(width / _maxWidth);
    const Engine::Vector2 text{std::min<float>(width, _maxWidth), lines * _lineHeight};
    _handler->GetTransform().AsRect()->SetSize(text);
    GetTransform().AsRect()->SetSize(text + Engine::Vector2{_horizontalOffset, _verticalOffset});
}
