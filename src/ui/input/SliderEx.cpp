#include "ui/input/SliderEx.h"

ENGINE_COMPONENT(SliderEx);

void SliderEx::OnBeginDrag(Engine::PointerEvent&) {
    _value = Value();
}

void SliderEx::OnEndDrag(Engine::PointerEvent&) {
    if (Value() == _value) return;
    _value = Value();
    onEndDrag(*this);
}
