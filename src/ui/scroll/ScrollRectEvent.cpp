/*
 * Turns pointer notices into three plain callbacks that carry no event data; a wheel notice runs
 * through the three drag handlers in order, so listeners need no case for it.
 */
#include "ui/scroll/ScrollRectEvent.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ScrollRectEvent);

void ScrollRectEvent::OnBeginDrag(Engine::PointerEvent& event) {
    HOTFIX(OnBeginDrag, event);
    OnBegin();
}

void ScrollRectEvent::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    OnDragging();
}

void ScrollRectEvent::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    OnEnd();
}

void ScrollRectEvent::OnWheel(Engine::PointerEvent& event) {
    HOTFIX(OnWheel, event);
    OnBeginDrag(event);
    OnDrag(event);
    OnEndDrag(event);
}
