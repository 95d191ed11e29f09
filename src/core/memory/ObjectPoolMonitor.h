#pragma once

#include "core/singleton/Singleton.h"

namespace Utility::MemoryManagement {

/// The scene object under which developers find the object pools.
class ObjectPoolMonitor : public Singleton<ObjectPoolMonitor> {
public:
    void Initialize() {}
};

}  // namespace Utility::MemoryManagement
