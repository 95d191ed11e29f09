/*
 * Registers the row with the engine; it has no logic of its own.
 */
#include "alliance/screens/mines/SuperMineGatherItem.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(SuperMineGatherItem);
