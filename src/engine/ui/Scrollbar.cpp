/*
 * Keeps a value and a size, both as parts of one, and shows them by the anchors of a handle. The
 * handle starts at Value() * (1 - _size), a formula that paging, gripping and showing share and
 * that dragging inverts, so they have to change together. A press starts a routine that pages
 * towards the pointer, and a drag stops it.
 */
#include "engine/ui/Scrollbar.h"

#include <cmath>

#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace Engine {

ENGINE_COMPONENT(Scrollbar);
ENGINE_OPERATION(Scrollbar, SetValue);

namespace {

/// From this size on nothing is left to scroll but errors of rounding.
constexpr float Whole = 0.999f;

}  // namespace

float Scrollbar::Value() const {
    const float last = float(_numberOfSteps - 1);
    // With 5 steps there are 4 gaps: 0.3 becomes nearbyint(1.2) / 4, which is 0.25.
    return _numberOfSteps > 1 ? std::nearbyint(_value * last) / last : _value;
}

void Scrollbar::SetValue(float value) {
    if (std::isnan(value)) return;
    const float before = Value();
    _value = std::clamp(value, 0.0f, 1.0f);
    // Compares the values after rounding to steps, so a small move within one step stays silent
    // though `_value` keeps it.
    if (Value() == before) return;
    ShowValue();
    onValueChanged.Raise(Value());
}

void Scrollbar::SetSize(float size) {
    if (_size.Change(std::clamp(size, 0.0f, 1.0f))) ShowValue();
}

void Scrollbar::SetNumberOfSteps(int steps) {
    const float before = Value();
    if (!_numberOfSteps.Change(std::max(steps, 0))) return;
    ShowValue();
    if (Value() != before) onValueChanged.Raise(Value());
}

void Scrollbar::SetDirection(Direction direction) {
    if (_direction.Change(direction)) ShowValue();
}

void Scrollbar::OnEnabled() {
    Selectable::OnEnabled();
    ShowValue();
}

void Scrollbar::OnFieldSet(std::string_view name) {
    Selectable::OnFieldSet(name);
    ShowValue();
    if (name == "value") onValueChanged.Raise(Value());
}

std::optional<float> Scrollbar::PlaceOf(Vector2 screenPoint) const {
    const RectTransform* line = handleRect ? handleRect->ParentRect() : nullptr;
    if (!line) line = &GetRect();
    const Axis axis = AxisOf(_direction);
    const auto point = Canvas::ToLocal(*line, screenPoint);
    const float length = Along(line->Size(), axis);
    if (!point || length <= 0) return {};
    const float way = Along(*point - line->LocalRect().min, axis) / length;
    return IsReversed(_direction) ? 1 - way : way;
}

void Scrollbar::OnPointerDown(PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    // This has to come first: it sets the flag that IsPressed() reads, and Page ends at once
    // without it.
    Selectable::OnPointerDown(event);
    _paging.Stop();
    _paging = StartRoutine(Page(event.position));
}

Routine Scrollbar::Page(Vector2 screenPoint) {
    while (IsPressed()) {
        const auto place = PlaceOf(screenPoint);
        const float start = Value() * (1 - _size);
        // With size 0.2 and value 0.5 the handle covers 0.4 to 0.6. A press at 0.9 takes the value
        // to 0.7 and then 0.9, where the handle covers 0.72 to 0.92 and paging ends.
        if (!place || (*place >= start && *place <= start + _size)) co_return;
        SetValue(Value() + (*place < start ? -_size : _size));
        co_await NextFrame();
    }
}

void Scrollbar::OnBeginDrag(PointerEvent& event) {
    _paging.Stop();
    const float place = PlaceOf(event.pressPosition).value_or(0) - Value() * (1 - _size);
    // A press beside the handle grips it in the middle.
    _grip = place >= 0 && place <= _size ? place : _size / 2;
}

void Scrollbar::OnDrag(PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    const auto place = PlaceOf(event.position);
    // A full handle has no room to move, and the division would be by zero.
    if (place && _size < 1) SetValue((*place - _grip) / (1 - _size));
}

void Scrollbar::ShowValue() {
    if (auto* const group = hidesWhenIdle ? Get<CanvasGroup>() : nullptr) group->SetAlpha(_size < Whole ? 1 : 0);
    if (!handleRect) return;
    const Axis axis = AxisOf(_direction);
    const float start = Value() * (1 - _size);
    Vector2 min, max{1, 1};
    Along(min, axis) = IsReversed(_direction) ? 1 - start - _size : start;
    Along(max, axis) = Along(min, axis) + _size;
    handleRect->SetAnchors(min, max);
}

}  // namespace Engine
