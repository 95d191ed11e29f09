#pragma once

#include <map>
#include <string>

#include "core/memory/RefCountedObjectPool.h"

/// How many listeners, timers and effects the client has at this moment.
inline std::map<std::string, int> PoolCensus() {
    std::map<std::string, int> census;
    for (const auto& pool : Utility::MemoryManagement::ObjectPoolManager::Instance().GetPools())
        for (const char* const kind : {"Listener", "Scheduler", "EffectProxy"})
            if (pool->TypeName().ends_with(kind)) census[kind] += pool->AllocateCount() - pool->FreeCount();
    return census;
}
