#pragma once

#include <optional>

#include "engine/ui/Selectable.h"

namespace Engine {

/// Shows and chooses which part of something long is seen.
class Scrollbar : public Selectable, public DragPossibleHandler, public BeginDragHandler, public DragHandler {
public:
    /// Raised with the new value, by the player's drags and by code alike, only when it changed.
    Event<float> onValueChanged{this, "onValueChanged"};
    Event<float>& MainEvent() { return onValueChanged; }

    /// From 0 to 1; with steps, the nearest of these.
    float Value() const;
    void SetValue(float value);
    /// The part that is seen, from 0 to 1: the length of the handle.
    float Size() const { return _size; }
    void SetSize(float size);
    void SetNumberOfSteps(int steps);
    Direction GetDirection() const { return _direction; }
    void SetDirection(Direction direction);

    Field<RectTransform> handleRect{this, "handleRect"};
    /// Whether the canvas group beside it hides it while everything is seen.
    Field<bool> hidesWhenIdle{this, "hidesWhenIdle"};

    void OnEnabled() override;
    void OnFieldSet(std::string_view name) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDragPossible(PointerEvent& event) override { event.useDragThreshold = false; }
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    /// While the bar is held beside the handle, the handle comes nearer page by page.
    Routine Page(Vector2 screenPoint);
    /// The pointer's place along the bar from its start, 0 to 1, or nothing.
    std::optional<float> PlaceOf(Vector2 screenPoint) const;
    void ShowValue();

    Field<float> _value{this, "value"};
    Field<float> _size{this, "size", 0.2f};
    Field<int> _numberOfSteps{this, "numberOfSteps"};
    Field<Direction> _direction{this, "direction"};
    float _grip = 0;  ///< where the pointer holds the handle, from its start, as a part of the bar
    RoutineHandle _paging;
};

}  // namespace Engine
