/*
 * Registers the flag component and its colour asset with the engine.
 */
#include "battle/scene/overlays/CampFlag.h"

#include "engine/template/AssetFields.h"
#include "engine/ui/Image.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(CampFlag);
ENGINE_ASSET(CampFlagColorConfig);
