/*
 * Registers the row of building kinds as a component.
 */
#include "alliance/screens/buildings/WonderRow.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WonderRow);
