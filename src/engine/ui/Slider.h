#pragma once

#include "engine/ui/Selectable.h"

namespace Engine {

/// Chooses a number by a handle that is dragged along a line.
class Slider : public Selectable, public DragPossibleHandler, public DragHandler {
public:
    /// Raised with the new value, by the player's drags and by code alike, only when it changed.
    Event<float> onValueChanged{this, "onValueChanged"};
    Event<float>& MainEvent() { return onValueChanged; }

    float Value() const { return _value; }
    /// Brings the value into the range (and to a whole number, if it has to be one), then reports it.
    void SetValue(float value);
    float MinValue() const { return _minValue; }
    float MaxValue() const { return _maxValue; }
    void SetMinValue(float value);
    void SetMaxValue(float value);
    void SetWholeNumbers(bool whole);
    /// From 0 at the minimum to 1 at the maximum.
    float NormalizedValue() const;
    void SetNormalizedValue(float value) { SetValue(Mix(MinValue(), MaxValue(), value)); }
    Direction GetDirection() const { return _direction; }
    void SetDirection(Direction direction);

    /// Reaches from the start of its parent to the value.
    Field<RectTransform> fillRect{this, "fillRect"};
    /// Stands at the value, within its parent.
    Field<RectTransform> handleRect{this, "handleRect"};

    void OnEnabled() override;
    void OnFieldSet(std::string_view name) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDragPossible(PointerEvent& event) override { event.useDragThreshold = false; }
    void OnDrag(PointerEvent& event) override;

private:
    void Follow(const PointerEvent& event);
    void ShowValue();

    Field<float> _minValue{this, "minValue"};
    Field<float> _maxValue{this, "maxValue", 1};
    Field<bool> _wholeNumbers{this, "wholeNumbers"};
    Field<float> _value{this, "value"};
    Field<Direction> _direction{this, "direction"};
    float _grip = 0;  ///< where on the handle the pointer holds it
};

}  // namespace Engine
