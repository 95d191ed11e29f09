/*
 * Spreads the copying of templates over many frames. Waiting batches stand in
 * instantiateRecorderList; OnFrame moves the front one into currentRecorder and walks its records
 * with currentInstantiateIndex until the batch ends and its final callback runs. The scene
 * listener opens and shuts _shoudInstantiateNow, and while that is false OnFrame does nothing.
 * Callbacks run in the midst of this work and may call back into the manager, so its state is
 * settled before they are called.
 */
#include "render/environment/InstantiateManager.h"

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "render/environment/QualityInForce.h"

ENGINE_COMPONENT(InstantiateManager);

namespace {

/// The callback is emptied, and what it throws is logged.
template <class... Args>
void CallOnce(Engine::Callback<void(Args...)>& callback, Args... arguments) {
    try {
        // The callback is emptied before it runs, so a nested call cannot run it a second time.
        // Only exceptions derived from std::exception are caught.
        std::exchange(callback, {})(arguments...);
    } catch (const std::exception& error) {
        CommonUtility::Debug::LogError(error.what());
    }
}

}  // namespace

void InstantiateManager::Initialize() {
    HOTFIX(Initialize);
    using Utility::Scene::SceneType;
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    // Taken out before it is added again below, so that a second Initialize does not register the
    // listener twice.
    scenes.RemoveSceneChangeListener(_listener);
    instantiateRecorderList.clear();
    currentRecorder.reset();

    _listener.OnStart = {this, [this](SceneType, SceneType, const auto&) { OnChangeStart(); }};
    _listener.OnEnterEmptyScene = {this, [this](SceneType, SceneType to, const auto&) {
                                       if (to == SceneType::MainScene) _shoudInstantiateNow = false;
                                   }};
    _listener.OnEnterTargetScene = _listener.OnEnterEmptyScene;
    _listener.OnFinish = {this, [this](bool, SceneType, SceneType to, const auto&) {
                              if (to == SceneType::MainScene) _shoudInstantiateNow = true;
                          }};
    scenes.AddSceneChangeListener(_listener);
}

void InstantiateManager::OnChangeStart() {
    HOTFIX(OnChangeStart);
    // An empty optional compares less than any level, so missing quality settings also drop the
    // waiting batches. The batch in currentRecorder stays and goes on at its index when the gate
    // opens again.
    if (QualityInForce() <= GameConfig::QuilityLevel::Fast) instantiateRecorderList.clear();
    _shoudInstantiateNow = false;
}

void InstantiateManager::AddInstantiateRecorder(std::shared_ptr<InstantiateSetting> setting) {
    HOTFIX(AddInstantiateRecorder, setting);
    if (!setting) return;
    // A new batch goes behind those of equal priority: into 5, 3, 3, 1 another 3 is put just
    // before the 1. The binary search needs a sorted list, so a priority must not change while its
    // batch waits.
    const auto place = std::ranges::upper_bound(instantiateRecorderList, setting->priority, std::greater(),
                                                &InstantiateSetting::priority);
    instantiateRecorderList.insert(place, std::move(setting));
}

void InstantiateManager::RemoveInstantiateRecorder(const std::shared_ptr<InstantiateSetting>& setting) {
    HOTFIX(RemoveInstantiateRecorder, setting);
    std::erase(instantiateRecorderList, setting);
}

void InstantiateManager::OnFrame() {
    HOTFIX(OnFrame);
    if (!_shoudInstantiateNow) return;
    if (!currentRecorder) {
        if (instantiateRecorderList.empty()) return;
        currentRecorder = instantiateRecorderList.front();
        instantiateRecorderList.erase(instantiateRecorderList.begin());
        currentInstantiateIndex = 0;
        // A batch with records begins copying in the next frame; an empty one falls through and
        // ends in this frame.
        if (!currentRecorder->infos.empty()) return;
    }

    const auto batch = currentRecorder;  // a callback may drop it
    // A count of 0 or less still makes one copy a frame, so a batch cannot stall. Five records at
    // 2 a frame take three frames: 2, 2 and 1.
    for (int left = std::max(batch->InstantiatePerFrame, 1); left > 0 && currentInstantiateIndex < batch->infos.size();
         --left) {
        Instantiate(*batch, batch->infos[currentInstantiateIndex++]);
        // A callback may have called Initialize; going on would copy records of a batch that has
        // been given up.
        if (currentRecorder != batch) return;
    }
    if (currentInstantiateIndex < batch->infos.size()) return;
    // Reset first, so that the final callback finds no batch under way and may add new ones.
    currentRecorder.reset();
    CallOnce(batch->OnAllInstantiateFinished);
}

void InstantiateManager::Instantiate(const InstantiateSetting& batch, InstantiateRecordInfo& info) {
    HOTFIX(Instantiate, batch, info);
    // A record passed over here still uses up its turn in the frame, and its own callback is not
    // run.
    if (!info.template_ || !batch.parent) return;
    Engine::SceneObject& copy = info.template_->Instantiate();
    Engine::Transform& place = copy.GetTransform();
    // The parent comes first, since the local values set below are relative to it.
    place.SetParent(batch.parent, Engine::Keep::LocalPlacement);
    if (!batch.useTemplateTransform) {
        place.SetLocalPosition(info.localPosition);
        place.SetLocalRotation(info.localRotation);
        place.SetLocalScale(info.localScale);
    }
    CallOnce(info.OnInstantiateFinished, &copy);
}
