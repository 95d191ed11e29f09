#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/scene/buildings/BuildingObjectSetting.h"
#include "base/scene/buildings/BuildingState.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class BuildingStateObject;
class EffectPlayer;
class WindingShipController;

/// Stands on the root of a building's model and shows it in a state: drives its state objects, plays its effects, and
/// sends its boats out or calls them back. A state that is set, or cut short, while the model is inactive is shown from
/// its start when the model comes back.
class BuildingStateController : public Engine::Component {
public:
    static constexpr int instantiateCountPerFrame_sub = 1;
    static constexpr int instantiateCountPerFrame_tree = 50;
    static constexpr int instantiateCountPerFrame_other = 10;

    Engine::Field<Engine::SceneObject> mainBuilding{this, "mainBuilding", Engine::Unset::StaysEmpty};
    /// Without one of its own the model uses that of the place on which it stands.
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};
    // Ids of that player's effects.
    Engine::Field<std::string> finalEffect{this, "finalEffect"};        ///< after a level-up
    Engine::Field<std::string> buildingEffect{this, "buildingEffect"};  ///< while a job runs
    Engine::Field<std::string> destroyEffect{this, "destroyEffect"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    /// The dressing, which is made over several frames below the three anchors.
    Engine::Field<std::shared_ptr<BuildingObjectSetting>> buildingObjectsSetting{this, "buildingObjectsSetting"};
    Engine::Field<Engine::Transform> subBuildingAnchor{this, "subBuildingAnchor", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> treeAnchor{this, "treeAnchor", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> otherAnchor{this, "otherAnchor", Engine::Unset::StaysEmpty};

    /// Throws std::out_of_range for a value that is no state.
    void SetState(BuildingState state);
    void SetToBuilding();
    void SetToLevelUp();
    void SetToIdle();
    void SetToPreview();
    /// At the end the model's object is inactive.
    void SetToDestroy();
    void SetToUpgrading();
    BuildingState CurrentState() const { return _curState; }

    /// Acts once.
    void Initialize();
    /// Takes the children "Sub", "Tree" and "Other".
    void SetAnchors();

    void OnStart() override { Initialize(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    using Batch = std::shared_ptr<InstantiateSetting>;

    void Adopt(BuildingStateObject* stateObject);
    void CreateDressing();
    /// Null, and finished, when there is nothing to make.
    Batch Enqueue(const Engine::FieldList<PlacedTemplate>& parts, Engine::Transform* anchor, int perFrame, int priority,
                  bool& isFinished);

    Engine::Routine ShowState();
    Engine::Routine WaitForStateObjects();
    void SendShips(bool send);
    void PlayBuildingEffect();
    void PlayDestroyEffect();
    Engine::SceneObject& EffectTarget() const;

    bool _initialized = false;
    Engine::RoutineHandle _stateRoutine;
    int _finalEffectKey = 0, _buildingEffectKey = 0, _destroyEffectKey = 0;
    std::vector<Engine::Ref<BuildingStateObject>> stateObjs;
    std::vector<Engine::Ref<WindingShipController>> _windingControllers;
    bool _isDirty = false;  ///< the state is not shown to its end
    BuildingState _curState = BuildingState::Building;
    bool isSubInstantiateFinish = false, isTreeInstantiateFinish = false, isOtherInstantiateFinish = false;
    Batch subbuildingRecorderSetting, treeRecorderSetting, otherRecorderSetting;
};
