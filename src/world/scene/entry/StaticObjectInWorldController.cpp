#include "world/scene/entry/StaticObjectInWorldController.h"

ENGINE_COMPONENT(StaticObjectInWorldController);
