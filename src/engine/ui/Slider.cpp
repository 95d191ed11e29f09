/*
 * Turns a pointer's place on a line into a number within limits, and shows that number by moving
 * the anchors of a fill and a handle. Pointer events go through Follow to SetNormalizedValue and
 * on to SetValue, which limits, stores, shows and reports the value. Whatever may move the picture
 * without changing the number calls ShowValue itself.
 */
#include "engine/ui/Slider.h"

#include <cmath>

#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Engine {

ENGINE_COMPONENT(Slider);
ENGINE_OPERATION(Slider, SetValue);
ENGINE_OPERATION(Slider, SetMinValue);
ENGINE_OPERATION(Slider, SetMaxValue);

void Slider::SetValue(float value) {
    if (std::isnan(value)) return;
    // If the limits are crossed the minimum wins, where std::clamp would be undefined.
    value = std::max(std::min(value, MaxValue()), MinValue());
    if (_wholeNumbers) value = std::nearbyint(value);
    if (!_value.Change(value)) return;
    ShowValue();
    onValueChanged.Raise(value);
}

void Slider::SetMinValue(float value) {
    if (!_minValue.Change(value)) return;
    // SetValue returns early when the value is still within the limits, yet its place has moved: 5
    // stands at 0.5 of 0 to 10, but at 0 of 5 to 10.
    SetValue(_value);
    ShowValue();
}

void Slider::SetMaxValue(float value) {
    if (!_maxValue.Change(value)) return;
    SetValue(_value);
    ShowValue();
}

void Slider::SetWholeNumbers(bool whole) {
    if (_wholeNumbers.Change(whole)) SetValue(_value);
}

float Slider::NormalizedValue() const {
    const float range = MaxValue() - MinValue();
    return range == 0 ? 0 : std::clamp((Value() - MinValue()) / range, 0.0f, 1.0f);
}

void Slider::SetDirection(Direction direction) {
    if (_direction.Change(direction)) ShowValue();
}

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    SetValue(_value);
    ShowValue();
}

void Slider::OnFieldSet(std::string_view name) {
    Selectable::OnFieldSet(name);
    const float before = _value;
    SetValue(_value);
    ShowValue();
    // The field already holds the new number, so SetValue reports it only if it had to be limited.
    // With a maximum of 10, 15 is reported there as 10, and 5 is reported here.
    if (name == "value" && before == _value) onValueChanged.Raise(_value);
}

void Slider::OnPointerDown(PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    Selectable::OnPointerDown(event);
    _grip = 0;
    // Held by the handle, it does not jump.
    const auto onHandle = handleRect ? Canvas::ToLocal(*handleRect, event.position) : std::nullopt;
    // The distance from the handle's centre is kept for Follow to subtract.
    if (onHandle && handleRect->LocalRect().Contains(*onHandle))
        _grip = Along(*onHandle - handleRect->LocalRect().Center(), AxisOf(_direction));
    else
        Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
    if (event.button == PointerButton::Left && IsInteractable()) Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    const RectTransform* moving = handleRect ? handleRect : fillRect;
    const RectTransform* line = moving ? moving->ParentRect() : nullptr;
    if (!line) line = &GetRect();
    const Axis axis = AxisOf(_direction);
    const auto point = Canvas::ToLocal(*line, event.position);
    const float length = Along(line->Size(), axis);
    if (!point || length <= 0) return;
    // Held 3 past its centre, a handle whose pointer is at 53 on a line of 100 gives 0.5.
    const float way = std::clamp((Along(*point - line->LocalRect().min, axis) - _grip) / length, 0.0f, 1.0f);
    SetNormalizedValue(IsReversed(_direction) ? 1 - way : way);
}

void Slider::ShowValue() {
    const float value = NormalizedValue();
    const Axis axis = AxisOf(_direction);
    const float place = IsReversed(_direction) ? 1 - value : value;
    if (fillRect) {
        auto* const image = fillRect->Get<Image>();
        Vector2 min, max{1, 1};
        // A filled image keeps its full rectangle and shows the value by its fill amount.
        // Otherwise the anchors do it: reversed, 0.3 fills from 0.7 to 1.
        if (image && image->GetType() == Image::Type::Filled)
            image->SetFillAmount(value);
        else
            (IsReversed(_direction) ? Along(min, axis) : Along(max, axis)) = place;
        fillRect->SetAnchors(min, max);
    }
    if (handleRect) {
        Vector2 min, max{1, 1};
        Along(min, axis) = Along(max, axis) = place;
        handleRect->SetAnchors(min, max);
    }
}

}  // namespace Engine
