#include "world/scene/entry/WorldSceneEntry.h"

#include "services/audio/AudioPlayerSoundEngine.h"
#include "ui/messages/MessageBoxRequester.h"
#include "world/scene/entry/WorldSceneArrival.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapTouchEventHandler.h"
#include "world/scene/weapons/WorldMapWeaponDisplayController.h"

ENGINE_COMPONENT(WorldSceneEntry);

float WorldSceneEntry::InitProcess(SceneType, SceneType to, const SceneBundle& bundle) {
    if (to != SceneType::WorldScene) return 1;
    _start.Begin(*this);
    if (!_start.IsReady()) return _start.Progress();
    WorldSceneArrival::Arrive(*this, bundle);
    return 1;
}
