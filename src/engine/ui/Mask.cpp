/*
 * Registers Mask and GraphicRaycaster as components of the engine.
 */
#include "engine/ui/Mask.h"

#include "engine/ui/GraphicRaycaster.h"

namespace Engine {

ENGINE_COMPONENT(Mask);
ENGINE_COMPONENT(GraphicRaycaster);

}  // namespace Engine
