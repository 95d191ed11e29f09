#include "resources/loading/LoadSceneRequest.h"

#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"
#include "core/types/Stopwatch.h"
#include "engine/assets/AssetNames.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/SceneDataInExecutionFile.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using Log::LogTagEx;

Engine::Routine LoadSceneRequestExecutor::Execute() {
    const Counted<LoadSceneRequest> self(this);
    const std::string sceneName(Engine::FileNameOf(Engine::WithoutExtension(_scenePath)));
    Core::Stopwatch watch;
    bool isOk = false;
    co_await Load(sceneName, isOk);
    _isDone = true;
    LoadManager::AddInfo(LoadManager::LoadManagerType::Scene, sceneName, watch.Elapsed());

    watch.Restart();
    Engine::Runtime::Current().Guard("after a scene load", [&] { _callback(isOk, _scenePath, _mode); });
    LoadManager::AddInfo(LoadManager::LoadManagerType::Scene, sceneName + " Finish", watch.Elapsed());
    if (auto* const loadManager = LoadManager::Instance()) loadManager->LoadFinish(*this);
}

Engine::Routine LoadSceneRequestExecutor::Load(const std::string& sceneName, bool& isOk) {
    const auto* const builtIn = SceneDataInExecutionFile::Instance();
    const bool isBuiltIn = builtIn && builtIn->FilenameMap().contains(sceneName);
    if (LoadConfigSaveData::ActiveConfigData().UseAssetBundle() && !isBuiltIn)
        co_await LoadFromAssetBundle(sceneName, isOk);
    else
        co_await LoadByName(sceneName, isOk);
}

Engine::Routine LoadSceneRequestExecutor::LoadFromAssetBundle(const std::string& sceneName, bool& isOk) {
    co_await Engine::Until([] { return PatchManager::Instance()->IsFirstBundleDownloaded(); });
    const std::string bundleName = PatchManager::Instance()->GetAssetBundleName(sceneName, true);
    if (bundleName.empty()) {
        Debug::LogWarningFormat("Asset( Path:{0} ) can't find bundle file", _scenePath, LogTagEx::Resource);
        co_return;
    }
    std::shared_ptr<Engine::Bundle> bundle;
    do {
        const auto request = AssetBundleManager::Instance()->GetAssetBundle(bundleName);
        co_await request;
        if (request->IsFailed()) {
            Debug::LogWarningFormat("could not find asset bundle, path: {0}", _scenePath, LogTagEx::Resource);
            co_return;
        }
        bundle = request->AssetBundle();
        co_await LoadByName(sceneName, isOk);
        request->Unload();
        // A change of scenes may take the bundle away before the scene is read.
    } while (!isOk && bundle->IsUnloaded());
}

Engine::Routine LoadSceneRequestExecutor::LoadByName(const std::string& sceneName, bool& isOk) {
    const auto load = Engine::Runtime::Current().GetScenes().Load(sceneName, _mode);
    co_await load;
    isOk = load->error.empty();
}

}  // namespace Utility::Resource
