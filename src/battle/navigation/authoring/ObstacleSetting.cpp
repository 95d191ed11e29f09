/*
 * Registers ObstacleSetting with the engine as an asset type.
 */
#include "battle/navigation/authoring/ObstacleSetting.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(ObstacleSetting);
