#include "world/scene/marches/MarchController.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(MarchController);
