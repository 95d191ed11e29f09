#include "engine/ui/PointerSource.h"

namespace Engine {

void PointerSource::Deliver(std::span<const PointerState>) {}

bool PointerSource::IsOverInterface(Vector2) {
    return false;
}

}  // namespace Engine
