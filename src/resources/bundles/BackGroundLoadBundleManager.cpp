/*
 * Fetches bundles one after another from OnFrame while the measured frame rate is high enough. The
 * scene listener and the frame loop share `_stopAction`: reaching a game scene clears it, while
 * heading for the initial or login scene or running out of bundles sets it. It starts out true, so
 * nothing loads before such an arrival or SetStopAction(false).
 */
#include "resources/bundles/BackGroundLoadBundleManager.h"

#include "app/scenes/SceneManager.h"
#include "engine/loop/Runtime.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(BackGroundLoadBundleManager);

namespace {

constexpr int SmoothFrameRate = 15;

bool IsGameScene(Scene::SceneType scene) {
    return scene != Scene::SceneType::InitialScene && scene != Scene::SceneType::LoginScene;
}

}  // namespace

void BackGroundLoadBundleManager::Initialize() {
    _listener.OnStart = {this, &BackGroundLoadBundleManager::OnStartChange};
    _listener.OnFinish = {this, &BackGroundLoadBundleManager::OnFinishChange};
    Scene::SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void BackGroundLoadBundleManager::OnStartChange(Scene::SceneType, Scene::SceneType to, const Scene::SceneBundle&) {
    if (!IsGameScene(to)) _stopAction = true;
}

void BackGroundLoadBundleManager::OnFinishChange(bool isSuccess, Scene::SceneType, Scene::SceneType to,
                                                 const Scene::SceneBundle&) {
    if (isSuccess && IsGameScene(to)) _stopAction = false;
}

bool BackGroundLoadBundleManager::IsWorking() const {
    return _request && _request->KeepWaiting();
}

void BackGroundLoadBundleManager::MeasureFrameRate() {
    _updateInterval += GetRuntime().Time().realDelta;
    ++_updateFrameCount;
    if (_updateInterval <= 1) return;
    // The count is not divided by the interval: 30 frames in 1.02 seconds give 30.
    _frameRate = _updateFrameCount;
    _updateFrameCount = 0;
    _updateInterval = 0;
}

void BackGroundLoadBundleManager::OnFrame() {
    MeasureFrameRate();
    // Until the first window closes, `_frameRate` is the largest int and passes this test.
    if (_frameRate < SmoothFrameRate || _stopAction || IsWorking()) return;
    if (_request) {
        _request = nullptr;
        return;
    }
    const AssetBundleSetting* const setting = PatchManager::Instance()->GetNeedLoadingBundle();
    if (!setting) {
        _stopAction = true;
        return;
    }
    _request = AssetBundleManager::Instance()->GetAssetBundle(setting->BundleName());
    // A request that is done at once is dropped here, which spares the frame otherwise spent on
    // clearing it.
    if (_request->IsDone()) _request = nullptr;
}

}  // namespace Utility::Resource
