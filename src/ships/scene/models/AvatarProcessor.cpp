/*
 * Assembles a ship's model from a body and named parts that can be exchanged. A dynamic part
 * becomes an object of its own at once, while a static part is only noted as a template to be
 * merged. CombineSceneObjects does the merging with the combiner that OnCreated sets up, and
 * BuildCombineSlots keeps copies of the slots of such parts. Slot lookups therefore search both
 * the live parts and these copies. SwitchMaterial works on the list that CachedAllMaterial has
 * taken before.
 */
#include "ships/scene/models/AvatarProcessor.h"

#include "core/log/Debug.h"
#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/MeshCombiner.h"
#include "engine/view/MeshRenderer.h"
#include "ships/scene/models/ShipDisplayProcess.h"

ENGINE_COMPONENT(AvatarProcessor);

namespace {

struct SharedBaker {
    ModelTemplate s_meshCombinerResourceObject;
};

// Returns false so that a failing check can warn and leave in one expression.
bool WarnOfCombiner(std::string_view warning) {
    CommonUtility::Debug::LogWarning(warning);
    return false;
}

template <class T>
T* ComponentOfPart(const Engine::SceneObject* part) {
    return part ? part->Get<T>() : nullptr;
}

}  // namespace

void AvatarProcessor::OnCreated() {
    HOTFIX(OnCreated);
    SlotProcessor::OnCreated();
    Engine::Transform* const levels = GetTransform().Find("LODModel");
    // A body without LODModel carries its parts directly below itself.
    _lodTransform = Engine::Ref<Engine::Transform>::Lasting(levels ? levels : &GetTransform());
    // High-quality models and bodies without LODModel get no combiner here; CombineSceneObjects
    // returns null as long as there is none.
    if (levels && !isHighQualityModel) SetupMeshCombinerReferenceData();
}

void AvatarProcessor::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (_meshCombiner) _meshCombiner->DestroyMesh();
    _rendererMappingOriMaterial.clear();
    _currentCombineResourceObjects.clear();
    _currentSplitSceneObjects.clear();
    // The copies are destroyed before the map forgets them, as the map is what leads to them. A
    // reference may be empty by now, hence the check.
    for (const auto& [part, slots] : _combineSlots)
        for (const auto& [name, slot] : slots)
            if (slot) slot->GetObject().Destroy();
    _combineSlots.clear();
    slotTransforms.clear();
}

Engine::Transform* AvatarProcessor::ChangePart(const std::string& partName, const ModelTemplate& resourceObject,
                                               bool combine) {
    // A static part always yields null, because no object of its own exists for it; only a dynamic
    // one has a transform to return.
    HOTFIX(ChangePart, partName, resourceObject, combine);
    return combine ? ChangeStaticPart(partName, resourceObject) : ChangeDynamicPart(partName, resourceObject);
}

Engine::Transform* AvatarProcessor::ChangeStaticPart(const std::string& partName, const ModelTemplate& resourceObject) {
    HOTFIX(ChangeStaticPart, partName, resourceObject);
    CollectStaticPart(partName, resourceObject);
    return nullptr;
}

void AvatarProcessor::CollectStaticPart(const std::string& partName, const ModelTemplate& resourceObject) {
    HOTFIX(CollectStaticPart, partName, resourceObject);
    // Removing first keeps a name in only one of the two maps: a part that was dynamic loses its
    // object before it is noted as static. A null template thus just takes the part away.
    RemovePart(partName);
    if (resourceObject) _currentCombineResourceObjects[partName] = resourceObject;
}

Engine::Transform* AvatarProcessor::ChangeDynamicPart(const std::string& partName,
                                                      const ModelTemplate& resourceObject) {
    HOTFIX(ChangeDynamicPart, partName, resourceObject);
    RemovePart(partName);
    if (!resourceObject) return nullptr;
    // Below a hidden place the body has not been created yet.
    Engine::SceneObject& part = resourceObject->Instantiate(_lodTransform ? &_lodTransform->GetObject() : &GetObject());
    // Makes the new part active whatever state its template was in.
    part.SetActive(true);
    _currentSplitSceneObjects[partName] = part;
    return &part.GetTransform();
}

void AvatarProcessor::RemovePart(const std::string& partName) {
    HOTFIX(RemovePart, partName);
    // The object has to be destroyed before the entry is erased, since it is found through that
    // entry.
    if (Engine::SceneObject* const part = FindPartSceneObject(partName)) part->Destroy();
    _currentSplitSceneObjects.erase(partName);
    _currentCombineResourceObjects.erase(partName);
}

Engine::SceneObject* AvatarProcessor::FindPartSceneObject(std::string_view partName) const {
    HOTFIX(FindPartSceneObject, partName);
    const auto found = _currentSplitSceneObjects.find(partName);
    // Static parts are not found here, as they have no object of their own.
    return found == _currentSplitSceneObjects.end() ? nullptr : found->second.Get();
}

Engine::Transform* AvatarProcessor::GetPartSlotTransform(std::string_view partName, std::string_view slotName) const {
    HOTFIX(GetPartSlotTransform, partName, slotName);
    // When the live part has a SlotProcessor, its answer is final, even if it is null. The copies
    // are asked only when there is no such part.
    if (const auto* const own = ComponentOfPart<SlotProcessor>(FindPartSceneObject(partName)))
        return own->GetSlotTransform(slotName);
    const auto copies = _combineSlots.find(partName);
    if (copies == _combineSlots.end()) return nullptr;
    const auto slot = copies->second.find(slotName);
    return slot == copies->second.end() ? nullptr : slot->second.Get();
}

void AvatarProcessor::FindSlotTransforms(std::string_view key, std::vector<Engine::Transform*>& slots) const {
    HOTFIX(FindSlotTransforms, key, slots);
    const auto addSlotsOf = [&](const Engine::SceneObject* object) {
        if (const auto* const processor = ComponentOfPart<SlotProcessor>(object))
            processor->GetSlotTransformsByKey(key, slots);
    };
    // The order of the results is fixed by group: live parts first, then the slot copies, and the
    // body's own slots last.
    for (const auto& [name, part] : _currentSplitSceneObjects) addSlotsOf(part);
    for (const auto& [part, copies] : _combineSlots)
        for (const auto& [name, copy] : copies)
            if (copy) addSlotsOf(&copy->GetObject());
    GetSlotTransformsByKey(key, slots);
}

std::vector<Engine::DetailGroup*> AvatarProcessor::DetailGroups() const {
    HOTFIX(DetailGroups);
    // The body's own group comes first. Missing groups are gathered as null and erased together at
    // the end, so callers need no check.
    std::vector groups{Get<Engine::DetailGroup>()};
    for (const auto& [name, part] : _currentSplitSceneObjects)
        groups.push_back(ComponentOfPart<Engine::DetailGroup>(part));
    std::erase(groups, nullptr);
    return groups;
}

void AvatarProcessor::SetLODState(bool enable) const {
    HOTFIX(SetLODState, enable);
    // With the detail levels switched off, tiny heights take the place of the configured ratios.
    const auto heights = enable ? std::array{Lod0Ratio, Lod1Ratio, Lod2Ratio} : std::array{0.01f, 0.001f, 0.0001f};
    for (Engine::DetailGroup* group : DetailGroups())
        for (std::size_t level = 0; level < std::min(heights.size(), group->levels.Size()); ++level)
            group->levels[level]->screenHeight = heights[level];
}

void AvatarProcessor::SetMeshShowState(bool show) const {
    HOTFIX(SetMeshShowState, show);
    for (Engine::DetailGroup* group : DetailGroups()) group->SetEnabled(show);
}

void AvatarProcessor::CachedAllMaterial() {
    HOTFIX(CachedAllMaterial);
    // Starts afresh, so a second call does not list renderers twice. Call it after changing parts
    // and while the own materials are on; otherwise new renderers are missed, or a replacement is
    // recorded as the original.
    _rendererMappingOriMaterial.clear();
    for (Engine::Renderer* renderer : GetObject().GetAllInChildren<Engine::Renderer>())
        _rendererMappingOriMaterial.emplace_back(renderer, renderer->SharedMaterial());
}

void AvatarProcessor::SwitchMaterial(const std::shared_ptr<Engine::Material>& replaceMaterial) const {
    HOTFIX(SwitchMaterial, replaceMaterial);
    // A null replacement puts the recorded materials back. Renderers that are gone since the
    // recording are skipped.
    for (const auto& [renderer, own] : _rendererMappingOriMaterial)
        if (renderer) renderer->SetMaterial(replaceMaterial ? replaceMaterial : own);
}

void AvatarProcessor::StopAllAnimation() const {
    HOTFIX(StopAllAnimation);
    for (const auto& [name, part] : _currentSplitSceneObjects)
        if (auto* const process = ComponentOfPart<ShipDisplayProcess>(part)) {
            process->StopParticle();
            process->Stop();
        }
}

void AvatarProcessor::UpdateBoundRadius() {
    HOTFIX(UpdateBoundRadius);
    const auto* const group = Get<Engine::DetailGroup>();
    if (!group || group->levels.Empty()) return;
    const auto& finest = group->levels[0]->renderers;
    // Half the diagonal of the box around the finest level's first renderer: a size of 6 by 2 by 3
    // has a diagonal of 7 and gives 3.5. When there is no such renderer, the former radius stays.
    if (!finest.Empty() && finest[0]) _boundRadius = Length(finest[0]->WorldBounds().size) / 2;
}

bool AvatarProcessor::SetupMeshCombinerReferenceData() {
    HOTFIX(SetupMeshCombinerReferenceData);
    static const std::string BakerName = "MaterialBaker(Clone)";
    ModelTemplate& resource = GetRuntime().Service<SharedBaker>().s_meshCombinerResourceObject;
    // The template is loaded once and shared through the service; after a failed load the next
    // processor tries again.
    if (!resource) resource = GetRuntime().Service<Engine::Assets>().LoadNow<Engine::Template>("MaterialBaker");
    if (!resource) return WarnOfCombiner("The resource MaterialBaker is missing");
    if (!_lodTransform) return WarnOfCombiner("The baker object is missing: the body is not created yet");
    // A baker already below the body is reused. The lookup goes by name, which is why a new one is
    // given exactly this name below.
    const Engine::Transform* baker = _lodTransform->Find(BakerName);
    if (!baker) {
        baker = &resource->Instantiate(&_lodTransform->GetObject()).GetTransform();
        baker->GetObject().SetName(BakerName);
    }
    // The combiner is expected on the baker's first child, not on the baker itself.
    _meshCombiner = baker->ChildCount() > 0 ? baker->Child(0)->Get<Engine::MeshCombiner>() : nullptr;
    return _meshCombiner || WarnOfCombiner("The baker object carries no combiner");
}

void AvatarProcessor::BuildCombineSlots(const std::string& partName, const Engine::Template& resourceObject) {
    HOTFIX(BuildCombineSlots, partName, resourceObject);
    // Reads the template's prototype, since a merged part has no live object to ask. Only direct
    // children are looked at.
    for (const Engine::Transform* child : resourceObject.Prototype().GetTransform().Children()) {
        const std::string& name = child->GetObject().Name();
        // The text may stand anywhere in the name, so Left_Slot_1 counts too.
        if (name.find("Slot_") == std::string::npos) continue;
        // The entry is created only once a slot turns up, so a part without slots gets none.
        Slots& slots = _combineSlots[partName];
        // The first slot of a name is kept; a repeated one only causes a warning, also when the
        // same part is built a second time.
        if (slots.contains(name))
            CommonUtility::Debug::LogWarning("This Slot Name: " + name + "is exist");
        else
            slots[name] = child->GetObject().Clone().GetTransform();
    }
}

Engine::SceneObject* AvatarProcessor::CombineSceneObjects(std::span<Engine::SceneObject* const> objsToCombine) {
    HOTFIX(CombineSceneObjects, objsToCombine);
    if (!_meshCombiner) return nullptr;
    _meshCombiner->Add(objsToCombine);
    _meshCombiner->Apply();
    const Engine::SceneObject* const result = _meshCombiner->Result();
    if (!result) return nullptr;
    // The combiner's result is cloned, because the combiner is cleared for its next use below.
    Engine::SceneObject& copy = result->Clone();
    // The result's first child has to carry the MeshRenderer; neither is checked here.
    auto& renderer = *copy.GetTransform().Child(0)->Get<Engine::MeshRenderer>();
    renderer.shadowCasting = Engine::ShadowCasting::Off;
    renderer.receivesShadows = false;
    // The clone gets a mesh of its own, and must get it before DestroyMesh, which discards the
    // mesh that the combiner made.
    renderer.mesh = std::make_shared<Engine::Mesh>(*renderer.mesh.Get());
    _meshCombiner->DestroyMesh();
    return &copy;
}
