/*
 * Builds a ship's model from the templates that InitViewData keeps, and a clone of the unit for
 * cutscenes. CreateView removes the old model, has the clone made while the unit has none, and
 * then instantiates the body and mounts the parts on its AvatarProcessor. Queries for parts and
 * slots and changes of material go to that processor and do nothing without it.
 * RedirectToOtherTransform lends the clone out and ResetToOrigin takes it back; both need
 * _cloneViewInitDone and a living clone.
 */
#include "ships/scene/models/ShipView.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/Layers.h"
#include "ships/scene/models/AvatarProcessor.h"

ENGINE_COMPONENT(ShipView);

namespace {

// The key is the letter and the index in the list. Empty parts are skipped but still counted, so
// with 'd' a list of a part, an empty one and a part gives "d0" and "d2".
template <class Visit>
void ForEachKeyedPart(char letter, const ModelTemplates& parts, const Visit& visit) {
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!IsEmptyPart(parts[i])) visit(letter + std::to_string(i), parts[i]);
}

void CollectForCombining(AvatarProcessor& processor, char letter, const ModelTemplates& parts) {
    ForEachKeyedPart(letter, parts, [&](const auto& key, const auto& part) { processor.CollectStaticPart(key, part); });
}

}  // namespace

void ShipView::KeepFinestDetail(const Engine::SceneObject& body) {
    HOTFIX_STATIC(ShipView, KeepFinestDetail, body);
    for (Engine::DetailGroup* group : body.GetAllInChildren<Engine::DetailGroup>()) {
        float height = 0.1f;
        // Squares the height before each assignment, so the levels of a group get 0.01, 0.0001,
        // 0.00000001 and so on. The thresholds have to fall from level to level, and these do for
        // any number of them that a float can still tell apart.
        for (auto& level : group->levels) level->screenHeight = height *= height;
    }
}

void ShipView::InitViewData(ModelTemplate rootBody, ModelTemplates staticParts, ModelTemplates dynamicPart,
                            ModelTemplate otherGO) {
    HOTFIX(InitViewData, rootBody, staticParts, dynamicPart, otherGO);
    // Returns before anything is moved, so the data of an earlier call stays whole and CreateView
    // would build that model again.
    if (!rootBody) return;
    _rootBody = std::move(rootBody);
    _staticParts = std::move(staticParts);
    _dynamicParts = std::move(dynamicPart);
    _otherGO = std::move(otherGO);
}

void ShipView::CreateView(bool needCreateClone) {
    HOTFIX(CreateView, needCreateClone);
    // Looked up before the check for a body, because Hide needs the number even when no model is
    // built.
    _invisibleLayer = GetRuntime().Service<Engine::Layers>().Number(InvisibleLayerName);
    if (!_rootBody) return;
    // The clone shows the parts of the model that is about to go. Dropping the flag lets
    // InitCloneView make a new one, and CreateCloneView then destroys the old.
    if (_processorTransform) _cloneViewInitDone = false;
    // Has to come before InitCloneView, which copies the whole unit: a model still in place would
    // be copied along, and the clone would have two bodies.
    DestroyModel();
    if (pulse) pulse->Destroy();
    if (needCreateClone) InitCloneView();

    Engine::SceneObject& model = _rootBody->Instantiate(&_placeRoot->GetObject());
    _processorTransform = Engine::Ref<Engine::Transform>::Lasting(&model.GetTransform());
    otherSceneObject = _otherGO ? &_otherGO->Instantiate(&model) : nullptr;
    _processor = model.Get<AvatarProcessor>();
    if (_processor) MountParts(*_processor);
    // Comes after the other object and the parts are in place, so that they get the unit's layer
    // too. A body without a processor also needs it, hence the return only below.
    model.SetLayerOfTree(GetObject().layer);
    if (!_processor) return;
    AddOtherObjectToDetailLevels();
    _processor->CachedAllMaterial();
}

// Static parts are all collected before the single CombineStatic, while dynamic ones are mounted
// one by one. The body is a parameter because the clone's body gets its parts in the same way as
// the model's.
void ShipView::MountParts(AvatarProcessor& body) const {
    HOTFIX(MountParts, body);
    CollectForCombining(body, 's', _staticParts);
    body.CombineStatic();
    ForEachKeyedPart('d', _dynamicParts,
                     [&body](const auto& key, const auto& part) { body.ChangeDynamicPart(key, part); });
}

// Expects a processor, which CreateView has checked. The other object's renderers join every level
// of the body's group, so that they are shown whichever level is chosen.
void ShipView::AddOtherObjectToDetailLevels() const {
    HOTFIX(AddOtherObjectToDetailLevels);
    auto* const group = _processor->Get<Engine::DetailGroup>();
    if (!otherSceneObject || !group) return;
    for (Engine::Renderer* renderer : otherSceneObject->GetAllInChildren<Engine::Renderer>())
        for (auto& level : group->levels) level->renderers.Add() = renderer;
    group->Refresh();
}

void ShipView::InitCloneView() {
    HOTFIX(InitCloneView);
    // The exchange sets the flag and returns its former value, so only the first call goes on.
    // When NEED_CLONE is false it is not reached, and the flag stays as it was.
    if (!NEED_CLONE || std::exchange(_cloneViewInitDone, true)) return;
    // ResetToOrigin reads this later: a unit without a parent has its clone destroyed there
    // instead of parked.
    _preParent = _rootParent->Parent();
    CreateCloneView();
}

void ShipView::CreateCloneView() {
    HOTFIX(CreateCloneView);
    if (_cloneView) _cloneView->GetObject().Destroy();
    Engine::SceneObject& clone = _rootParent->GetObject().Clone();
    _cloneView = clone.GetTransform();
    _cloneView->SetPosition(FAR_FROM_ORIGIN);
    if (_rootBody) {
        // The copied unit has no model of its own at this point in CreateView, so the body is
        // instantiated again, directly below the clone's root.
        const Engine::SceneObject& body = _rootBody->Instantiate(&clone);
        if (auto* const processor = body.Get<AvatarProcessor>()) MountParts(*processor);
        KeepFinestDetail(body);
    }
    if (_otherGO) _otherGO->Instantiate(&clone);
    // Layer and animators are handled last, because both steps must reach the body, the parts and
    // the other object that were just added.
    clone.SetLayerOfTree(_invisibleLayer);
    const auto animators = clone.GetAllInChildren<Engine::Animator>();
    _allAnimator.assign(animators.begin(), animators.end());
    EnableCloneAnimators(false);
}

void ShipView::DestroyView() {
    HOTFIX(DestroyView);
    DestroyModel();
    DestroyClone();
}

void ShipView::DestroyModel() {
    HOTFIX(DestroyModel);
    // The model must be gone at once, not at some later moment, since CreateView goes on to copy
    // the unit.
    if (const auto model = std::exchange(_processorTransform, nullptr)) model->GetObject().DestroyNow();
    _processor = nullptr;
}

void ShipView::DestroyClone() {
    HOTFIX(DestroyClone);
    if (const auto clone = std::exchange(_cloneView, nullptr)) clone->GetObject().Destroy();
    // Lets the next InitCloneView make a clone again.
    _cloneViewInitDone = false;
}

void ShipView::RedirectToOtherTransform(Engine::Transform* newTarget) {
    HOTFIX(RedirectToOtherTransform, newTarget);
    if (!newTarget) return;
    if (!_cloneViewInitDone || !_cloneView)
        return GetRuntime().GetLog().Write(Engine::LogLevel::Info,
                                           "RedirectToOtherTransform if (false == _cloneViewInitDone)");
    _cloneView->SetParent(newTarget, Engine::Keep::LocalPlacement);
    // The clone has waited on the invisible layer and would not be seen by the cutscene without
    // the target's own.
    SetLayerRecursively(*_cloneView, newTarget->GetObject().layer);
    _cloneView->SetLocalPosition(_offset);
    _cloneView->SetLocalRotation({});
    EnableCloneAnimators(true);
}

void ShipView::ResetToOrigin() {
    HOTFIX(ResetToOrigin);
    if (!_cloneViewInitDone || !_cloneView) return;
    if (!_preParent) return DestroyClone();
    // Takes the clone out of the cutscene's hierarchy, so that it does not share the fate of the
    // target and can be lent again.
    _cloneView->SetParent(nullptr);
    _cloneView->SetPosition(FAR_FROM_ORIGIN);
    // Particles left from this cutscene would otherwise show up in the next one.
    for (auto* particles : _cloneView->GetObject().GetAllInChildren<Engine::ParticleSystem>()) particles->Clear();
    EnableCloneAnimators(false);
}

void ShipView::EnableCloneAnimators(bool enabled) const {
    HOTFIX(EnableCloneAnimators, enabled);
    for (const auto& animator : _allAnimator)
        if (animator) animator->SetEnabled(enabled);
}

Engine::SceneObject* ShipView::CloneView() const {
    HOTFIX(CloneView);
    return _cloneView ? &_cloneView->GetObject() : nullptr;
}

Engine::SceneObject* ShipView::GetPartSceneObject(std::string_view key) const {
    HOTFIX(GetPartSceneObject, key);
    return _processor ? _processor->FindPartSceneObject(key) : nullptr;
}

// Goes by way of the model: the key finds the part there, and the clone is searched for the first
// object of the same name. Without the part in the model there is no result, even if the clone has
// one.
Engine::SceneObject* ShipView::GetCloneViewPartSceneObject(std::string_view key) const {
    HOTFIX(GetCloneViewPartSceneObject, key);
    const Engine::SceneObject* const part = GetPartSceneObject(key);
    if (!_cloneViewInitDone || !_cloneView || !part) return nullptr;
    for (const Engine::Transform* candidate : _cloneView->GetObject().GetAllInChildren<Engine::Transform>())
        if (candidate->GetObject().Name() == part->Name()) return &candidate->GetObject();
    return nullptr;
}

void ShipView::FindSlotTransforms(std::string_view key, std::vector<Engine::Transform*>& slots) const {
    HOTFIX(FindSlotTransforms, key, slots);
    if (_processor) _processor->FindSlotTransforms(key, slots);
}

void ShipView::SwitchMaterial(const std::shared_ptr<Engine::Material>& replaceMaterial) const {
    HOTFIX(SwitchMaterial, replaceMaterial);
    if (_processor) _processor->SwitchMaterial(replaceMaterial);
}

void ShipView::Show() const {
    HOTFIX(Show);
    SetLayerRecursively(*_placeRoot, GetObject().layer);
}

// Changes only the layer, so the objects stay active and keep running. The layer's number comes
// from CreateView, which must have run before.
void ShipView::Hide() const {
    HOTFIX(Hide);
    SetLayerRecursively(*_placeRoot, _invisibleLayer);
}

void ShipView::SetLayerRecursively(const Engine::Transform& transform, int layer) {
    HOTFIX_STATIC(ShipView, SetLayerRecursively, transform, layer);
    transform.GetObject().SetLayerOfTree(layer);
}

void ShipView::OnDestroyed() {
    HOTFIX(OnDestroyed);
    _rootBody = _otherGO = nullptr;
    _staticParts.clear();
    _dynamicParts.clear();
}
