/*
 * Holds the component macro for a panel made of button fields.
 */
#include "base/scene/spots/BuildingSpotFocusUi.h"

#include "engine/ui/Button.h"

ENGINE_COMPONENT(BuildingSpotFocusUi);
