/*
 * Fits a rectangle to the preferred size of its text. While enabled it listens for changed
 * vertices, which merely set a flag; OnFrame then measures once, however many changes came in
 * before.
 */
#include "ui/text/TextLayoutSizeUpdater.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TextLayoutSizeUpdater);

void TextLayoutSizeUpdater::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!targetGraphic) return;
    if (wrapper)
        wrapper->UpdateHandle(targetGraphic);
    else
        wrapper = Utility::UI::TextElementWrapper::Allocate(targetGraphic);
    targetGraphic->onVerticesDirty.Add(this, &TextLayoutSizeUpdater::OnDirtyVertices);
    // Changes made while disabled were not heard, so the size is worked out anew.
    _dirtyLayout = true;
}

void TextLayoutSizeUpdater::OnDisabled() {
    HOTFIX(OnDisabled);
    if (targetGraphic) targetGraphic->onVerticesDirty.RemoveOwnedBy(this);
}

void TextLayoutSizeUpdater::OnDirtyVertices() {
    HOTFIX(OnDirtyVertices);
    _dirtyLayout = true;
}

void TextLayoutSizeUpdater::OnFrame() {
    HOTFIX(OnFrame);
    Engine::RectTransform* const rect = wrapper ? wrapper->RectTransform() : nullptr;
    // Without a rectangle the flag is left set for a later frame. It is cleared before resizing,
    // so a change that the resizing causes is not lost.
    if (!rect || !std::exchange(_dirtyLayout, false)) return;
    // The height depends on the width.
    if (horizontalFit == FitMode::PreferredSize)
        rect->SetSizeDelta({wrapper->PreferredWidth() + expandedWidth, rect->SizeDelta().y});
    // Measured after the new width is set: a preferred height of 40 with an expandedHeight of 10
    // gives 50.
    if (verticalFit == FitMode::PreferredSize)
        rect->SetSizeDelta({rect->SizeDelta().x, wrapper->PreferredHeight() + expandedHeight});
}
