#include "world/scene/marches/MeshRenderAnimatedArrow.h"

#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(MeshRenderAnimatedArrow);
