/*
 * Sets its rect's height from the parent's height. With a parent 1000 high, an upper offset of
 * -100 and an Offset of 50, it becomes 850.
 */
#include "ui/lists/ListScrollRectAutoResize.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ListScrollRectAutoResize);

void ListScrollRectAutoResize::Resize() {
    HOTFIX(Resize);
    Engine::RectTransform& own = *GetTransform().AsRect();
    const Engine::RectTransform* const parent = own.ParentRect();
    own.SetSizeDelta({own.SizeDelta().x, (parent ? parent->Height() : 0) + own.OffsetMax().y - Offset});
    OnEnd.Raise();
}

void ListScrollRectAutoResize::Resize(float offset) {
    HOTFIX(Resize, offset);
    Offset = offset;
    Resize();
}
