#include "engine/ui/PointerSource.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

void PointerSource::Deliver(std::span<const PointerState> pointers) {
    _runtime.Service<UiEvents>().Deliver(pointers);
}

bool PointerSource::IsOverInterface(Vector2 screenPoint) {
    return _runtime.Service<UiEvents>().IsOverInterface(screenPoint);
}

}  // namespace Engine
