#include "engine/object/ShortLived.h"

namespace Engine {

std::pmr::memory_resource& ShortLivedMemory() {
    // It lasts as long as the process, since anything may end after everything else.
    static auto& memory = *new std::pmr::synchronized_pool_resource;
    return memory;
}

}  // namespace Engine
