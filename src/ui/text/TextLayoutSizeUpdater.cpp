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
    if (!rect || !std::exchange(_dirtyLayout, false)) return;
    Engine::Vector2 size = rect->SizeDelta();
    if (horizontalFit == FitMode::PreferredSize) size.x = wrapper->PreferredWidth() + expandedWidth;
    if (verticalFit == FitMode::PreferredSize) size.y = wrapper->PreferredHeight() + expandedHeight;
    rect->SetSizeDelta(size);
}
