#include "world/scene/placing/BuildModeUi.h"

#include "world/scene/entry/WorldSceneEntry.h"

ENGINE_COMPONENT(BuildModeUi);
