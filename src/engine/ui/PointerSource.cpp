/*
 * Passes calls on to the UiEvents service of the runtime, and makes the event for the wheel
 * itself.
 */
#include "engine/ui/PointerSource.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

void PointerSource::Deliver(std::span<const PointerState> pointers) {
    _runtime.Service<UiEvents>().Deliver(pointers);
}

bool PointerSource::TurnWheel(Vector2 screenPoint, Vector2 notches) {
    const std::vector<PointerHit>& hits = _runtime.Service<UiEvents>().HitsAt(screenPoint);
    if (hits.empty()) return false;
    // Only the first hit counts: when neither it nor anything above it takes the wheel, the hits
    // behind it are not tried.
    PointerEvent event{.id = PointerState::LeftMouseButton, .position = screenPoint, .hit = hits.front()};
    event.notches = notches;
    return UiEvents::SendUp(event.hit.object, &WheelHandler::OnWheel, event) != nullptr;
}

bool PointerSource::IsOverInterface(Vector2 screenPoint) {
    return _runtime.Service<UiEvents>().IsOverInterface(screenPoint);
}

}  // namespace Engine
