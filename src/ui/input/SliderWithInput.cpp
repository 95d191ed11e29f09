#include "ui/input/SliderWithInput.h"

ENGINE_COMPONENT(SliderWithInput);

void SliderWithInput::SetValue(int value) {
    slider->SetValue(float(value));
}
