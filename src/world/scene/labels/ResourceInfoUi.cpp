/*
 * Has no logic of its own; the tile object fills the label.
 */
#include "world/scene/labels/ResourceInfoUi.h"

ENGINE_COMPONENT(ResourceInfoUi);
