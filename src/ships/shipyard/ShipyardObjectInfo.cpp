/*
 * Registers ShipyardObjectInfo as a component of the engine.
 */
#include "ships/shipyard/ShipyardObjectInfo.h"

ENGINE_COMPONENT(ShipyardObjectInfo);
