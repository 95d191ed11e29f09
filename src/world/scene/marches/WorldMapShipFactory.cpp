#include "world/scene/marches/WorldMapShipFactory.h"

ENGINE_COMPONENT(WorldMapShipFactory);
