#include "world/scene/placing/FollowCameraGridsProcessor.h"

#include "world/scene/entry/WorldMapCameraController.h"

ENGINE_COMPONENT(FollowCameraGridsProcessor);
