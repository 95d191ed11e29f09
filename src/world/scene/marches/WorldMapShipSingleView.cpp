#include "world/scene/marches/WorldMapShipSingleView.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WorldMapShipSingleView);
