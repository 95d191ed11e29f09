/*
 * Makes PlayerAccountPanel known to the engine as a component class.
 */
#include "player/PlayerAccountPanel.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(PlayerAccountPanel);
