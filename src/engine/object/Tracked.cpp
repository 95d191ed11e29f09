/*
 * Deletes the life record once the object and every Ref have released it.
 */
#include "engine/object/Tracked.h"

namespace Engine {

void Life::Free() {
    delete this;
}

}  // namespace Engine
