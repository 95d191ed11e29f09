/*
 * Runs a building spot as a small state machine: UpdateBuildingRenderingMode takes a new state and
 * derives the materials, the active objects and the effects from it. A tap asks the manager for
 * the focus and opens the panel, whose buttons lead to a construction routine or undo its result.
 * The routine passes through Building to Built and then starts the routines of the linked spots.
 * Several methods follow the links recursively, so the links must not form a circle.
 */
#include "base/scene/spots/BuildingSpotControl.h"

#include "base/scene/spots/BuildingSpotControlManager.h"
#include "base/scene/spots/BuildingSpotFocusUi.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/view/Collider.h"
#include "engine/view/MeshRenderer.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(BuildingSpotControl);

namespace {

Engine::Routine EndEffectAfter(Engine::Ref<Engine::SceneObject> effect, float seconds) {
    co_await Engine::Seconds(seconds);
    // The effect may have been destroyed during the wait, for instance together with its spot.
    if (effect) effect->Destroy();
}

/// Runs for the time of a construction, also of one that is broken off.
class ConstructionEffect {
public:
    explicit ConstructionEffect(Engine::SceneObject* effect) : _effect(effect) {}
    // A copy would end the same effect a second time.
    ConstructionEffect(const ConstructionEffect&) = delete;
    ConstructionEffect& operator=(const ConstructionEffect&) = delete;
    ~ConstructionEffect() {
        // There may be no effect at all, or it has gone already; and once the runtime has stopped,
        // no new routine is started.
        if (!_effect || !_effect->GetRuntime().IsRunning()) return;
        if (auto* const particles = _effect->GetInChildren<Engine::ParticleSystem>()) particles->Stop();
        // The object outlasts the stop of its particles by 2 seconds instead of vanishing with
        // them.
        _effect->GetRuntime().StartRoutine(EndEffectAfter(_effect, 2));
    }

private:
    Engine::Ref<Engine::SceneObject> _effect;
};

void PutOn(Engine::MeshRenderer* renderer, const std::vector<std::shared_ptr<Engine::Material>>& materials) {
    if (!renderer) return;
    // The list is emptied and refilled, so the renderer ends up with exactly the cached slots in
    // their cached order.
    renderer->materials.Resize(0);
    for (const auto& material : materials) renderer->materials.Add() = material;
}

}  // namespace

void BuildingSpotControl::OnStart() {
    HOTFIX(OnStart);
    BuildingSpotControlManager::Instance().RegisterControl(*this);
    // A sub spot makes no foundation, and one that is already set is kept.
    if (buildType == BuildingType::Main && !buildingBaseObject && buildingBaseTemplate.Get()) {
        buildingBaseObject = buildingBaseTemplate.Get()->Instantiate(&GetObject());
        buildingBaseObject->GetTransform().SetLocalEulerAngles({0, float(buildingBaseRotateAngle), 0});
    }
    UpdateBuildingState();
    if (!_isLooking) HideUI();
    // Has to come before the first refresh: it records the materials that the renderers carry now,
    // and the unfinished look would overwrite them.
    CacheMaterials();
    UpdateBuildingRenderingMode({}, false);
}

void BuildingSpotControl::InitializeSpotData(BuildingType type, const BuildingSpotControl& templateSpot) {
    HOTFIX(InitializeSpotData, type, templateSpot);
    buildType = type;
    // The spot becomes its own building, so hiding the building also deactivates the object that
    // carries this component.
    buildingObject = GetObject();
    emptyMaterial = templateSpot.emptyMaterial.Get();
    buildingEffect = templateSpot.buildingEffect.Get();
    completeEffect = templateSpot.completeEffect.Get();
    // Linked spots at every depth become sub spots, whatever type the first one was given, and all
    // copy from the same template spot.
    for (const auto& link : childLinks)
        if (link->child) link->child->InitializeSpotData(BuildingType::Sub, templateSpot);
}

// State and looks.

void BuildingSpotControl::SetCurrentState(BuildingState state) {
    HOTFIX(SetCurrentState, state);
    // Setting the same state again keeps _lastState and tells nobody.
    if (state == _currentState) return;
    // Both fields are in place before the manager is told, so a listener can compare them: going
    // from Empty to Building, it reads Empty as the last state.
    _lastState = std::exchange(_currentState, state);
    BuildingSpotControlManager::Instance().NotifyBuildingStateChange(*this);
}

void BuildingSpotControl::UpdateBuildingState() {
    HOTFIX(UpdateBuildingState);
    // Written directly and not through SetCurrentState, so _lastState stays as it was too.
    _currentState = isLocker ? BuildingState::Locked : BuildingState::Empty;
}

void BuildingSpotControl::UpdateBuildingRenderingMode(std::optional<BuildingState> newState, bool includingChildLinks) {
    HOTFIX(UpdateBuildingRenderingMode, newState, includingChildLinks);
    if (newState) SetCurrentState(*newState);
    const bool isMain = buildType == BuildingType::Main;
    switch (_currentState) {
        case BuildingState::Empty:
            ChangeToIncompleteMaterials();
            // An empty main spot keeps its foundation in view and adds the unfinished building
            // only while it has the focus. An empty sub spot shows neither.
            ShowBuildingObjects(isMain && _isLooking, isMain);
            break;
        case BuildingState::Building:
        case BuildingState::Locked:
            ChangeToIncompleteMaterials();
            ShowBuildingObjects(true, isMain);
            break;
        case BuildingState::Built:
            RestoreObjectMaterial();
            // The finished building takes the place of the foundation.
            ShowBuildingObjects(true, false);
            break;
        case BuildingState::None:
        // These two leave materials and objects as they are.
        case BuildingState::Destroying:
            break;
    }
    UpdateVFXState();
    if (!includingChildLinks) return;
    // The state is handed on as it was given: with none, each linked spot is shown in the state it
    // has itself.
    for (const auto& link : childLinks)
        if (link->child) link->child->UpdateBuildingRenderingMode(newState, true);
}

void BuildingSpotControl::CacheMaterials() {
    HOTFIX(CacheMaterials);
    // The cache then stays empty, and both changes of material do nothing.
    if (!buildingObject || !emptyMaterial.Get()) return;
    // Hidden parts are included, as they may be shown later. This must run only once for a spot: a
    // second run would add every renderer again, possibly with the unfinished look recorded as its
    // own.
    for (auto* const renderer : buildingObject->GetAllInChildren<Engine::MeshRenderer>(Engine::Inactive::Include)) {
        BuildingMaterialCache& cache = buildingCache.emplace_back();
        cache.renderer = renderer;
        for (const auto& material : renderer->materials) cache.matsMeshes.push_back(material);
        // One entry for each slot, so that a renderer with 3 materials gets the unfinished one 3
        // times and keeps its number of slots.
        cache.matsIncomplete.assign(cache.matsMeshes.size(), emptyMaterial);
    }
}

void BuildingSpotControl::ChangeToIncompleteMaterials() {
    HOTFIX(ChangeToIncompleteMaterials);
    for (const auto& cache : buildingCache) PutOn(cache.renderer, cache.matsIncomplete);
}

void BuildingSpotControl::RestoreObjectMaterial() {
    HOTFIX(RestoreObjectMaterial);
    for (const auto& cache : buildingCache) PutOn(cache.renderer, cache.matsMeshes);
}

void BuildingSpotControl::ShowBuildingObjects(bool building, bool base) {
    HOTFIX(ShowBuildingObjects, building, base);
    SceneObjectExtensionMethods::SetActiveSafe(buildingObject, building);
    SceneObjectExtensionMethods::SetActiveSafe(buildingBaseObject, base);
}

void BuildingSpotControl::UpdateVFXState() {
    HOTFIX(UpdateVFXState);
    const bool isBuilt = _currentState == BuildingState::Built;
    // While the spot is under construction the effects stay as the state before left them; Empty
    // and Locked turn them off, Built turns them on.
    if (!isBuilt && _currentState != BuildingState::Empty && _currentState != BuildingState::Locked) return;
    for (const auto* const objects : {&buildingVFXs, &unlockArea})
        for (Engine::SceneObject* const object : *objects) SceneObjectExtensionMethods::SetActiveSafe(object, isBuilt);
}

// Focus and panel.

void BuildingSpotControl::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    auto& manager = BuildingSpotControlManager::Instance();
    const bool isEmpty = _currentState == BuildingState::Empty;
    // Locked spots and those under construction ignore taps, as does a spot that already has the
    // focus; while the camera is zooming, no spot reacts.
    if ((!isEmpty && _currentState != BuildingState::Built) || _isLooking || manager.IsZooming()) return;
    if (manager.FocusControl(this)) {
        ShowUI(finger);
        _isLooking = true;
    }
    // Has to follow the change of _isLooking, which decides whether an empty main spot shows its
    // unfinished building. A built spot looks the same with and without the focus.
    if (isEmpty) UpdateBuildingRenderingMode({}, false);
}

void BuildingSpotControl::ShowUI(const Engine::FingerPtr& finger) {
    HOTFIX(ShowUI, finger);
    if (!buildingGUI) return;
    buildingGUI->GetObject().SetActive(true);
    const auto offer = [this](Engine::Button* button, void (BuildingSpotControl::*action)(), BuildingState state) {
        if (!button) return;
        // Without this each opening of the panel would add another listener, and one click would
        // run the action several times.
        button->onClick.Clear();
        button->onClick.Add(this, action);
        // The three buttons ask for three different states, so at most one of them is active. This
        // is settled when the panel opens and does not follow later changes of state.
        button->GetObject().SetActive(_currentState == state);
    };
    offer(buildingGUI->buttonBuild, &BuildingSpotControl::OnActionBuild, BuildingState::Empty);
    offer(buildingGUI->buttonDestroy, &BuildingSpotControl::OnActionDestroy, BuildingState::Built);
    offer(buildingGUI->buttonUnlock, &BuildingSpotControl::Unlock, BuildingState::Locked);
}

void BuildingSpotControl::HideUI() {
    HOTFIX(HideUI);
    if (buildingGUI) buildingGUI->GetObject().SetActive(false);
}

void BuildingSpotControl::UnFocus() {
    HOTFIX(UnFocus);
    // Cleared before the refresh, which then hides the unfinished building of an empty main spot
    // again.
    _isLooking = false;
    UpdateBuildingRenderingMode({}, false);
    HideUI();
}

// Actions.

void BuildingSpotControl::OnActionBuild() {
    HOTFIX(OnActionBuild);
    if (_currentState != BuildingState::Empty) return;
    BuildingSpotControlManager::Instance().FocusControl(nullptr);
    // On a sub spot the button only gives up the focus; its construction is started by the spot
    // that links to it.
    if (buildType == BuildingType::Main) StartConstruction(0);
}

void BuildingSpotControl::OnActionDestroy() {
    HOTFIX(OnActionDestroy);
    if (_currentState != BuildingState::Built) return;
    BuildingSpotControlManager::Instance().FocusControl(nullptr);
    if (buildType != BuildingType::Main) return;
    // The routines have to stop before the state is reset. This spot can be built while linked
    // ones are still waiting or under construction, and their routines would otherwise set them to
    // Built after they have been emptied.
    StopConstruction();
    UpdateBuildingRenderingMode(BuildingState::Empty, true);
}

void BuildingSpotControl::Unlock() {
    HOTFIX(Unlock);
    // OnActionBuild returns unless the spot is Empty, so the state has to change first. The linked
    // spots are emptied as well and wait for their turn in the construction.
    UpdateBuildingRenderingMode(BuildingState::Empty, true);
    OnActionBuild();
    HideUI();
}

void BuildingSpotControl::Lock() {
    HOTFIX(Lock);
    UpdateBuildingRenderingMode(BuildingState::Locked, true);
}

void BuildingSpotControl::StartConstruction(float delay) {
    HOTFIX(StartConstruction, delay);
    // At most one construction runs for a spot; a new start drops the old one.
    _executeRoutine.Stop();
    // Not a routine of this component: a spot that is its own building is inactive while it is empty.
    _executeRoutine = GetRuntime().StartRoutine(AnimateBuildingConstruction(delay));
}

void BuildingSpotControl::StopConstruction() {
    HOTFIX(StopConstruction);
    // A final effect that is still waiting is cancelled too, as it belongs to the same routine.
    _executeRoutine.Stop();
    for (const auto& link : childLinks)
        if (link->child) link->child->StopConstruction();
}

void BuildingSpotControl::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The routine runs on the runtime and would outlive this component, whose fields it uses.
    _executeRoutine.Stop();
}

Engine::Routine BuildingSpotControl::AnimateBuildingConstruction(float delay) {
    HOTFIX_ROUTINE(AnimateBuildingConstruction, delay);
    // The delay from the link and the spot's own start time add up: 1 and 0.5 make 1.5 seconds. If
    // the sum is 0 the construction begins without a wait.
    if (const float wait = delay + ConstructionAnim->startConstructionTime; wait > 0) co_await Engine::Seconds(wait);
    {
        // The inner block limits the life of this object: leaving it stops the construction effect
        // before the completion effect plays.
        const ConstructionEffect effect(buildingEffect.Get() ? &buildingEffect.Get()->Instantiate(&GetObject())
                                                             : nullptr);
        UpdateBuildingRenderingMode(BuildingState::Building, false);
        if (const float wait = ConstructionAnim->waitConstructionTime; wait > 0) co_await Engine::Seconds(wait);
    }
    PlayOnce(completeEffect, 1);
    UpdateBuildingRenderingMode(BuildingState::Built, false);
    // The linked spots start once this one is built, each with the delay of its link, and go on to
    // their own links in the same way. That is why the refreshes in this routine leave them out.
    for (const auto& link : childLinks)
        if (link->child) link->child->StartConstruction(link->delayedInvokeTime);

    if (!finalEffect->effect.Get()) co_return;
    // Counted from the completion of this spot; the linked ones may still be under construction.
    if (const float wait = finalEffect->delayedTime; wait > 0) co_await Engine::Seconds(wait);
    PlayOnce(finalEffect->effect, 2);
}

void BuildingSpotControl::PlayOnce(const TemplatePtr& effect, float linger) {
    HOTFIX(PlayOnce, effect, linger);
    if (!effect) return;
    Engine::SceneObject& object = effect->Instantiate(&GetObject());
    // Only the duration of the first particle system found counts. With a duration of 3 and a
    // linger of 2 the object is destroyed after 5 seconds, and without particles after 2.
    const auto* const particles = object.GetInChildren<Engine::ParticleSystem>(Engine::Inactive::Include);
    GetRuntime().StartRoutine(EndEffectAfter(object, (particles ? particles->duration.Get() : 0) + linger));
}
