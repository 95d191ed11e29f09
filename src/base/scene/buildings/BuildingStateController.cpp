/*
 * Shows a building's model in one of its states, as a routine that can run over several frames.
 * SetState stores the state and starts ShowState, which waits for the sub-buildings, hands the
 * state to the collected state objects and then deals with boats and effects. Initialize collects
 * those objects and queues the dressing with InstantiateManager, so it has to run before the
 * routine looks at them. _isDirty stays true until ShowState ends; if the model is disabled before
 * that, OnEnabled sets the state again.
 */
#include "base/scene/buildings/BuildingStateController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "base/scene/ambience/WindingShipController.h"
#include "base/scene/buildings/BuildingStateObject.h"
#include "base/scene/buildings/StopEffect.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/effects/EffectPlayer.h"
#include "services/audio/AudioPlayerSoundEngine.h"

ENGINE_COMPONENT(BuildingStateController);
ENGINE_ASSET(BuildingObjectSetting);

void BuildingStateController::Initialize() {
    HOTFIX(Initialize);
    if (std::exchange(_initialized, true)) return;
    // Has to be settled before the first Adopt, which hands this player on to the state objects.
    if (!effectPlayer) effectPlayer = GetObject().GetInParents<EffectPlayer>(Engine::Inactive::Include);
    for (auto* const stateObject : GetObject().GetAllInChildren<BuildingStateObject>()) Adopt(stateObject);
    if (const BuildingObjectSetting* const setting = buildingObjectsSetting.Get().get()) {
        if (!mainBuilding && setting->mainBuildingTemplate.Get()) {
            mainBuilding = &setting->mainBuildingTemplate.Get()->Instantiate(&GetObject());
            Adopt(mainBuilding->Get<BuildingStateObject>());
        }
        CreateDressing();
    }
    // Comes after the main building is made, so that boats inside its template are found too.
    for (auto* const boats : GetObject().GetAllInChildren<WindingShipController>())
        _windingControllers.push_back(Engine::Ref<WindingShipController>::Lasting(boats));
}

void BuildingStateController::Adopt(BuildingStateObject* stateObject) {
    HOTFIX(Adopt, stateObject);
    if (!stateObject) return;
    stateObject->effectPlayer = effectPlayer.Get();
    // The same object can arrive twice, from the search in Initialize and again when the
    // sub-buildings are finished. A second entry would set each state on it twice.
    if (std::ranges::count(stateObjs, stateObject, &Engine::Ref<BuildingStateObject>::Get) == 0)
        stateObjs.push_back(Engine::Ref<BuildingStateObject>::Lasting(stateObject));
}

void BuildingStateController::SetAnchors() {
    HOTFIX(SetAnchors);
    subBuildingAnchor = GetTransform().Find("Sub");
    treeAnchor = GetTransform().Find("Tree");
    otherAnchor = GetTransform().Find("Other");
}

// Needs a setting that is present, which Initialize checks before the call. Of the three batches,
// only the sub-buildings hold up ShowState.
void BuildingStateController::CreateDressing() {
    HOTFIX(CreateDressing);
    constexpr int SubBuildingPriority = 10;
    const BuildingObjectSetting& setting = *buildingObjectsSetting.Get();
    subbuildingRecorderSetting = Enqueue(setting.SubBuildings, subBuildingAnchor, instantiateCountPerFrame_sub,
                                         SubBuildingPriority, isSubInstantiateFinish);
    treeRecorderSetting = Enqueue(setting.Tree, treeAnchor, instantiateCountPerFrame_tree, 0, isTreeInstantiateFinish);
    otherRecorderSetting =
        Enqueue(setting.Other, otherAnchor, instantiateCountPerFrame_other, 0, isOtherInstantiateFinish);
    if (!subbuildingRecorderSetting) return;
    // Takes the place of the callback set by Enqueue, so it has to set the flag itself. The flag
    // comes last because it releases ShowState, which goes through stateObjs. Initialize links the
    // renderers a single time, so it has to wait until the sub-buildings exist.
    const auto adoptSubBuildings = [this] {
        if (auto* const parts = subBuildingAnchor->Get<BuildingStateObject>()) {
            Adopt(parts);
            parts->Initialize();
        }
        isSubInstantiateFinish = true;
    };
    subbuildingRecorderSetting->useTemplateTransform = true;
    subbuildingRecorderSetting->OnAllInstantiateFinished = {this, adoptSubBuildings};
}

BuildingStateController::Batch BuildingStateController::Enqueue(const Engine::FieldList<PlacedTemplate>& parts,
                                                                Engine::Transform* anchor, int perFrame, int priority,
                                                                bool& isFinished) {
    HOTFIX(Enqueue, parts, anchor, perFrame, priority, isFinished);
    // Nothing to make counts as finished; for the sub-buildings, a flag left false would keep
    // ShowState waiting.
    isFinished = !anchor || parts.Empty();
    if (isFinished) return nullptr;
    const Batch batch = PlacedTemplate::Batch(parts, *anchor, perFrame, priority);
    // The callback keeps a reference to the flag, so the caller must pass one that outlives the
    // batch's work, such as a member.
    batch->OnAllInstantiateFinished = {this, [&isFinished] { isFinished = true; }};
    InstantiateManager::Instance()->AddInstantiateRecorder(batch);
    return batch;
}

void BuildingStateController::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_isDirty) SetState(_curState);
}

void BuildingStateController::OnDisabled() {
    HOTFIX(OnDisabled);
    // An effect cut off here makes the state count as not shown, so OnEnabled starts it again.
    // _destroyEffectKey is left alone: ShowState itself deactivates the model at the end of
    // Destroy, and stopping that effect here would cut it short.
    if (StopEffect(_finalEffectKey)) _isDirty = true;
    if (StopEffect(_buildingEffectKey)) _isDirty = true;
}

void BuildingStateController::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // A batch may still be queued, with a callback that writes to this object's flags.
    for (const Batch& batch : {subbuildingRecorderSetting, treeRecorderSetting, otherRecorderSetting})
        if (auto* const queue = batch ? InstantiateManager::Instance() : nullptr)
            queue->RemoveInstantiateRecorder(batch);
}

// States.

void BuildingStateController::SetState(BuildingState state) {
    HOTFIX(SetState, state);
    // Checked before anything is changed, so a bad value leaves the current state and its routine
    // as they were.
    if (state < BuildingState::Building || state > BuildingState::Upgrading) throw std::out_of_range("state");
    _curState = state;
    _stateRoutine.Stop();
    // Set before the test for activity: SetState(Idle) on an inactive model stores Idle and leaves
    // this true, and OnEnabled then calls SetState(Idle) again.
    _isDirty = true;
    if (!GetObject().IsActive()) return;  // its parts would not be found
    Initialize();
    _stateRoutine = StartRoutine(ShowState());
}

void BuildingStateController::SetToBuilding() {
    HOTFIX(SetToBuilding);
    SetState(BuildingState::Building);
}

void BuildingStateController::SetToLevelUp() {
    HOTFIX(SetToLevelUp);
    SetState(BuildingState::LevelUp);
}

void BuildingStateController::SetToIdle() {
    HOTFIX(SetToIdle);
    SetState(BuildingState::Idle);
}

void BuildingStateController::SetToPreview() {
    HOTFIX(SetToPreview);
    SetState(BuildingState::Preview);
}

void BuildingStateController::SetToDestroy() {
    HOTFIX(SetToDestroy);
    SetState(BuildingState::Destroy);
}

void BuildingStateController::SetToUpgrading() {
    HOTFIX(SetToUpgrading);
    SetState(BuildingState::Upgrading);
}

Engine::Routine BuildingStateController::ShowState() {
    HOTFIX_ROUTINE(ShowState);
    using enum BuildingState;
    // Effects can outlast the routine that started them, so those of the state before are ended by
    // their keys.
    for (int* const key : {&_finalEffectKey, &_buildingEffectKey, &_destroyEffectKey}) StopEffect(*key);
    // Without a setting CreateDressing does not run and the flag stays false, hence the first half
    // of the condition.
    co_await Engine::Until([this] { return !buildingObjectsSetting.Get() || isSubInstantiateFinish; });
    for (const auto& stateObject : stateObjs)
        if (stateObject) stateObject->SetState(_curState);

    // A level-up calls the boats back here and sends them out once the state objects are done.
    SendShips(_curState == Idle || _curState == Upgrading);
    if (_curState == Building || _curState == Upgrading) {
        PlayBuildingEffect();
    } else if (_curState == LevelUp) {
        co_await WaitForStateObjects();
        if (effectPlayer && !finalEffect->empty()) _finalEffectKey = effectPlayer->PlayEffectById(finalEffect);
        SendShips(true);
    } else if (_curState == Destroy) {
        PlayDestroyEffect();
        co_await WaitForStateObjects();
        GetObject().SetActive(false);
    }
    _isDirty = false;
}

Engine::Routine BuildingStateController::WaitForStateObjects() {
    HOTFIX_ROUTINE(WaitForStateObjects);
    // A state object that is gone counts as done, so it cannot hold up the state. The extra frame
    // passes even when nothing was changing.
    co_await Engine::Until([this] {
        return std::ranges::none_of(stateObjs, [](const auto& object) { return object && object->IsChanging(); });
    });
    co_await Engine::NextFrame();
}

void BuildingStateController::SendShips(bool send) {
    HOTFIX(SendShips, send);
    for (const auto& boats : _windingControllers)
        if (boats) send ? boats->SendShips() : boats->UnBindAll();
}

void BuildingStateController::PlayBuildingEffect() {
    HOTFIX(PlayBuildingEffect);
    Utility::Effect::PlayEffectParameter effect;
    if (buildingEffect->empty() || !effectPlayer || !effectPlayer->GetEffectParameterById(buildingEffect, effect))
        return;
    // Parameters with a target of their own are left to the player. Otherwise the target is filled
    // in below and the effect goes straight to the EffectManager.
    if (effect.target) {
        _buildingEffectKey = effectPlayer->PlayEffectById(buildingEffect);
        return;
    }
    effect.target = EffectTarget();
    _buildingEffectKey = Utility::Effect::EffectManager::Instance()->PlayEffect(effect);
}

void BuildingStateController::PlayDestroyEffect() {
    HOTFIX(PlayDestroyEffect);
    Utility::Effect::PlayEffectParameter effect;
    if (!effectPlayer || !effectPlayer->GetEffectParameterById(destroyEffect, effect)) return;
    effect.target = EffectTarget();
    _destroyEffectKey = Utility::Effect::EffectManager::Instance()->PlayEffect(effect);
}

// Picks the first state object of type Main, so stateObjs has to be filled before the call.
// Without one the effect still gets a target, the controller's own object, and an error is logged.
Engine::SceneObject& BuildingStateController::EffectTarget() const {
    HOTFIX(EffectTarget);
    for (const auto& stateObject : stateObjs)
        if (stateObject && stateObject->objectType == BuildingStateObject::ObjectType::Main)
            return stateObject->GetObject();
    Debug::LogErrorFormat("building effect has no target: {0}", GetObject().Name());
    return GetObject();
}
