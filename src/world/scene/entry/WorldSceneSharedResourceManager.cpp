#include "world/scene/entry/WorldSceneSharedResourceManager.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WorldSceneSharedResourceManager);
