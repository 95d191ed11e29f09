#include "world/scene/placing/WorldMapUiController.h"

#include "engine/ui/Canvas.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"

ENGINE_COMPONENT(WorldMapUiController);
