#include "resources/loading/LoadManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LoadConfigSaveData.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "resources/loading/LoadSceneRequest.h"
#include "resources/loading/ReuseableSceneObject.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using Log::LogTagEx;

ENGINE_COMPONENT(LoadManager);

namespace {

const LoadManagerSetting& Setting() {
    return StaticGameSetting::InstanceOrDefault().LoadManagerSetting();
}

}  // namespace

void LoadManager::OnAwake() {
    _instances = std::make_unique<InstancePool>(GetObject());
    _changeSceneListener.OnEnterEmptyScene = {this, &LoadManager::OnEnterEmptyScene};
    Scene::SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
}

// Loads.

bool LoadManager::ComesAsScene(const std::string& name) {
    if (!Engine::Service<Engine::Assets>().Contains("Scenes/" + name)) return false;
    const auto* const setting = StaticGameSetting::Instance();
    return !LoadConfigSaveData::ActiveConfigData().UseAssetBundle() &&
           !(setting && setting->DebugSetting().UseUITemplate());
}

Counted<LoadSceneRequest> LoadManager::LoadScene(const std::string& sceneName, Engine::LoadScene mode,
                                                 SceneCallback callback) {
    Counted<LoadSceneRequest> request(new LoadSceneRequestExecutor(sceneName, mode, std::move(callback)));
    Enqueue(request, 0);
    return request;
}

Counted<IAssetRequest> LoadManager::FindRequestToShare(const std::string& path, std::type_index type, int priority) {
    const auto found = _pathToCachedRequest.find(path);
    if (found == _pathToCachedRequest.end()) return {};
    const Counted<IAssetRequest>& request = found->second;
    if (request->AssetType() != type) {
        Debug::LogError("should not happen here !!", LogTagEx::Resource);
        Debug::LogError(path);
        return {};
    }
    if (priority != 0) {
        // Normal loads wait for those with priority, which would then wait for this one.
        const auto waiting =
            std::ranges::find(_waitExecuteAssetRequestList, request.Get(), &Counted<IAssetRequestExcute>::Get);
        if (waiting != _waitExecuteAssetRequestList.end()) {
            _waitExecuteAssetRequestList_HighPriority.push_back(std::move(*waiting));
            _waitExecuteAssetRequestList.erase(waiting);
        }
    }
    return request;
}

void LoadManager::Enqueue(Counted<IAssetRequestExcute> request, int priority) {
    (priority == 0 ? _waitExecuteAssetRequestList : _waitExecuteAssetRequestList_HighPriority)
        .push_back(std::move(request));
}

void LoadManager::OnFrame() {
    const LoadManagerSetting& setting = Setting();
    const auto running = _nowExecuteAssetRequestList.size() + _nowExecuteAssetRequestList_HighPriority.size();
    if (int(running) > setting.MaxLoadAssetAsyncTask()) return;
    for (int started = 0; started < setting.LoadingMaxTaskOneFrame(); ++started) {
        if (!_waitExecuteAssetRequestList_HighPriority.empty())
            StartFirst(_waitExecuteAssetRequestList_HighPriority, _nowExecuteAssetRequestList_HighPriority);
        else if (!_waitExecuteAssetRequestList.empty() && _nowExecuteAssetRequestList_HighPriority.empty())
            StartFirst(_waitExecuteAssetRequestList, _nowExecuteAssetRequestList);
        else
            return;
    }
}

void LoadManager::StartFirst(RequestList& waiting, RequestList& running) {
    const Counted<IAssetRequestExcute> request = std::move(waiting.front());
    waiting.pop_front();
    running.push_back(request);  // before the start, in which it may finish
    StartRoutine(request->Execute());
}

void LoadManager::LoadFinish(const IAssetRequestExcute& request) {
    const auto isIt = [&request](const auto& other) { return other.Get() == &request; };
    std::erase_if(_nowExecuteAssetRequestList, isIt);
    std::erase_if(_nowExecuteAssetRequestList_HighPriority, isIt);
    const auto shared = _pathToCachedRequest.find(request.LoadAssetName());
    if (shared != _pathToCachedRequest.end() && isIt(shared->second)) _pathToCachedRequest.erase(shared);
}

void LoadManager::AddInfo(LoadManagerType loadType, const std::string& assetName, std::chrono::nanoseconds time) {
    const double seconds = std::chrono::duration<double>(time).count();
    Debug::LogFormat("[Loading]Load Type:{0} Name:{1} Time:{2}", loadType, assetName, seconds, LogTagEx::Loading);
}

// What is kept.

std::shared_ptr<Engine::Asset> LoadManager::GetPreloadedResource(const std::string& path,
                                                                 const AssetClass& assetClass) const {
    const auto record = _pathToResourceRecordMap.find(Engine::LowerCase(path));
    if (record == _pathToResourceRecordMap.end()) return nullptr;
    if (assetClass.isIn(record->second.asset)) return record->second.asset;
    Debug::LogErrorFormat("cast failed !! path: {0}", path, LogTagEx::Resource);
    return nullptr;
}

void LoadManager::AddPreloadedResource(const std::string& path, std::shared_ptr<Engine::Asset> asset,
                                       KeepUntil keepUntil) {
    _pathToResourceRecordMap.try_emplace(Engine::LowerCase(path), Record<Engine::Asset>{std::move(asset), keepUntil});
}

void LoadManager::UnloadPreloadedResource(const std::string& path) {
    _pathToResourceRecordMap.erase(Engine::LowerCase(path));
}

std::shared_ptr<Engine::Template> LoadManager::GetPreloadedTemplate(const std::string& path) const {
    const auto record = _pathToTemplateRecordMap.find(path);
    return record == _pathToTemplateRecordMap.end() ? nullptr : record->second.asset;
}

bool LoadManager::AddPreloadedTemplate(const std::string& path, std::shared_ptr<Engine::Template> loaded,
                                       KeepUntil keepUntil) {
    return _pathToTemplateRecordMap.try_emplace(path, Record<Engine::Template>{std::move(loaded), keepUntil}).second;
}

void LoadManager::UnloadTemplates(const std::string& path) {
    if (_pathToTemplateRecordMap.erase(path) > 0) _instances->Drop(path);
}

void LoadManager::UnloadAllPreload() {
    for (const auto& [path, record] : std::exchange(_pathToTemplateRecordMap, {})) _instances->Drop(path);
    _pathToResourceRecordMap.clear();
}

void LoadManager::OnEnterEmptyScene() {
    const auto isOver = [](const auto& entry) { return entry.second.keepUntil == KeepUntil::SceneChange; };
    std::erase_if(_pathToTemplateRecordMap, [&](const auto& entry) {
        if (isOver(entry)) _instances->Drop(entry.first);
        return isOver(entry);
    });
    std::erase_if(_pathToResourceRecordMap, isOver);
}

// Preloads.

template <class T>
Counted<PreloadRequest<T>> LoadManager::StartPreload(RecordMap<T>& records, const std::string& key,
                                                     const std::string& path, KeepUntil keepUntil,
                                                     Engine::Callback<void(PreloadRequest<T>&)> onLoaded) {
    if (path.empty()) return {};
    auto request = PreloadRequest<T>::Allocate(path);
    StartRoutine(Preload(records, key, request, keepUntil, std::move(onLoaded)));
    return request;
}

template <class T>
Engine::Routine LoadManager::Preload(RecordMap<T>& records, std::string key, Counted<PreloadRequest<T>> request,
                                     KeepUntil keepUntil, Engine::Callback<void(PreloadRequest<T>&)> onLoaded) {
    if (const auto record = records.find(key); record != records.end()) {
        if (std::exchange(record->second.keepUntil, keepUntil) != keepUntil)
            Debug::LogWarningFormat("the template has existed, but setting is different ! path: {0}", request->Path,
                                    LogTagEx::Resource);
        request->LoadedAsset = record->second.asset;
        co_await Engine::NextFrame();
        if (request->IsCancel()) co_return;
    } else {
        const auto load = LoadResource<T>(request->Path);
        co_await load;
        if (request->IsCancel()) co_return;
        if ((request->LoadedAsset = load->LoadedAsset()))
            // The load itself may have kept the asset already, for the present scene.
            records.try_emplace(key, Record<T>{request->LoadedAsset, keepUntil}).first->second.keepUntil = keepUntil;
    }
    if (!request->LoadedAsset) Debug::LogErrorFormat("preload failed ! path: {0}", request->Path, LogTagEx::Resource);
    request->_isDone = true;
    onLoaded(*request);
}

Engine::Routine LoadManager::PreloadInTurn(Counted<PreloadTemplatesRequest> request, KeepUntil keepUntil,
                                           Engine::Callback<void(PreloadTemplatesRequest&)> onLoaded) {
    for (const std::string& path : request->Paths) {
        const auto single = PreloadTemplate(path, keepUntil);
        co_await single;
        if (single && single->LoadedAsset) request->Templates.emplace(path, single->LoadedAsset);
    }
    request->_isDone = true;
    if (!request->IsCancel()) onLoaded(*request);
}

Counted<PreloadResourceRequest> LoadManager::PreloadResource(const std::string& path, KeepUntil keepUntil) {
    return StartPreload(_pathToResourceRecordMap, Engine::LowerCase(path), path, keepUntil, {});
}

void LoadManager::PreloadResourceWithCallback(const std::string& path, KeepUntil keepUntil,
                                              Engine::Callback<void(PreloadResourceRequest&)> onLoaded) {
    StartPreload(_pathToResourceRecordMap, Engine::LowerCase(path), path, keepUntil, std::move(onLoaded));
}

Counted<PreloadTemplateRequest> LoadManager::PreloadTemplate(const std::string& path, KeepUntil keepUntil) {
    return StartPreload(_pathToTemplateRecordMap, path, path, keepUntil, {});
}

void LoadManager::PreloadTemplateWithCallback(const std::string& path, KeepUntil keepUntil,
                                              Engine::Callback<void(PreloadTemplateRequest&)> onLoaded) {
    StartPreload(_pathToTemplateRecordMap, path, path, keepUntil, std::move(onLoaded));
}

Counted<PreloadTemplatesRequest> LoadManager::PreloadTemplates(std::vector<std::string> paths, KeepUntil keepUntil) {
    if (paths.empty()) return {};
    auto request = PreloadTemplatesRequest::Allocate(std::move(paths));
    StartRoutine(PreloadInTurn(request, keepUntil, {}));
    return request;
}

void LoadManager::PreloadTemplatesWithCallback(std::vector<std::string> paths, KeepUntil keepUntil,
                                               Engine::Callback<void(PreloadTemplatesRequest&)> onLoaded) {
    if (paths.empty()) return;
    StartRoutine(PreloadInTurn(PreloadTemplatesRequest::Allocate(std::move(paths)), keepUntil, std::move(onLoaded)));
}

// Instances.

Engine::SceneObject* LoadManager::InstantiateFromPreloadTemplate(std::string_view templatePath) {
    if (FilterInterface && FilterInterface->IsFilter(templatePath)) return nullptr;
    if (Engine::SceneObject* const idle = _instances->Reuse(templatePath)) return idle;
    const std::string path(templatePath);
    const auto original = GetPreloadedTemplate(path);
    if (!original) return nullptr;
    Engine::SceneObject& made = _instances->Make(path, *original);
    if (FilterInterface) FilterInterface->OnAfterObject(path, made);
    return &made;
}

void LoadManager::Recycle(ReuseableSceneObject* reuseableSceneObject) {
    if (reuseableSceneObject) _instances->GiveBack(*reuseableSceneObject);
}

void LoadManager::Recycle(Engine::SceneObject* sceneObject) {
    if (!sceneObject) return;
    if (auto* const instance = sceneObject->Get<ReuseableSceneObject>())
        Recycle(instance);
    else
        sceneObject->Destroy();
}

void LoadManager::RemoveReuseableSceneObject(ReuseableSceneObject* reuseableSceneObject) {
    if (reuseableSceneObject) _instances->Forget(*reuseableSceneObject);
}

void LoadManager::RemoveReuseableSceneObject(Engine::SceneObject* sceneObject) {
    if (sceneObject) RemoveReuseableSceneObject(sceneObject->Get<ReuseableSceneObject>());
}

}  // namespace Utility::Resource
