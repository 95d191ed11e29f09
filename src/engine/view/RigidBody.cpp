#include "engine/view/RigidBody.h"

namespace Engine {

ENGINE_COMPONENT(RigidBody);

}  // namespace Engine
