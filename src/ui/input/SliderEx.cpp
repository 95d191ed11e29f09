/*
 * Remembers the value when a drag begins and calls onEndDrag at its end only if the value differs.
 */
#include "ui/input/SliderEx.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SliderEx);

void SliderEx::OnBeginDrag(Engine::PointerEvent& event) {
    HOTFIX(OnBeginDrag, event);
    _value = Value();
}

void SliderEx::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    if (Value() == _value) return;
    _value = Value();
    onEndDrag(*this);
}
