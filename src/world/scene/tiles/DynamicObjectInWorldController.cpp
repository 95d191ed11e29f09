#include "world/scene/tiles/DynamicObjectInWorldController.h"

#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(DynamicObjectInWorldController);
