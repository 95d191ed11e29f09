/*
 * Holds just the component's registration; the override stands in the class.
 */
#include "alliance/screens/founding/FlagColorSelecter.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(FlagColorSelecter);
