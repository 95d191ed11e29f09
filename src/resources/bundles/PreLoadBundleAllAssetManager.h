#pragma once

#include <set>
#include <string>
#include <vector>

#include "app/scenes/SceneType.h"
#include "core/singleton/Singleton.h"

namespace Utility::Resource {

/// Loads whole bundles with all their assets before a scene that asks for them, and holds them from then on.
class PreLoadBundleAllAssetManager : public Singleton<PreLoadBundleAllAssetManager> {
public:
    void Initialize();

    /// The bundles load again with the next changes of scenes.
    void UnloadAll() { _preloadedBundleNames.clear(); }
    /// What the scene asks for and is not loaded yet.
    std::vector<std::string> GetAllNeedPreloadAssetBundleNames(Scene::SceneType to) const;

    bool IsPreloading() const { return _isPreloading; }
    int TotalPreloadCount() const { return _totalPreloadCount; }
    int CurrentPreloadedCount() const { return _preloadedCount; }

private:
    bool _isPreloading = false;
    int _totalPreloadCount = 0;
    int _preloadedCount = 0;
    std::set<std::string> _preloadedBundleNames;
};

}  // namespace Utility::Resource
