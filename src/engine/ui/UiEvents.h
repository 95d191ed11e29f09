#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

class Canvas;
class Graphic;

/// Turns pointers into notices for components: `runtime.Service<UiEvents>()`.
///
/// A press tells the object under the pointer (OnPointerDown); lifted there again, it clicks (OnPointerUp, then
/// OnPointerClick). A pointer that moves far enough drags the nearest object that hears of drags; when that is not the
/// pressed one, the pressed one is told that the pointer is up and gets no click.
class UiEvents {
public:
    explicit UiEvents(Runtime& runtime) : _runtime(runtime) {}

    /// How many pixels a pressed pointer must move before it drags.
    int dragThreshold = 10;

    /// One frame's pointers; see PointerSource::Deliver.
    void Deliver(std::span<const PointerState> pointers);

    /// Everything under a point, from front to back: graphics first, then colliders. Good until the next call.
    const std::vector<PointerHit>& HitsAt(Vector2 screenPoint);
    bool IsOverInterface(Vector2 screenPoint);

    /// The object that the player is busy with, or null. A press elsewhere takes the selection away.
    SceneObject* Selected() const { return _selected; }
    void Select(SceneObject* object);
    /// Whether a pointer is held down on this object or on something in it, for a click or a drag of its own. While
    /// pointers are delivered none is: what the player changes himself must not wait for him.
    bool IsHeld(const SceneObject& object) const;
    /// A press that is held down on this object ends without a click.
    void WithholdClick(const SceneObject& object);

    /// Tells the acting components of this object that hear of it: Send(object, &DragHandler::OnDrag, event). Answers
    /// whether there was one.
    template <class Handler, class... Args>
    static bool Send(SceneObject& object, void (Handler::*notice)(Args...), std::type_identity_t<Args>... args) {
        // A handler may attach and remove components, so the next one is found anew each time.
        bool heard = false;
        for (Object::Id last = 0; Handler* handler = Next<Handler>(object, last); heard = true)
            object.GetRuntime().Guard("a pointer handler", [&] { (handler->*notice)(args...); });
        return heard;
    }
    /// The object itself or the nearest one above it that hears of something, or null.
    template <class Handler>
    static SceneObject* FindHandler(SceneObject* object) {
        for (; object; object = object->Parent())
            if (Object::Id last = 0; Next<Handler>(*object, last)) return object;
        return nullptr;
    }
    /// Tells the object that FindHandler finds, and returns it.
    template <class Handler, class... Args>
    static SceneObject* SendUp(SceneObject* object, void (Handler::*notice)(Args...),
                               std::type_identity_t<Args>... args) {
        SceneObject* const found = FindHandler<Handler>(object);
        if (found) Send(*found, notice, args...);
        return found;
    }

private:
    friend class Graphic;

    /// The first component attached after the last one that acts and hears.
    template <class Handler>
    static Handler* Next(SceneObject& object, Object::Id& last) {
        for (Component* component : object.Components()) {
            if (component->GetId() <= last || !component->IsActiveAndEnabled()) continue;
            auto* const handler = dynamic_cast<Handler*>(component);
            if (!handler || !handler->Hears(Handler::Notice)) continue;
            last = component->GetId();
            return handler;
        }
        return nullptr;
    }

    void Add(Graphic& graphic);
    void Remove(Graphic& graphic);
    void CollectGraphics(Vector2 screenPoint);

    PointerEvent& EventOf(const PointerState& pointer);
    void Press(PointerEvent& event);
    void Move(PointerEvent& event);
    void Lift(PointerEvent& event, bool isCancelled);
    void Enter(PointerEvent& event, SceneObject* object);

    Runtime& _runtime;
    std::vector<Graphic*> _graphics;
    std::vector<std::unique_ptr<PointerEvent>> _events;  ///< one for each id that was ever seen
    std::vector<Ref<SceneObject>> _held;
    Ref<SceneObject> _selected;
    std::vector<PointerHit> _hits;
    std::vector<SceneHit> _sceneHits;
    struct GraphicHit {
        Graphic* graphic;
        Canvas* sorting;
        Vector3 point;
    };
    std::vector<GraphicHit> _graphicHits;
};

}  // namespace Engine
