/*
 * Registers the component, which holds a single flag and no behaviour.
 */
#include "ships/screens/shipyard/ShipyardObjectInfo.h"

ENGINE_COMPONENT(ShipyardObjectInfo);
