#pragma once

#include "ships/scene/models/EquipTemplateInfo.h"
#include "ships/scene/models/IAvatarView.h"

class AvatarProcessor;
namespace Engine {
class Animator;
class Material;
}  // namespace Engine

/// The model of a ship in battle: body, other object and weapons. A clone of the whole unit waits far away, out of
/// sight, for cutscenes to borrow.
class ShipView : public Engine::Component, public IAvatarView {
public:
    static constexpr Engine::Vector3 FAR_FROM_ORIGIN{100000, 100000, 100000};
    /// Without it no clones are made.
    static inline bool NEED_CLONE = true;
    static constexpr std::string_view InvisibleLayerName = "Invisible";
    static constexpr std::string_view FirePointSlotKey = "attack";

    /// Whatever is below the object changes to a coarser level only when it is tiny, as in close-ups.
    static void KeepFinestDetail(const Engine::SceneObject& body);

    /// Keeps what the next model is built from; nothing without a body.
    void InitViewData(ModelTemplate rootBody, ModelTemplates staticParts, ModelTemplates dynamicPart,
                      ModelTemplate otherGO);
    /// Replaces the model, if there is data for one. Dynamic parts are mounted as "d0", "d1" and so on; static ones
    /// are only recorded for combining.
    void CreateView(bool needCreateClone = true);
    /// Makes the clone unless the model has one.
    void InitCloneView();
    void CreateCloneView();
    void DestroyView();

    void RedirectToOtherTransform(Engine::Transform* newTarget) override;
    void ResetToOrigin() override;
    void ResetOffset() { _offset = Engine::Vector3(); }

    // Null when there is none.
    Engine::SceneObject* CloneView() const;
    Engine::SceneObject* GetPartSceneObject(std::string_view key) const;
    /// The clone's active object that is called like the part.
    Engine::SceneObject* GetCloneViewPartSceneObject(std::string_view key) const;
    /// Adds the slots whose names contain the key, those of the parts first.
    void FindSlotTransforms(std::string_view key, std::vector<Engine::Transform*>& slots) const;

    /// Null gives the model its own materials back.
    void SwitchMaterial(const std::shared_ptr<Engine::Material>& replaceMaterial) const;
    void Show() const;
    void Hide() const;
    static void SetLayerRecursively(const Engine::Transform& transform, int layer);

    void OnDestroyed() override;

    Engine::Ref<Engine::SceneObject> otherSceneObject;
    /// Ends with the model.
    Engine::Ref<Engine::SceneObject> pulse;

private:
    void MountParts(AvatarProcessor& body) const;
    void AddOtherObjectToDetailLevels() const;
    void DestroyModel();
    void DestroyClone();
    void EnableCloneAnimators(bool enabled) const;

    int _invisibleLayer = 0;
    /// The root of the unit, of which the clone is a copy.
    Engine::Field<Engine::Transform> _rootParent{this, "_rootParent"};
    Engine::Field<Engine::Transform> _placeRoot{this, "_placeRoot"};
    /// Of the clone below a cutscene's target.
    Engine::Field<Engine::Vector3> _offset{this, "_offset"};
    Engine::Ref<Engine::Transform> _preParent, _cloneView;
    ModelTemplate _rootBody, _otherGO;
    ModelTemplates _staticParts, _dynamicParts;
    Engine::Ref<AvatarProcessor> _processor;
    Engine::Ref<Engine::Transform> _processorTransform;  ///< the root of the model
    std::vector<Engine::Ref<Engine::Animator>> _allAnimator;
    bool _cloneViewInitDone = false;
};
