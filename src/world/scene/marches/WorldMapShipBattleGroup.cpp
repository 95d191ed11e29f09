#include "world/scene/marches/WorldMapShipBattleGroup.h"

#include "ui/switches/SceneObjectSwitch.h"
#include "world/scene/marches/WorldMapShipFactory.h"

ENGINE_COMPONENT(WorldMapShipBattleGroup);

void WorldMapShipBattleGroup::DoRelease() {
    _isDestroy = true;
    GetObject().Destroy();
}
