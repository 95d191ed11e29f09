#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/scene/buildings/BuildingState.h"
#include "engine/loop/Routine.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "services/audio/AudioEventData.h"

namespace Engine {
class Renderer;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class EffectPlayer;
class EffectTemplateHolder;

/// Gives the renderers below it the look of a state: their own materials, the empty one of a building that is not there
/// yet, or a dissolve with which it comes or goes.
class BuildingStateObject : public Engine::Component {
public:
    using MaterialPtr = std::shared_ptr<Engine::Material>;
    NESTED_NAMED_ENUM(ObjectType, Main = 0, Sub = 1);

    BuildingStateObject();

    // Times are seconds.
    Engine::Field<ObjectType> objectType{this, "objectType"};
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<float> buildingDelay{this, "buildingDelay"};  ///< before a level-up begins
    Engine::Field<float> buildingUpEffectDelay{this, "buildingUpEffectDelay"};
    Engine::Field<std::string> buildingUpEffect{this, "buildingUpEffect"};
    Engine::Field<float> completeEffectDelay{this, "completeEffectDelay"};
    Engine::Field<std::string> completeEffect{this, "completeEffect"};
    Engine::Field<float> dissovleDuration{this, "dissovleDuration"};
    Engine::Field<Utility::Audio::AudioEventData> dissobleAudioId{this, "dissobleAudioId"};
    Engine::Field<float> idleObjShowDelay{this, "idleObjShowDelay"};  ///< after the dissolve
    /// Shown only while the building works.
    Engine::FieldList<Engine::SceneObject> idleObjs{this, "idleObjs"};
    Engine::Field<MaterialPtr> emptyMaterial{this, "emptyMaterial"};
    /// These keep their materials in the empty look.
    Engine::FieldList<Engine::Renderer> staticRenderers{this, "staticRenderers"};

    /// Ends what the state before was still doing.
    void SetState(BuildingState state);
    void SetToBuilding();
    void SetToLevelUp();
    void SetToIdle();
    void SetToPreview();
    void SetToDestroy();
    void SetToUpgrading();
    /// Until the look of the state is complete.
    bool IsChanging() const { return _isChanging; }

    /// Acts once.
    void Initialize();
    /// Takes the renderers that are active now, with their materials.
    void LinkRenderers();
    bool HasStaticRenderer(const Engine::Renderer& renderer) const;
    void SetMaterailsEmpty();
    void SetMaterialsOriginal();
    void ClearEffect();
    /// Null for what is no material of a building.
    MaterialPtr CreateDissolveMaterial(const MaterialPtr& material) const;
    /// Runs towards 1, all there, or 0, all gone. Renderers that cannot dissolve are hidden.
    Engine::Routine SetDissolveMaterials(float targetPercentage);
    void OnVFXObjectReady();

    void OnEnabled() override;

private:
    /// A renderer and where its slots begin in the lists of materials.
    struct Target {
        Engine::Ref<Engine::Renderer> renderer;
        std::size_t firstSlot, slotCount;
    };

    Engine::Routine DoLevelUp();
    Engine::Routine DoDestroy();
    void PutOn(const std::vector<MaterialPtr>& materials);
    void SetDissolve(float percentage);
    void EnableRenderers(bool enabled);
    void ShowIdleObjects(bool shown);

    Engine::Ref<EffectTemplateHolder> _vfxHolder;
    BuildingState currentState = BuildingState::Building;
    std::vector<Target> targetRenderers;
    std::vector<MaterialPtr> _originalMaterials, _dissolveMaterials;
    int _buildingUpEffectKey = -1, _completeEffectKey = -1;
    bool _initialized = false;
    float _dissovleDuration = 0;  ///< of the running dissolve, so far
    Engine::RoutineHandle _routine;
    bool _isChanging = false;
};
