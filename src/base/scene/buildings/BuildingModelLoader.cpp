/*
 * Turns a path into a model under this object and raises onloaded when the request ends, with or
 * without a model. The Load routine waits for MayLoad and loads the template, then instantiates it
 * directly or hands it to the shared instantiate queue. Hold swaps the new model for the old one,
 * and Finish resets the loading state before it tells the listeners. A new request, Clear and
 * destruction all end a running load through StopLoading.
 */
#include "base/scene/buildings/BuildingModelLoader.h"

#include <set>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/environment/InstantiateManager.h"
#include "resources/loading/LoadManager.h"

ENGINE_COMPONENT(BuildingModelLoader);

namespace {

constexpr int ModelQueuePriority = 50;

/// Those that the log has told of.
struct MissingBuildingModels {
    // The set is shared by all loaders through the engine's service, so a path that fails on
    // several spaces is logged once.
    std::set<std::string> paths;
};

}  // namespace

void BuildingModelLoader::SetBuildingSpaceInfo(const std::string& path, Engine::DataPtr loadingTag, int areaNumber) {
    HOTFIX(SetBuildingSpaceInfo, path, loadingTag, areaNumber);
    _loadingTag = std::move(loadingTag);
    // A load for another path may be running at this point; Finish stops it, so asking again for
    // the held model also cancels that load.
    if (_obj && path == _curPath) {
        _obj->SetActive(true);
        return Finish();
    }
    // The same load is already under way, so it goes on. The tag was replaced above, and the
    // result is announced with the newer one.
    if (_obj && _isLoading && path == _targetPath) return;
    StopLoading();
    _targetPath = path;
    priority = areaNumber == 1 ? 1 : 0;
    _isLoading = true;
    // On an inactive object the request only stays marked as loading, and OnEnabled starts the
    // routine later.
    if (IsActiveAndEnabled()) _routine = StartRoutine(Load());
}

void BuildingModelLoader::Clear(bool destroyObj) {
    HOTFIX(Clear, destroyObj);
    StopLoading();
    // The hidden model keeps its path in _curPath, so a later request for that path shows it again
    // without loading.
    if (_obj) _obj->SetActive(false);
    if (!destroyObj) return;
    _targetPath.clear();
    _curPath.clear();
    if (const auto model = std::exchange(_obj, nullptr)) model->Destroy();
}

void BuildingModelLoader::OnEnabled() {
    HOTFIX(OnEnabled);
    // A request that is already in the instantiate queue needs no routine, and starting one would
    // make the model twice.
    if (_isLoading && !_queued && !_routine.IsRunning()) _routine = StartRoutine(Load());
}

Engine::Routine BuildingModelLoader::Load() {
    HOTFIX_ROUTINE(Load);
    co_await Engine::Until([this] { return MayLoad(); });
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(_targetPath, {.priority = priority});
    co_await request;
    const std::shared_ptr<Engine::Template> model = request->LoadedAsset();
    if (!model) {
        Fail();
    } else if (priority == 1) {
        Hold(model->Instantiate(&GetObject()), _targetPath);
        Finish();
    } else {
        Enqueue(model);
    }
}

bool BuildingModelLoader::MayLoad() const {
    HOTFIX(MayLoad);
    if (priority == 1) return true;
    const SceneManager* const scenes = SceneManager::Instance();
    return scenes && scenes->SceneLoadingStatus() == SceneManager::Status::Complete && !isDelayToLoad;
}

void BuildingModelLoader::Enqueue(std::shared_ptr<Engine::Template> model) {
    HOTFIX(Enqueue, model);
    _queued = std::make_shared<InstantiateSetting>();
    _queued->priority = ModelQueuePriority;
    _queued->parent = GetTransform();
    InstantiateRecordInfo& record = _queued->infos.emplace_back();
    record.template_ = std::move(model);
    // The path is read when the model is made. It still belongs to this request, because a newer
    // one first takes the record out of the queue through StopLoading.
    record.OnInstantiateFinished = {this, [this](Engine::SceneObject* made) {
                                        Hold(*made, _targetPath);
                                        Finish();
                                    }};
    InstantiateManager::Instance()->AddInstantiateRecorder(_queued);
}

void BuildingModelLoader::Fail() {
    HOTFIX(Fail);
    if (Engine::Service<MissingBuildingModels>().paths.insert(_targetPath).second)
        Debug::LogErrorFormat("load building failed !!!! path: {0}", _targetPath);
    // The empty path keeps the placeholder from passing for the real model, so the next request
    // for the same path tries to load it again.
    if (placeholder.Get() && !(_obj && _obj->IsActiveSelf())) Hold(placeholder.Get()->Instantiate(&GetObject()), {});
    Finish();
}

void BuildingModelLoader::Hold(Engine::SceneObject& model, const std::string& path) {
    HOTFIX(Hold, model, path);
    if (_obj) {
        _obj->SetActive(false);
        _obj->Destroy();
    }
    _obj = model;
    _curPath = path;
    model.GetTransform().SetLocalPosition({});
    model.GetTransform().SetLocalRotation({});
    model.SetActive(true);
}

void BuildingModelLoader::Finish() {
    HOTFIX(Finish);
    StopLoading();
    const Engine::DataPtr tag = _loadingTag;  // a listener may ask again
    onloaded.Raise(_obj, tag);
}

void BuildingModelLoader::StopLoading() {
    HOTFIX(StopLoading);
    _isLoading = false;
    _routine.Stop();
    if (!_queued) return;
    _queued->parent = nullptr;  // the queue may have begun with it
    if (auto* const queue = InstantiateManager::Instance()) queue->RemoveInstantiateRecorder(_queued);
    _queued.reset();
}
