/*
 * Finds what lies under each pointer and turns the pointers' movements and phases into calls to
 * handlers. Each pointer id has one lasting PointerEvent that carries what is entered, pressed and
 * dragged from frame to frame. Deliver brings it up to date and then runs Enter, Press, Move and
 * Lift in this order, as far as the phase and the movement ask for them. Graphics are kept in an
 * unordered list and sorted from front to back for each query. Handlers may change nearly
 * everything while they run, so objects are held in Refs and looked at again after calls.
 */
#include "engine/ui/UiEvents.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

/// Whether pointers get through to the graphic: ray caster, masks and groups on the way up allow it.
bool IsReachable(const Graphic& graphic, Vector2 screenPoint) {
    const GraphicRaycaster* raycaster = nullptr;
    // Masks count up to and including the first canvas with its own sorting; those further out do
    // not clip it.
    bool isMasked = true;
    for (const RectTransform* outer = &graphic.GetRect(); outer; outer = outer->ParentRect()) {
        // Each one found replaces the one before, so the outermost decides whether there is a ray
        // caster at all.
        if (outer->parts.raycaster) raycaster = outer->parts.raycaster;
        if (isMasked && outer->parts.mask && !Canvas::Contains(*outer, screenPoint)) return false;
        if (outer->parts.canvas && outer->parts.canvas->overrideSorting) isMasked = false;
    }
    return raycaster && CanvasGroup::On(graphic.GetRect()).blocksRaycasts;
}

/// Whether a is drawn before b, both in one tree: parents before children, siblings in their order.
bool IsDrawnBefore(const Transform& a, const Transform& b) {
    // An object inside the other is drawn after it, so these two cases need no comparison of
    // siblings.
    if (a.IsBelow(b)) return false;
    if (b.IsBelow(a)) return true;
    // Climbs from both sides to the children of the nearest common parent. For A1 in A and B1 in
    // B, with A and B the first and second child of one panel, it ends at A and B, and their
    // places 0 and 1 decide.
    const Transform *outerA = &a, *outerB = &b;
    while (outerA->Parent() && !b.IsBelow(*outerA->Parent())) outerA = outerA->Parent();
    while (outerB->Parent() != outerA->Parent()) outerB = outerB->Parent();
    return outerA->SiblingIndex() < outerB->SiblingIndex();
}

}  // namespace

void UiEvents::Add(Graphic& graphic) {
    // The graphic knows its own place in the list, so that Remove needs no search.
    graphic._place = _graphics.size();
    _graphics.push_back(&graphic);
}

void UiEvents::Remove(Graphic& graphic) {
    // The last graphic fills the gap. This changes the order of the list, which is harmless
    // because hits are sorted. When the graphic is itself the last one, the two assignments change
    // nothing.
    _graphics.back()->_place = graphic._place;
    _graphics[graphic._place] = _graphics.back();
    _graphics.pop_back();
}

void UiEvents::CollectGraphics(Vector2 screenPoint) {
    _graphicHits.clear();
    // Most neighbours in the list share a canvas.
    Canvas* canvas = nullptr;
    std::optional<Ray> ray;
    for (Graphic* graphic : _graphics) {
        if (!graphic->raycastTarget) continue;
        const RectTransform& rect = graphic->GetRect();
        // The ray is worked out anew only when the canvas changes. Without a canvas there is no
        // ray, so the graphic is skipped before the canvas is used.
        if (Canvas* own = Canvas::Of(rect); own != canvas) {
            canvas = own;
            ray = own ? own->RayAt(screenPoint) : std::nullopt;
        }
        const auto point = ray ? Canvas::Meet(rect, *ray) : std::nullopt;
        // The cheap test of the rectangle comes first; IsReachable climbs the whole tree.
        if (!point || !rect.LocalRect().Contains(*point) || !IsReachable(*graphic, screenPoint)) continue;
        _graphicHits.push_back({graphic, &canvas->SortedWith(), rect.ToWorld(*point)});
    }
    // Front to back: the higher canvas order first, then what is drawn later. Two graphics on one
    // object have the same place in the tree, so the higher id goes first.
    std::ranges::sort(_graphicHits, [&](const GraphicHit& a, const GraphicHit& b) {
        if (a.sorting != b.sorting) return a.sorting->GetOrder() > b.sorting->GetOrder();
        if (a.graphic->GetObject().GetId() == b.graphic->GetObject().GetId())
            return a.graphic->GetId() > b.graphic->GetId();
        return IsDrawnBefore(b.graphic->GetTransform(), a.graphic->GetTransform());
    });
}

const std::vector<PointerHit>& UiEvents::HitsAt(Vector2 screenPoint) {
    CollectGraphics(screenPoint);
    _hits.clear();
    for (const GraphicHit& hit : _graphicHits) _hits.push_back({hit.graphic->GetObject(), true, 0, hit.point});
    _sceneHits.clear();
    // Colliders are found only if a function for it has been set; otherwise the hits are graphics
    // alone.
    if (const auto& find = _runtime.Service<PointerSource>().findSceneHits) find(screenPoint, _sceneHits);
    for (const SceneHit& hit : _sceneHits) _hits.push_back({hit.object, false, hit.distance, hit.point});
    return _hits;
}

bool UiEvents::IsOverInterface(Vector2 screenPoint) {
    CollectGraphics(screenPoint);
    return !_graphicHits.empty();
}

void UiEvents::Select(SceneObject* object) {
    SceneObject* const before = _selected;
    if (object == before) return;
    // The new one stands before anybody hears of the change, so that handlers can ask for it.
    _selected = object;
    if (before) Send(*before, &DeselectHandler::OnDeselect);
    // The handler of OnDeselect may have selected something else; then that call has told its
    // object already.
    if (object && _selected == object) Send(*object, &SelectHandler::OnSelect);
}

bool UiEvents::IsHeld(const SceneObject& object) const {
    // Holding a child counts for all objects above it. Refs whose object is gone are null and are
    // passed over.
    return std::ranges::any_of(_held, [&object](const SceneObject* held) {
        return held && (held == &object || held->GetTransform().IsBelow(object.GetTransform()));
    });
}

void UiEvents::WithholdClick(const SceneObject& object) {
    for (const auto& event : _events)
        if (event->pressed == &object) event->mayClick = false;
}

PointerEvent& UiEvents::EventOf(const PointerState& pointer) {
    const auto found = std::ranges::find(_events, pointer.id, [](const auto& event) { return event->id; });
    if (found != _events.end()) return **found;
    // Events are allocated one by one, so that references to them stay good when the list grows
    // during a handler.
    _events.push_back(std::make_unique<PointerEvent>());
    _events.back()->id = pointer.id;
    _events.back()->position = pointer.position;
    return *_events.back();
}

void UiEvents::Deliver(std::span<const PointerState> pointers) {
    using Phase = PointerState::Phase;
    // Emptied before any handler runs and filled after the last one, so IsHeld answers false in
    // between.
    _held.clear();
    for (const PointerState& pointer : pointers) {
        PointerEvent& event = EventOf(pointer);
        event.button = pointer.button;
        // A press starts without movement, since a finger may come down far from where it was
        // lifted. A new id also gets zero, as EventOf starts it at the pointer's position.
        event.delta = pointer.phase == Phase::Pressed ? Vector2{} : pointer.position - event.position;
        event.position = pointer.position;
        const auto& hits = HitsAt(pointer.position);
        // The front hit is copied before any handler is called, because a handler that calls
        // HitsAt overwrites the list.
        event.hit = hits.empty() ? PointerHit{} : hits.front();
        Enter(event, event.hit.object);
        if (pointer.phase == Phase::Pressed) Press(event);
        // Comes before Lift, so that the movement of the last frame can still begin a drag or move
        // it on.
        if (event.delta != Vector2{}) Move(event);
        if (pointer.phase == Phase::Released || pointer.phase == Phase::Cancelled)
            Lift(event, pointer.phase == Phase::Cancelled);
    }
    // Asks the events again, since handlers may have changed what is pressed or dragged.
    for (const PointerState& pointer : pointers)
        if (pointer.phase == Phase::Pressed || pointer.phase == Phase::Held)
            for (const auto& held : {EventOf(pointer).pressed, EventOf(pointer).dragged}) _held.push_back(held);
}

void UiEvents::Press(PointerEvent& event) {
    SceneObject* const under = event.hit.object;
    event.pressPosition = event.position;
    event.pressHit = event.hit;
    event.isDragging = false;
    event.mayClick = event.useDragThreshold = true;
    // Pressing something else ends the selection; what is pressed may then select itself.
    if (FindHandler<SelectHandler>(under) != Selected()) Select(nullptr);
    SceneObject* pressed = SendUp(under, &PointerDownHandler::OnPointerDown, event);
    // What hears only of clicks counts as pressed too, or Lift would have nothing to click.
    if (!pressed) pressed = FindHandler<PointerClickHandler>(under);
    // event.pressed still holds the object of the press before, as Lift leaves it there. A second
    // press on the same object counts 2, one on another object starts again at 1.
    event.clickCount = pressed && pressed == event.pressed ? event.clickCount + 1 : 1;
    event.pressed = pressed;
    event.dragged = FindHandler<DragHandler>(under);
    // Told before any movement, so that a handler can still switch off useDragThreshold for this
    // press.
    if (event.dragged) Send(*event.dragged, &DragPossibleHandler::OnDragPossible, event);
}

void UiEvents::Move(PointerEvent& event) {
    if (!event.dragged) return;
    if (!event.isDragging) {
        // With a threshold of 10, a move by 6 and 7 pixels is about 9.2 and waits; one by 6 and 8
        // is exactly 10 and drags.
        if (event.useDragThreshold && Distance(event.position, event.pressPosition) < float(dragThreshold)) return;
        event.isDragging = true;
        Send(*event.dragged, &BeginDragHandler::OnBeginDrag, event);
    }
    // Happens once for a press, as mayClick is false afterwards. Clearing pressed keeps Lift from
    // telling the object a second time that the pointer is up.
    if (event.mayClick && event.pressed.Get() != event.dragged.Get()) {
        event.mayClick = false;
        if (event.pressed) Send(*event.pressed, &PointerUpHandler::OnPointerUp, event);
        event.pressed = nullptr;
    }
    // Handlers have run since the check at the top, so the object may be gone.
    if (event.dragged) Send(*event.dragged, &DragHandler::OnDrag, event);
}

void UiEvents::Lift(PointerEvent& event, bool isCancelled) {
    const Ref<SceneObject> pressed = event.pressed;
    if (pressed) Send(*pressed, &PointerUpHandler::OnPointerUp, event);
    // Read after OnPointerUp, so that its handler can still withhold the click.
    const bool clicks = event.mayClick && !isCancelled && pressed;
    // The pointer may be over another child by now; what counts is that the search upwards ends at
    // the pressed object.
    if (clicks && FindHandler<PointerClickHandler>(event.hit.object) == pressed)
        Send(*pressed, &PointerClickHandler::OnPointerClick, event);
    if (event.isDragging && event.dragged) Send(*event.dragged, &EndDragHandler::OnEndDrag, event);
    event.isDragging = event.mayClick = false;
    event.dragged = nullptr;
    // The mouse stays where it is; a finger is gone.
    if (event.id >= 0) Enter(event, nullptr);
}

// Tells only the objects that are left or entered, each time from the inside out, and stops at the
// first one that holds both. From an icon to a label in the same button, the icon hears exit and
// the label enter, but the button hears nothing. A null object means that the pointer is over
// nothing, so everything up to the root is left.
void UiEvents::Enter(PointerEvent& event, SceneObject* object) {
    SceneObject* const before = event.entered;
    if (before == object) return;
    event.entered = object;
    const auto isAround = [](const SceneObject* outer, const SceneObject* inner) {
        return inner && (outer == inner || inner->GetTransform().IsBelow(outer->GetTransform()));
    };
    for (SceneObject* left = before; left && !isAround(left, object); left = left->Parent())
        Send(*left, &PointerExitHandler::OnPointerExit, event);
    for (SceneObject* entered = object; entered && !isAround(entered, before); entered = entered->Parent())
        Send(*entered, &PointerEnterHandler::OnPointerEnter, event);
}

}  // namespace Engine
