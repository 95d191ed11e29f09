#pragma once

#include "engine/ui/Scrollbar.h"

namespace Engine {

/// Moves a larger content behind a viewport: by drags, with inertia and elastic edges, by the wheel, by scroll bars or
/// by code.
class ScrollRect : public Component,
                   public DragPossibleHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public WheelHandler {
public:
    using Requires = Companions<RectTransform>;
    enum class Movement {
        Unrestricted,
        Elastic,  ///< goes a little beyond the edges and comes back
        Clamped,
    };

    Field<RectTransform> content{this, "content"};
    /// What the content is seen through; the own rectangle when it is not set.
    Field<RectTransform> viewport{this, "viewport", Unset::StaysEmpty};
    Field<bool> horizontal{this, "horizontal", true};
    Field<bool> vertical{this, "vertical", true};
    Field<Movement> movementType{this, "movementType", Movement::Elastic};
    Field<float> elasticity{this, "elasticity", 0.1f};  ///< seconds that the way back from beyond an edge takes
    Field<bool> inertia{this, "inertia", true};
    Field<float> decelerationRate{this, "decelerationRate", 0.135f};  ///< what is left of the speed after a second

    /// Raised with the normalised position whenever the content moved, also by code; once a frame at most.
    Event<Vector2> onValueChanged{this, "onValueChanged"};
    Event<Vector2>& MainEvent() { return onValueChanged; }

    void SetHorizontalScrollbar(Scrollbar* bar);
    void SetVerticalScrollbar(Scrollbar* bar);

    /// From (0, 0), left and bottom, to (1, 1). Beyond that while the content is beyond an edge.
    Vector2 NormalizedPosition() const {
        return {NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
    }
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(Vector2 position);
    /// Lays out what is marked first, so that the content has its size.
    void SetNormalizedPosition(Axis axis, float position);

    /// Of the content, in units a second.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }
    void StopMovement() { _velocity = _wheelWay = {}; }
    bool IsDragging() const { return _isDragging; }

    /// The viewport, or the own rectangle.
    RectTransform& View() const { return viewport ? *viewport : GetRect(); }
    RectTransform& GetRect() const { return *GetTransform().AsRect(); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void OnFieldSet(std::string_view name) override;
    void OnDragPossible(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;

private:
    /// The content's rectangle in the space of the view; a content smaller than the view counts as large as that.
    Rect ContentBounds() const;
    /// How far the content, moved by `delta`, would have to move to leave no gap at an edge.
    Vector2 WayBack(Vector2 delta) const;
    void MoveContent(Vector2 position);
    void Glide(float delta);
    void FollowWheel(float delta);
    void ShowOnBars();
    void Bind(Field<Scrollbar>& field, Scrollbar* bar, std::uint64_t& listener, Axis axis);

    Field<Scrollbar> _horizontalScrollbar{this, "horizontalScrollbar", Unset::StaysEmpty};
    Field<Scrollbar> _verticalScrollbar{this, "verticalScrollbar", Unset::StaysEmpty};
    std::uint64_t _horizontalListener = 0, _verticalListener = 0;
    Ref<Scrollbar> _boundHorizontal, _boundVertical;

    Vector2 _velocity;
    Vector2 _wheelWay;  ///< what the content has still to go
    bool _isDragging = false, _isShowingOnBars = false;
    Vector2 _pointerStart, _contentStart;

    // As they were at the end of the last frame.
    Vector2 _lastPosition;
    Rect _lastContent, _lastView;
};

}  // namespace Engine
