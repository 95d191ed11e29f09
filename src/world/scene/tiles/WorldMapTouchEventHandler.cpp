#include "world/scene/tiles/WorldMapTouchEventHandler.h"

#include "services/audio/AudioPlayerSoundEngine.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"

ENGINE_COMPONENT(WorldMapTouchEventHandler);
