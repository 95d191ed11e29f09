#include "world/scene/marches/MarchManager.h"

#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/marches/MarchController.h"
#include "world/scene/placing/WorldMapUiController.h"

ENGINE_COMPONENT(MarchManager);
