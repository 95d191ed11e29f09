/*
 * Has no logic of its own; other code fills the widgets.
 */
#include "world/scene/labels/BuildingInfoInSceneUi.h"

ENGINE_COMPONENT(BuildingInfoInSceneUi);
