#include "ui/lists/ListScrollRectAutoResize.h"

ENGINE_COMPONENT(ListScrollRectAutoResize);

void ListScrollRectAutoResize::Resize() {
    Engine::RectTransform& own = *GetTransform().AsRect();
    const Engine::RectTransform* const parent = own.ParentRect();
    own.SetSizeDelta({own.SizeDelta().x, (parent ? parent->Height() : 0) + own.OffsetMax().y - Offset});
    OnEnd.Raise();
}

void ListScrollRectAutoResize::Resize(float offset) {
    Offset = offset;
    Resize();
}
