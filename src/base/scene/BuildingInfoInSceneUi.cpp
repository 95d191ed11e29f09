/*
 * Passes BuildingInfoInSceneUi to the ENGINE_COMPONENT macro and defines nothing else.
 */
#include "base/scene/BuildingInfoInSceneUi.h"

ENGINE_COMPONENT(BuildingInfoInSceneUi);
