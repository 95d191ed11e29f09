/*
 * Fits a panel to its text. RefreshView gives the content the full height of the text but the
 * panel a limited one, and it relies on the padding that OnCreated measures.
 */
#include "ui/hints/DynamicHintPopup.h"

#include <algorithm>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(DynamicHintPopup);

void DynamicHintPopup::OnCreated() {
    HOTFIX(OnCreated);
    content->SetPivot({0.5f, 1});
    viewport->SetAnchors({0.5f, 0}, {0.5f, 1});
    // Read after the anchors are set, because offsets count from them. Offsets of 10 below and -20
    // above make a padding of 30.
    _padding = viewport->OffsetMin().y - viewport->OffsetMax().y;
}

void DynamicHintPopup::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshView();
}

void DynamicHintPopup::SetString(const std::string& message) {
    HOTFIX(SetString, message);
    hintMessage = message;
    RefreshView();
}

void DynamicHintPopup::RefreshView() {
    HOTFIX(RefreshView);
    textHandler->SetStringKey(hintMessage.Get());
    const auto& text = textHandler->Handler();
    const float height = text ? text->PreferredHeight() : 0;
    content->SetSize(Engine::Axis::Vertical, height);
    content->SetAnchoredPosition({content->AnchoredPosition().x, 0});

    // With limits of 100 and 400 and a padding of 30, a text of 600 gives a panel of 430 and one
    // of 50 gives 130. Should the limits cross, minHeight wins.
    const float shown = std::max(minHeight.Get(), std::min(height, maxHeight.Get()));
    contentFiller->SetSize(Engine::Axis::Vertical, shown + _padding);
}
