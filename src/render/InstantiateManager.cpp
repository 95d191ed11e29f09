/*
 * Hands the class to the engine's component macro and does nothing else.
 */
#include "render/InstantiateManager.h"

ENGINE_COMPONENT(InstantiateManager);
