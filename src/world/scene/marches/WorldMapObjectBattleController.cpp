#include "world/scene/marches/WorldMapObjectBattleController.h"

#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(WorldMapObjectBattleController);
