#pragma once

#include "engine/object/SceneObject.h"
#include "engine/ui/PointerSource.h"

namespace Engine {

/// What a pointer met: a graphic of the interface or a collider of the scene.
struct PointerHit {
    Ref<SceneObject> object;
    bool isInterface = false;
    float distance = 0;  ///< from the camera, for colliders
    Vector3 point;       ///< in the world
};

/// A finger or a button of the mouse, from when it goes down until it is lifted. May be copied and kept.
struct PointerEvent {
    int id = 0;
    PointerButton button = PointerButton::Left;
    Vector2 position;  ///< in pixels from the lower left corner
    Vector2 delta;     ///< since the last frame
    Vector2 pressPosition;
    PointerHit hit;            ///< what lies under it now
    PointerHit pressHit;       ///< what lay under it when it went down
    Ref<SceneObject> pressed;  ///< the object that took the press
    Ref<SceneObject> dragged;  ///< the object that takes the drag, once there is one
    Ref<SceneObject> entered;  ///< the innermost object that was told of the entering
    bool isDragging = false;
    bool mayClick = false;         ///< cleared when a drag takes the pointer from the pressed object
    bool useDragThreshold = true;  ///< a handler of OnDragPossible may clear it
    int clickCount = 0;
    Vector2 notches;  ///< of the wheel: to the right, and away from the player
};

enum class PointerNotice {
    Down,
    Up,
    Click,
    DragPossible,
    BeginDrag,
    Drag,
    EndDrag,
    Enter,
    Exit,
    Wheel,
    Select,
    Deselect
};

/// Base of the interfaces below. A component implements those whose notices it wants. A notice goes to the object under
/// the pointer or to the nearest one above it that has an acting component for it; all of its components hear it.
class PointerHandler {
public:
    /// For components that decide at run time: a notice that is not heard here goes on upwards.
    virtual bool Hears(PointerNotice) const { return true; }

protected:
    ~PointerHandler() = default;
};

class PointerDownHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Down;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

/// To the object that took the press, wherever the pointer is lifted.
class PointerUpHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Up;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

/// Lifted over the object that took the press, without a drag by another one in between.
class PointerClickHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Click;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};

/// The pointer went down on something that can be dragged.
class DragPossibleHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::DragPossible;
    virtual void OnDragPossible(PointerEvent& event) = 0;
};

/// It moved farther than UiEvents::dragThreshold. Only objects that hear of drags (DragHandler) are dragged.
class BeginDragHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::BeginDrag;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};

/// In every frame in which it moves.
class DragHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Drag;
    virtual void OnDrag(PointerEvent& event) = 0;
};

class EndDragHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::EndDrag;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};

/// Goes to the object under the pointer and to all above it.
class PointerEnterHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Enter;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};

class PointerExitHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Exit;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

/// The mouse wheel was turned over it.
class WheelHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Wheel;
    /// How far lists move for a notch, in units of their canvas.
    static constexpr float NotchWay = 96;

    virtual void OnWheel(PointerEvent& event) = 0;
    /// Towards the end of a list, which lies at its right or its bottom. A list that lies across takes both wheels.
    static float NotchesOn(const PointerEvent& event, bool isHorizontal) {
        return (isHorizontal ? event.notches.x : 0) - event.notches.y;
    }
};

/// The object became the selected one; see UiEvents::Select.
class SelectHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Select;
    virtual void OnSelect() = 0;
};

class DeselectHandler : public PointerHandler {
public:
    static constexpr PointerNotice Notice = PointerNotice::Deselect;
    virtual void OnDeselect() = 0;
};

}  // namespace Engine
