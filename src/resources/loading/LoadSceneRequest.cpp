#include "resources/loading/LoadSceneRequest.h"

#include "core/types/Stopwatch.h"
#include "engine/assets/AssetNames.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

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

Engine::Routine LoadSceneRequestExecutor::Load(std::string sceneName, bool& isOk) {
    const auto load = Engine::Runtime::Current().GetScenes().Load(sceneName, _mode);
    co_await load;
    isOk = load->error.empty();
}

}  // namespace Utility::Resource
