#include "world/scene/weapons/WorldMapWeaponDisplayController.h"

ENGINE_COMPONENT(WorldMapWeaponDisplayController);
