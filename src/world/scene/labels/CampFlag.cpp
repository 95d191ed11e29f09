/*
 * Has no logic of its own; the tile object fills the flag.
 */
#include "world/scene/labels/CampFlag.h"

#include "engine/ui/Image.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(CampFlag);
