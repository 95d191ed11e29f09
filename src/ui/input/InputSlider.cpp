#include "ui/input/InputSlider.h"

ENGINE_COMPONENT(InputSlider);

void InputSlider::minValue(int) {}
void InputSlider::maxValue(int) {}
void InputSlider::value(int) {}
void InputSlider::fMinValue(float) {}
void InputSlider::fMaxValue(float) {}
void InputSlider::fValue(float) {}
void InputSlider::SetMinValue(int) {}
void InputSlider::SetMaxValue(int) {}
void InputSlider::SetValue(int) {}
void InputSlider::SetInteractable(bool) {}
void InputSlider::OnKeyboardChanged(float) {}
