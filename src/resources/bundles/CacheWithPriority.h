#pragma once

#include <array>

#include "core/types/EnumNames.h"
#include "engine/assets/BundleCache.h"

namespace Utility::Resource {

/// The folders in which the engine's bundle cache keeps bundles: one for each definition, and one that is shipped with
/// the application.
class CacheWithPriority {
public:
    NESTED_NAMED_ENUM(ResourceType, Builtin = 0, Standard = 1, High = 2);

    void InitResourceCaches();
    // A folder that could not be added is passed over.
    /// Bundles are looked for in this folder first.
    void PrioritizeCacheForLoading(ResourceType type) const;
    /// New bundles go to this folder.
    void SetResourceCacheForWriting(ResourceType type) const;

private:
    /// By type; null for a folder that could not be added.
    std::array<const Engine::BundleCache::Folder*, 3> _resourceCaches{};
};

}  // namespace Utility::Resource
