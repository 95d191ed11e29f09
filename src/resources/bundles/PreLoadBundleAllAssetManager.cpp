/*
 * Before a scene opens, loads the bundles that PatchManager lists for it and hands their assets to
 * LoadManager. Initialize enters the singleton as a processor of scene changes; LoadingProcess
 * then collects the names, requests the bundles, waits for them and runs Preload on each that
 * arrived. `_preloadedBundleNames` outlives the change, so later changes pass over what it holds
 * until UnloadAll clears it.
 */
#include "resources/bundles/PreLoadBundleAllAssetManager.h"

#include <algorithm>

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/assets/AssetNames.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/settings/QualitySettingDB.h"

namespace Utility::Resource {

ENGINE_COMPONENT(PreLoadBundleAllAssetManager);

namespace {

/// Bundles of models, textures and sprites come as dependencies of others.
bool IsNeverPreloaded(std::string_view name) {
    // A part counts anywhere in the name, not only at its end: "ship_tex_01" matches, and so does
    // "ui_special" through "_sp".
    return std::ranges::any_of(std::array{"_fbx", "_tex", "_sp"},
                               [name](const char* part) { return name.find(part) != name.npos; });
}

}  // namespace

void PreLoadBundleAllAssetManager::Initialize() {
    Scene::SceneManager::Instance()->AddChangeSceneProcessor(*this);
}

std::vector<std::string> PreLoadBundleAllAssetManager::GetAllNeedPreloadAssetBundleNames(Scene::SceneType to) const {
    std::vector<std::string> names;
    for (const AssetBundleSetting* setting : PatchManager::Instance()->GetPreloadAllAssetBundleSetting(to)) {
        if (IsNeverPreloaded(setting->name.Get())) continue;
        std::string name = setting->BundleName();
        if (!_preloadedBundleNames.contains(name)) names.push_back(std::move(name));
    }
    return names;
}

Engine::Routine PreLoadBundleAllAssetManager::LoadingProcess(Scene::SceneType, Scene::SceneType to,
                                                             Scene::SceneBundle) {
    const auto* const quality = QualitySettingDB::Instance();
    // Leaving here does not touch the counters, which still show an earlier change.
    if (to == Scene::SceneType::InitialScene || !quality ||
        quality->GetNowQualityLevel() < GameConfig::QuilityLevel::Simple)
        co_return;
    const std::vector<std::string> names = GetAllNeedPreloadAssetBundleNames(to);
    std::vector<std::shared_ptr<AssetBundleRequest>> requests;
    // All bundles are requested before the first is awaited, so they need not load one by one.
    for (const std::string& name : names) requests.push_back(AssetBundleManager::Instance()->GetAssetBundle(name));
    _preloadedCount = 0;
    _totalPreloadCount = int(requests.size());
    _isPreloading = !requests.empty();
    for (const auto& request : requests) {
        co_await request;
        if (request->IsFailed()) CommonUtility::Debug::LogError("preload failed name: " + request->Name());
    }
    for (const auto& request : requests) {
        if (request->IsFailed()) continue;
        co_await Preload(*request);
        // Entered only after Preload has ended, so a bundle that failed or was broken off midway
        // is asked for again.
        _preloadedBundleNames.insert(request->Name());
        if (!request->GetAllAssetName().empty()) ++_preloadedCount;
    }
    _isPreloading = false;
}

// The coroutine keeps a reference, so the request must outlive it; LoadingProcess awaits it while
// `requests` still owns the request.
Engine::Routine PreLoadBundleAllAssetManager::Preload(const AssetBundleRequest& request) {
    constexpr std::string_view Root = "assets/";
    std::vector<std::pair<std::string, Engine::AssetLoad<Engine::Asset>>> loads;
    for (const std::string& name : request.GetAllAssetName()) {
        // Data files do not tell their class: whoever asks for one loads it.
        if (Engine::ExtensionOf(name) == ".asset") continue;
        // "assets/ui/icon.png" is handed over as "ui/icon.png"; a name without the root stays
        // whole.
        const std::size_t start = name.starts_with(Root) ? Root.size() : 0;
        loads.emplace_back(name.substr(start), *request.LoadAssetAsync(name));
    }
    for (const auto& [path, load] : loads) {
        co_await load;
        if (load.Get()) LoadManager::Instance()->AddPreloadedResource(path, load.Get(), KeepUntil::Unloaded);
    }
}

}  // namespace Utility::Resource
