#pragma once

#include <limits>
#include <memory>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"

namespace Utility::Resource {

class AssetBundleRequest;

/// Loads the bundles that stay in memory in every scene, one at a time and only while the game runs smoothly.
class BackGroundLoadBundleManager : public Singleton<BackGroundLoadBundleManager> {
public:
    void Initialize();

    /// Holds the loader back, or lets it go on.
    void SetStopAction(bool stop) { _stopAction = stop; }
    /// A bundle is on its way.
    bool IsWorking() const;

    void OnFrame() override;

private:
    void OnStartChange(Scene::SceneType from, Scene::SceneType to, const Scene::SceneBundle& bundle);
    void OnFinishChange(bool isSuccess, Scene::SceneType from, Scene::SceneType to, const Scene::SceneBundle& bundle);
    void MeasureFrameRate();

    Scene::ChangeSceneListener _listener;
    bool _stopAction = true;
    std::shared_ptr<AssetBundleRequest> _request;

    // The window in which frames are being counted.
    int _updateFrameCount = 0;
    float _updateInterval = 0;  ///< seconds
    /// Of the last whole window, which lasted a second.
    int _frameRate = std::numeric_limits<int>::max();
};

}  // namespace Utility::Resource
