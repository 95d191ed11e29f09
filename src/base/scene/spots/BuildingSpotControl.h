#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/input/Finger.h"
#include "engine/loop/Routine.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Engine {
class BoxCollider;
class MeshRenderer;
}  // namespace Engine
class BuildingSpotFocusUi;

/// A place for a building, for scenes that do without the server and the building subsystem. A tap brings the camera
/// and a panel, whose buttons build, destroy and unlock it; building spreads to the linked spots. Whatever is not set
/// is skipped.
class BuildingSpotControl : public Engine::Component {
    template <class T>
    using Field = Engine::Field<T>;
    using TemplatePtr = std::shared_ptr<Engine::Template>;
    static constexpr Engine::Unset Optional = Engine::Unset::StaysEmpty;

public:
    enum class BuildingState { None = 0, Empty = 1, Building = 2, Built = 3, Locked = 4, Destroying = 5 };
    /// A sub spot follows its main one.
    enum class BuildingType { Main = 0, Sub = 1 };

    // Times are in seconds.
    struct BuildingAnimParam : Engine::Record {
        Field<float> startConstructionTime{this, "startConstructionTime"};
        Field<float> waitConstructionTime{this, "waitConstructionTime", 1};
    };
    struct EffectPlayData : Engine::Record {
        Field<TemplatePtr> effect{this, "effect"};
        Field<float> delayedTime{this, "delayedTime"};
    };
    struct BuildingSpotChildLink : Engine::Record {
        Field<BuildingSpotControl> child{this, "child", Optional};
        Field<float> delayedInvokeTime{this, "delayedInvokeTime"};  ///< after this spot is built
    };

    Field<int> buildID{this, "buildID"};  ///< the manager finds it by this, from 1 on
    Field<BuildingType> buildType{this, "buildType"};
    Field<Engine::SceneObject> buildingObject{this, "buildingObject", Optional};
    /// The foundation; a main spot without one makes it from the template.
    Field<Engine::SceneObject> buildingBaseObject{this, "buildingBaseObject", Optional};
    Field<Engine::BoxCollider> hitBox{this, "hitBox", Optional};
    /// Where the camera's root goes while the spot has the focus.
    Field<Engine::Transform> ZoomInSpot{this, "ZoomInSpot", Optional};
    Field<BuildingAnimParam> ConstructionAnim{this, "ConstructionAnim"};
    Field<TemplatePtr> buildingBaseTemplate{this, "buildingBaseTemplate"};
    Field<int> buildingBaseRotateAngle{this, "buildingBaseRotateAngle"};
    Field<std::shared_ptr<Engine::Material>> emptyMaterial{this, "emptyMaterial"};  ///< of the unfinished building
    Field<TemplatePtr> buildingEffect{this, "buildingEffect"};
    Field<TemplatePtr> completeEffect{this, "completeEffect"};
    Field<EffectPlayData> finalEffect{this, "finalEffect"};
    Field<BuildingSpotFocusUi> buildingGUI{this, "buildingGUI", Optional};
    Engine::FieldList<BuildingSpotChildLink> childLinks{this, "childLinks"};
    // Seen only once it is built.
    Engine::FieldList<Engine::SceneObject> buildingVFXs{this, "buildingVFXs"};
    Engine::FieldList<Engine::SceneObject> unlockArea{this, "unlockArea"};
    Field<bool> isLocker{this, "isLocker"};  ///< it begins locked

    /// It has the focus, and its panel is up.
    bool IsLooking() const { return _isLooking; }
    BuildingState CurrentState() const { return _currentState; }
    BuildingState LastState() const { return _lastState; }
    /// Another state is told to the manager's listeners.
    void SetCurrentState(BuildingState state);
    /// Back to the state in which it begins; nobody is told.
    void UpdateBuildingState();
    /// Shows the state, which is set first if one is given.
    void UpdateBuildingRenderingMode(std::optional<BuildingState> newState, bool includingChildLinks);
    /// For authors: makes this and the linked spots their own buildings, with the looks of the other spot.
    void InitializeSpotData(BuildingType type, const BuildingSpotControl& templateSpot);

    /// The scene binds it to the tap area.
    void OnFingerTap(const Engine::FingerPtr& finger);
    void ShowUI(const Engine::FingerPtr& finger);
    void HideUI();
    void UnFocus();

    void OnActionBuild();
    void OnActionDestroy();
    /// Builds it as well.
    void Unlock();
    void Lock();

    void OnStart() override;
    void OnDestroyed() override;

private:
    struct BuildingMaterialCache {
        Engine::Ref<Engine::MeshRenderer> renderer;
        std::vector<std::shared_ptr<Engine::Material>> matsMeshes, matsIncomplete;
    };

    void CacheMaterials();
    void ChangeToIncompleteMaterials();
    void RestoreObjectMaterial();
    void ShowBuildingObjects(bool building, bool base);
    void UpdateVFXState();

    void StartConstruction(float delay);
    /// That of the linked spots as well.
    void StopConstruction();
    Engine::Routine AnimateBuildingConstruction(float delay);
    /// The effect ends this long after its particles are emitted.
    void PlayOnce(const TemplatePtr& effect, float linger);

    bool _isLooking = false;
    BuildingState _currentState = BuildingState::None, _lastState = BuildingState::None;
    std::vector<BuildingMaterialCache> buildingCache;
    Engine::RoutineHandle _executeRoutine;
};
