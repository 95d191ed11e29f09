/*
 * Registers the row of bases as a component.
 */
#include "alliance/screens/buildings/SpaceItemRow.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(SpaceItemRow);
