#include "world/scene/weapons/WarWeaponTargetSelectUi.h"

#include "world/scene/placing/WorldMapUiController.h"

ENGINE_COMPONENT(WarWeaponTargetSelectUi);
