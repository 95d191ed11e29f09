#include "world/scene/labels/AlienInfoUi.h"

ENGINE_COMPONENT(AlienInfoUi);
