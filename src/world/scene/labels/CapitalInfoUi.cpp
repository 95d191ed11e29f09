/*
 * Has no logic of its own; other code fills the widgets.
 */
#include "world/scene/labels/CapitalInfoUi.h"

ENGINE_COMPONENT(CapitalInfoUi);
