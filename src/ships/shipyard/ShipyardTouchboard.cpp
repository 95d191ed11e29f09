/*
 * Registers ShipyardTouchboard as a component of the engine.
 */
#include "ships/shipyard/ShipyardTouchboard.h"

ENGINE_COMPONENT(ShipyardTouchboard);
