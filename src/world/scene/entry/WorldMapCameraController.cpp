#include "world/scene/entry/WorldMapCameraController.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WorldMapCameraController);
