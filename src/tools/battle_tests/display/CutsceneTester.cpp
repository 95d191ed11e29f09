/*
 * Registers the component whose fields hold a developer's choice of close-up.
 */
#include "tools/battle_tests/display/CutsceneTester.h"

#include "engine/template/AssetFields.h"

ENGINE_COMPONENT(CutsceneTester);
