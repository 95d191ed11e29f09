/*
 * Registers the component that reports horizontal drags, scaled by a factor.
 */
#include "ships/screens/shipyard/ShipyardTouchboard.h"

ENGINE_COMPONENT(ShipyardTouchboard);
