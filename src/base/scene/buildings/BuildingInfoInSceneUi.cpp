/*
 * Declares BuildingInfoInSceneUi to the engine as a component, nothing more.
 */
#include "base/scene/buildings/BuildingInfoInSceneUi.h"

ENGINE_COMPONENT(BuildingInfoInSceneUi);
