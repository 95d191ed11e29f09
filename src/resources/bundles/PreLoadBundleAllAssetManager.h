#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"

namespace Utility::Resource {

class AssetBundleRequest;

/// Loads whole bundles with all their assets before a scene that asks for them, and holds them from then on.
class PreLoadBundleAllAssetManager : public Singleton<PreLoadBundleAllAssetManager>,
                                     public Scene::IChangeSceneProcessor {
public:
    void Initialize();

    /// The bundles load again with the next changes of scenes.
    void UnloadAll() {
        _preloadedBundleNames.clear();
        _isPreloading = false;  // left behind by a change that was broken off
    }
    /// What the scene asks for and is not loaded yet.
    std::vector<std::string> GetAllNeedPreloadAssetBundleNames(Scene::SceneType to) const;

    Scene::PrepareState PrepareProcess(Scene::SceneType, Scene::SceneType, const Scene::SceneBundle&) override {
        return Scene::PrepareState::Success;
    }
    Engine::Routine LoadingProcess(Scene::SceneType from, Scene::SceneType to, Scene::SceneBundle bundle) override;
    float InitProcess(Scene::SceneType, Scene::SceneType, const Scene::SceneBundle&) override { return 1; }

    // Of the last change of scenes, in bundles.
    bool IsPreloading() const { return _isPreloading; }
    int TotalPreloadCount() const { return _totalPreloadCount; }
    int CurrentPreloadedCount() const { return _preloadedCount; }

private:
    /// Hands the assets of the bundle to the load manager.
    static Engine::Routine Preload(const AssetBundleRequest& request);

    bool _isPreloading = false;
    int _totalPreloadCount = 0;
    int _preloadedCount = 0;
    std::set<std::string> _preloadedBundleNames;
};

}  // namespace Utility::Resource
