/*
 * Registers the camera controller of the world map as an engine component.
 */
#include "world/scene/WorldMapCameraController.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WorldMapCameraController);
