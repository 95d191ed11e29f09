/*
 * Has no logic of its own; the tile object fills the label.
 */
#include "world/scene/labels/SuperResourceInfoUi.h"

ENGINE_COMPONENT(SuperResourceInfoUi);
