/*
 * Moves a content rectangle behind a view and reports where it stands. A drag places the content
 * straight from the pointer, while the wheel only adds to `_wheelWay`, which the late frame spends
 * bit by bit before it lets `_velocity` glide. Drag, wheel and glide share WayBack as the measure
 * of a gap at an edge. The late frame ends by comparing content and view with the last frame and
 * passing a change on to the bars and the event.
 */
#include "engine/ui/ScrollRect.h"

#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/maths/SmoothDamp.h"
#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"

namespace Engine {

ENGINE_COMPONENT(ScrollRect);
ENGINE_OPERATION(ScrollRect, StopMovement);

namespace {

/// Gaps smaller than this are rounding.
constexpr float Nothing = 0.001f;
/// The same for a content at rest, since rounding is coarse on a canvas far from the world's middle.
constexpr float NothingAtRest = 0.1f;
/// A slower content stands still, in units a second.
constexpr float LeastSpeed = 1;
/// In this time the content goes two thirds of the way that the wheel asks for.
constexpr float WheelSeconds = 0.05f;

/// How far beyond an edge the content follows a pointer that is so far beyond.
float Stretch(float beyond, float viewSize) {
    if (viewSize <= 0) return 0;
    // The result grows ever more slowly towards `viewSize`: 100 beyond in a view of 100 gives (1 -
    // 1 / 1.55) * 100, about 35.
    return std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / viewSize + 1)) * viewSize, beyond);
}

}  // namespace

Rect ScrollRect::ContentBounds() const {
    if (!content) return {};
    const RectTransform& view = View();
    Vector2 min, max;
    bool first = true;
    for (const Vector3& corner : content->WorldCorners()) {
        const Vector2 point(view.ToLocal(corner));
        min = first ? point : Vector2{std::min(min.x, point.x), std::min(min.y, point.y)};
        max = first ? point : Vector2{std::max(max.x, point.x), std::max(max.y, point.y)};
        first = false;
    }
    Rect bounds{min, max - min};
    for (const Axis axis : BothAxes) {
        const float missing = Along(view.Size(), axis) - Along(bounds.size, axis);
        if (missing <= 0) continue;
        // The pivot shares out the missing length: a content of 60 in a view of 100 gains 20 on
        // both sides with pivot 0.5, but all 40 before its minimum with pivot 1.
        Along(bounds.min, axis) -= missing * Along(content->Pivot(), axis);
        Along(bounds.size, axis) += missing;
    }
    return bounds;
}

Vector2 ScrollRect::WayBack(Vector2 delta) const {
    Vector2 way;
    if (!content || movementType == Movement::Unrestricted) return way;
    const Rect bounds = ContentBounds(), view = View().LocalRect();
    for (const Axis axis : BothAxes) {
        if (!(axis == Axis::Horizontal ? horizontal : vertical)) continue;
        // With a view from 0 to 100, a content from 30 to 230 gives `atMin` -30, the way back. One
        // from -20 to 180 gives 20 and -80, which are no gaps.
        const float atMin = Along(view.min, axis) - Along(bounds.min + delta, axis);
        const float atMax = Along(view.Max(), axis) - Along(bounds.Max() + delta, axis);
        // A content that fits has no gap on either side; else at most one of the two is one.
        if (atMin < -Nothing)
            Along(way, axis) = atMin;
        else if (atMax > Nothing)
            Along(way, axis) = atMax;
    }
    return way;
}

void ScrollRect::MoveContent(Vector2 position) {
    const Vector2 now = content->AnchoredPosition();
    content->SetAnchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

float ScrollRect::NormalizedPosition(Axis axis) const {
    const Rect bounds = ContentBounds(), view = View().LocalRect();
    const float hidden = Along(bounds.size, axis) - Along(view.size, axis);
    const float before = Along(view.min, axis) - Along(bounds.min, axis);
    // A content of 300 in a view of 100 hides 200; with 50 of them before the view's minimum this
    // is 0.25. With nothing hidden there is no range to divide by.
    return hidden > Nothing ? before / hidden : before > Nothing ? 1 : 0;
}

void ScrollRect::SetNormalizedPosition(Vector2 position) {
    SetNormalizedPosition(Axis::Horizontal, position.x);
    SetNormalizedPosition(Axis::Vertical, position.y);
}

void ScrollRect::SetNormalizedPosition(Axis axis, float position) {
    if (!content || std::isnan(position)) return;
    GetRuntime().Service<Layout>().Update();
    const Rect bounds = ContentBounds(), view = View().LocalRect();
    const float hidden = Along(bounds.size, axis) - Along(view.size, axis);
    const float way = Along(view.min, axis) - position * hidden - Along(bounds.min, axis);
    if (std::abs(way) < 0.01f) return;
    Vector2 place = content->AnchoredPosition();
    Along(place, axis) += way;
    content->SetAnchoredPosition(place);
    // Speed or wheel way left over would carry the content off its new place in the next late
    // frame.
    Along(_velocity, axis) = Along(_wheelWay, axis) = 0;
}

void ScrollRect::Bind(Field<Scrollbar>& field, Scrollbar* bar, std::uint64_t& listener, Axis axis) {
    Ref<Scrollbar>& bound = axis == Axis::Horizontal ? _boundHorizontal : _boundVertical;
    // The listener sits on the bar last bound, which `field` may no longer name: when OnFieldSet
    // runs, the field already holds the new bar.
    if (bound) bound->onValueChanged.Remove(listener);
    field = bar;
    bound = IsActiveAndEnabled() ? bar : nullptr;
    if (bound)
        listener = bound->onValueChanged.Add(this, [this, axis](float value) {
            if (!_isShowingOnBars) SetNormalizedPosition(axis, value);
        });
}

void ScrollRect::SetHorizontalScrollbar(Scrollbar* bar) {
    Bind(_horizontalScrollbar, bar, _horizontalListener, Axis::Horizontal);
}

void ScrollRect::SetVerticalScrollbar(Scrollbar* bar) {
    Bind(_verticalScrollbar, bar, _verticalListener, Axis::Vertical);
}

void ScrollRect::OnEnabled() {
    SetHorizontalScrollbar(_horizontalScrollbar);
    SetVerticalScrollbar(_verticalScrollbar);
}

void ScrollRect::OnDisabled() {
    SetHorizontalScrollbar(_horizontalScrollbar);
    SetVerticalScrollbar(_verticalScrollbar);
    _isDragging = false;
    StopMovement();
}

void ScrollRect::OnFieldSet(std::string_view name) {
    if (name == "horizontalScrollbar") SetHorizontalScrollbar(_horizontalScrollbar);
    if (name == "verticalScrollbar") SetVerticalScrollbar(_verticalScrollbar);
}

void ScrollRect::OnDragPossible(PointerEvent& event) {
    if (event.button == PointerButton::Left) StopMovement();
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
    if (event.button != PointerButton::Left || !content || !IsActiveAndEnabled()) return;
    _pointerStart = Canvas::ToLocal(View(), event.position).value_or(Vector2{});
    _contentStart = content->AnchoredPosition();
    _isDragging = true;
}

void ScrollRect::OnDrag(PointerEvent& event) {
    if (!_isDragging || event.button != PointerButton::Left || !content) return;
    const auto pointer = Canvas::ToLocal(View(), event.position);
    if (!pointer) return;
    // Counted from the start of the drag, not from the last event, so that the stretch at an edge
    // does not add up.
    Vector2 position = _contentStart + *pointer - _pointerStart;
    const Vector2 back = WayBack(position - content->AnchoredPosition());
    position += back;
    // `position` is at the edge now and `back` points inwards, so subtracting lets the content out
    // again, by less than the pointer went.
    if (movementType == Movement::Elastic)
        position -= Vector2{Stretch(back.x, View().Width()), Stretch(back.y, View().Height())};
    MoveContent(position);
}

void ScrollRect::OnEndDrag(PointerEvent& event) {
    if (event.button == PointerButton::Left) _isDragging = false;
}

void ScrollRect::OnWheel(PointerEvent& event) {
    if (_isDragging) return;
    _velocity = {};
    _wheelWay += (vertical ? -event.notches : Vector2{-NotchesOn(event, true), 0}) * NotchWay;
}

void ScrollRect::FollowWheel(float delta) {
    if (_wheelWay == Vector2{}) return;
    // The share depends on time alone, 63 of 100 units in 0.05 seconds, whatever the frame rate.
    // The last unit goes in one step, as shares alone would leave an ever smaller rest.
    const Vector2 step = Length(_wheelWay) < 1 ? _wheelWay : _wheelWay * (1 - std::exp(-delta / WheelSeconds));
    const Vector2 back = WayBack(step);
    // Unlike a finger, the wheel stops at the edges.
    _wheelWay = {back.x == 0 ? _wheelWay.x - step.x : 0, back.y == 0 ? _wheelWay.y - step.y : 0};
    MoveContent(content->AnchoredPosition() + step + back);
}

void ScrollRect::Glide(float delta) {
    const Vector2 back = WayBack({});
    if (delta <= 0 || (Length(back) < NothingAtRest && _velocity == Vector2{})) return;
    Vector2 position = content->AnchoredPosition();
    for (const Axis axis : BothAxes) {
        float& speed = Along(_velocity, axis);
        float& place = Along(position, axis);
        if (movementType == Movement::Elastic && Along(back, axis) != 0) {
            place = SmoothDamp(place, place + Along(back, axis), speed, elasticity, delta);
        } else if (inertia) {
            // The power makes the loss independent of the frame rate: at 0.135, a speed of 1000 is
            // 135 after one second, however many frames that took.
            speed *= std::pow(decelerationRate.Get(), delta);
            place += speed * delta;
        } else {
            speed = 0;
        }
        if (std::abs(speed) < LeastSpeed) speed = 0;
    }
    // A clamped content returns to the edge within the frame. An elastic one is set exactly on it
    // once its speed has been cut to zero.
    if (movementType == Movement::Clamped || _velocity == Vector2{})
        position += WayBack(position - content->AnchoredPosition());
    MoveContent(position);
}

void ScrollRect::OnLateFrame() {
    if (!content) return;
    const float delta = GetRuntime().Time().realDelta;
    if (!_isDragging) {
        FollowWheel(delta);
        Glide(delta);
    } else if (inertia && delta > 0) {
        // The speed of the last moments counts, not that of the last frame alone.
        const Vector2 speed = (content->AnchoredPosition() - _lastPosition) / delta;
        // A frame of 0.02 seconds counts for a fifth, one of 0.1 or more for the whole. Holding
        // the pointer still therefore wears the velocity down before the release.
        _velocity = Mix(_velocity, speed, std::min(delta * 10, 1.0f));
    }
    const Vector2 position = content->AnchoredPosition();
    const Rect bounds = ContentBounds(), view = View().LocalRect();
    if (position == _lastPosition && bounds == _lastContent && view == _lastView) return;
    _lastPosition = position;
    _lastContent = bounds;
    _lastView = view;
    ShowOnBars();
    onValueChanged.Raise(NormalizedPosition());
}

void ScrollRect::ShowOnBars() {
    // SetValue reaches the listener from Bind. Without the flag that would end the glide and, on a
    // bar with steps, pull the content to the nearest step.
    _isShowingOnBars = true;
    for (const Axis axis : BothAxes) {
        Scrollbar* const bar = axis == Axis::Horizontal ? _horizontalScrollbar : _verticalScrollbar;
        if (!bar) continue;
        const float whole = Along(_lastContent.size, axis);
        // What is beyond an edge counts as unseen, so the handle shrinks: a view of 100 on a
        // content of 300, 20 beyond, gives 80 / 300.
        const float seen = Along(_lastView.size, axis) - std::abs(Along(WayBack({}), axis));
        bar->SetSize(whole > 0 ? seen / whole : 1);
        bar->SetValue(NormalizedPosition(axis));
    }
    _isShowingOnBars = false;
}

}  // namespace Engine
