#pragma once

#include <span>

#include "render/grid/SlotProcessor.h"
#include "ships/scene/models/EquipTemplateInfo.h"

namespace Engine {
class DetailGroup;
class Material;
class MeshCombiner;
class Renderer;
}  // namespace Engine

/// On the root of a ship's body: parts are mounted on it, one for each key. Their templates are made in the body's
/// space, so they need no slots to be fastened to.
class AvatarProcessor : public SlotProcessor {
public:
    // The fractions of the view's height at which the levels of detail end.
    static constexpr float Lod0Ratio = 0.6f, Lod1Ratio = 0.3f, Lod2Ratio = 0.1f;

    /// Such a body has no mesh combiner.
    Engine::Field<bool> isHighQualityModel{this, "isHighQualityModel"};

    /// Ends the key's part and mounts the new one, if any. A part that is to be combined is only recorded, and never
    /// shown. Null unless a part was mounted.
    Engine::Transform* ChangePart(const std::string& partName, const ModelTemplate& resourceObject, bool combine);
    Engine::Transform* ChangeStaticPart(const std::string& partName, const ModelTemplate& resourceObject);
    Engine::Transform* ChangeDynamicPart(const std::string& partName, const ModelTemplate& resourceObject);
    void CollectStaticPart(const std::string& partName, const ModelTemplate& resourceObject);
    // Parts stay objects of their own, so there is nothing to do for these.
    void CombineStatic() {}
    bool CombineLOGSceneObjects() { return true; }

    // Null when there is none.
    Engine::SceneObject* FindPartSceneObject(std::string_view partName) const;
    Engine::Transform* GetPartSlotTransform(std::string_view partName, std::string_view slotName) const;
    /// Adds the slots whose names contain the key: those of the parts, then the body's own.
    void FindSlotTransforms(std::string_view key, std::vector<Engine::Transform*>& slots) const;

    /// Without it, body and parts keep their finest level of detail until they are tiny.
    void SetLODState(bool enable) const;
    void SetMeshShowState(bool show) const;

    /// Remembers the materials of the active renderers.
    void CachedAllMaterial();
    /// Of the remembered renderers. Null gives them their own back.
    void SwitchMaterial(const std::shared_ptr<Engine::Material>& replaceMaterial) const;
    /// Ends the dissolving of all parts.
    void StopAllAnimation() const;

    /// Measures half the diagonal of the box around the body.
    void UpdateBoundRadius();
    float BoundRadius() const { return _boundRadius; }

    /// False, with a warning, when there is no combiner.
    bool SetupMeshCombinerReferenceData();
    /// Makes copies of the slots of a part that is not mounted.
    void BuildCombineSlots(const std::string& partName, const Engine::Template& resourceObject);
    /// A new object that draws them all as one mesh, without shadows. Null without a combiner or a mesh.
    Engine::SceneObject* CombineSceneObjects(std::span<Engine::SceneObject* const> objsToCombine);
    /// The label for a developers' overlay. Nothing is baked while a model is built, so it takes no time.
    static std::string_view ShowDebugInfo() { return "Time to bake Mesh: 0"; }

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void RemovePart(const std::string& partName);
    /// Of the body and its parts.
    std::vector<Engine::DetailGroup*> DetailGroups() const;

    Core::OrderedMap<std::string, Engine::Ref<Engine::SceneObject>> _currentSplitSceneObjects;
    Engine::Ref<Engine::Transform> _lodTransform;  ///< the parent of the parts
    Core::OrderedMap<std::string, ModelTemplate> _currentCombineResourceObjects;
    Core::OrderedMap<std::string, Slots> _combineSlots;
    Engine::Ref<Engine::MeshCombiner> _meshCombiner;
    float _boundRadius = 1;
    std::vector<std::pair<Engine::Ref<Engine::Renderer>, std::shared_ptr<Engine::Material>>>
        _rendererMappingOriMaterial;
};
