/*
 * Registers the row component, whose cells the tab fills with fields.
 */
#include "alliance/screens/mines/SuperMineListRow.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(SuperMineListRow);
