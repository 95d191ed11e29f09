/*
 * Registers the settings asset with the engine; the code adds no behaviour.
 */
#include "world/scene/entry/RandomCreatorConfig.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(RandomCreatorConfig);
