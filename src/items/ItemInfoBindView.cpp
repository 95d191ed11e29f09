/*
 * Registers the item view as a component with the engine.
 */
#include "items/ItemInfoBindView.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(ItemInfoBindView);
