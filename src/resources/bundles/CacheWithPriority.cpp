/*
 * Adds the bundle folders to the engine's cache and remembers them by type, so that the other two
 * methods can put one first for loading or choose one for writing. InitResourceCaches must come
 * first; until then each entry is null and both methods do nothing.
 */
#include "resources/bundles/CacheWithPriority.h"

#include "core/log/Debug.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "resources/bundles/AssetBundleManager.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using CommonUtility::LogTag;
using Engine::BundleCache;

void CacheWithPriority::InitResourceCaches() {
    namespace fs = std::filesystem;
    const fs::path data = Engine::Service<Engine::Folders>().data;
    const std::pair<ResourceType, fs::path> folders[] = {
        {ResourceType::Standard, data / "Standard"},
        {ResourceType::High, data / "High"},
        {ResourceType::Builtin, AssetBundleManager::GetStreamingAssetPath()},
    };
    // Clears what an earlier call left, so that a folder that cannot be added now does not keep
    // its old pointer.
    _resourceCaches = {};
    for (const auto& [type, path] : folders) {
        std::error_code error;  // then there is no folder to add
        if (type != ResourceType::Builtin) fs::create_directories(path, error);
        const BundleCache::Folder* const folder = Engine::Service<BundleCache>().AddFolder(path);
        if (!folder) continue;
        Debug::LogFormat("Add Cache Folder: {0}", path.string(), LogTag::System);
        // The enum's value is the index, so the values must stay within 0 to 2.
        _resourceCaches[std::size_t(type)] = folder;
    }
}

void CacheWithPriority::PrioritizeCacheForLoading(ResourceType type) const {
    const BundleCache::Folder* const folder = _resourceCaches[std::size_t(type)];
    if (!folder) return;
    Debug::LogFormat("Move Cache To Top: {0}", folder->path.string(), LogTag::System);
    Engine::Service<BundleCache>().MoveToFront(*folder);
}

void CacheWithPriority::SetResourceCacheForWriting(ResourceType type) const {
    const BundleCache::Folder* const folder = _resourceCaches[std::size_t(type)];
    auto& cache = Engine::Service<BundleCache>();
    // Folders are compared by address; choosing the present writing folder again neither logs nor
    // sets anything.
    if (!folder || &cache.WritingFolder() == folder) return;
    Debug::LogFormat("Set Writing Cache To: {0}", type, LogTag::System);
    cache.SetWritingFolder(*folder);
}

}  // namespace Utility::Resource
