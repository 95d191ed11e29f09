/*
 * Keeps a slider and a text field at the same number. Sliding rewrites the text and reports each
 * new whole number through onValueChanged; onSubmitValue follows when a drag has changed the value
 * or a typed number differs from the slider's. Typed numbers are clamped between 0 and the
 * maximum.
 */
#include "ui/input/SliderWithInput.h"

#include <algorithm>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SliderWithInput);

namespace {

std::string TextOf(float value) {
    const int whole = Truncate(value);
    return value == float(whole) ? std::to_string(whole) : Core::Format("{0}", value);
}

}  // namespace

void SliderWithInput::OnCreated() {
    HOTFIX(OnCreated);
    slider->onEndDrag = {this, [this](SliderEx& moved) { onSubmitValue(moved.Value()); }};
}

void SliderWithInput::SetValue(int value) {
    HOTFIX(SetValue, value);
    slider->SetValue(std::max(std::min(float(value), slider->MaxValue()), 0.0f));
    inputField->SetText(TextOf(slider->Value()));
}

void SliderWithInput::OnSlide(float value) {
    HOTFIX(OnSlide, value);
    inputField->SetText(TextOf(value));
    OnValueChanged();
}

void SliderWithInput::OnInput(std::string text) {
    HOTFIX(OnInput, text);
    const auto typed = Core::ParseInteger<std::int64_t>(text);
    // Text that does not parse leaves slider and field as they are, so the player can go on
    // typing.
    if (!typed) return;
    const int value = int(std::max<std::int64_t>(std::min<std::int64_t>(*typed, MaxValue()), 0));
    // Compared before the slider takes the value, since afterwards the two would normally be
    // equal.
    const bool isNew = float(value) != slider->Value();
    slider->SetValue(float(value));
    if (value != *typed) inputField->SetText(std::to_string(value));
    if (isNew) onSubmitValue(float(value));
}

void SliderWithInput::OnValueChanged() {
    HOTFIX(OnValueChanged);
    const float whole = float(Value());
    // Sliding from 3.2 to 3.7 stays at 3 and is not reported again.
    if (whole == _value) return;
    _value = whole;
    onValueChanged(whole);
}
