#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "resources/loading/WaitForMultipleObjectAction.h"

namespace Engine {
class Animator;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class BuildingSpaceInfo;
class CutsceneShowEvent;
struct InstantiateSetting;
class MainSceneCameraController;
class MoveCameraToAreaEvent;
class OnConnectionStateChangeEvent;
class OnSpaceInfoChanged;
class WindingShipController;

/// Shows each area of the home port as locked, unlockable or unlocked, also while it is hidden. A tap on the marker of
/// an unlockable one begins a short scene, at whose end the server is asked to unlock it; however that scene ends,
/// input and HUD come back exactly once.
class AreaController : public BaseComponent {
public:
    using UnlockAnim = Utility::TemplateObjectField;
    using AreaBaseWrap = Utility::TemplateObjectField;
    using ShipWrap = Utility::TemplateObjectField;
    using ObjectField = Engine::Field<Engine::SceneObject>;

    struct AreaSetting : Engine::Record, Engine::Tracked {
        Engine::Field<int> areaId{this, "areaId"};
        ObjectField basePos{this, "basePos", Engine::Unset::StaysEmpty};
        Engine::Field<AreaBaseWrap> areaBaseWrap{this, "areaBaseWrap"};  ///< its scenery once it is unlocked, if any
        ObjectField unlockAnimPos{this, "unlockAnimPos", Engine::Unset::StaysEmpty};
        ObjectField cameraPos{this, "cameraPos", Engine::Unset::StaysEmpty};  ///< from where the camera sees it
        // The ships that come to unlock it: an animator and a place for each. The camera follows the first.
        Engine::Field<ShipWrap> shipTemplate{this, "shipTemplate"};
        Engine::FieldList<Engine::Animator> shipAnims{this, "shipAnims"};
        Engine::FieldList<Engine::SceneObject> shipPosition{this, "shipPosition"};
        ObjectField Trees{this, "Trees", Engine::Unset::StaysEmpty};  ///< until it has its scenery

        Engine::Ref<Engine::SceneObject> areaBase, unlockAnim;
        std::shared_ptr<InstantiateSetting> queuedBase;
        std::vector<Engine::Ref<WindingShipController>> windingControllers;
        std::vector<Engine::Ref<Engine::SceneObject>> ships;
    };
    /// Trees that give way when a building reaches the level.
    struct SectionLevelSetting : Engine::Record {
        Engine::Field<int> level{this, "level"};
        ObjectField treeObject{this, "treeObject", Engine::Unset::StaysEmpty};
    };
    struct SectionSetting : Engine::Record {
        Engine::Field<std::string> sectionName{this, "sectionName"};
        Engine::Field<int> spaceID{this, "spaceID"};
        Engine::FieldList<SectionLevelSetting> sectionTrees{this, "sectionTrees"};
    };

    /// Seconds for which the marker's last animation is waited for.
    static constexpr double MarkerPatience = 5;

    Engine::Field<MainSceneCameraController> cameraController{this, "cameraController", Engine::Unset::StaysEmpty};
    Engine::FieldList<AreaSetting> areaSettings{this, "areaSettings"};
    Engine::Field<UnlockAnim> unlockAnimTemplate{this, "unlockAnimTemplate"};
    Engine::Field<float> unlockDelay1{this, "unlockDelay1"}, unlockDelay2{this, "unlockDelay2"};
    Engine::Field<float> unlockDelay3{this, "unlockDelay3"};  ///< seconds for which the camera follows the ship
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> unlockShipMove{this, "unlockShipMove",
                                                                         Engine::Unset::StaysEmpty};
    Engine::FieldList<SectionSetting> sections{this, "sections"};

    /// Ends when all templates are loaded and the areas are shown.
    Engine::Routine Initialize();
    /// With the effect a new area rises at once; without, it takes its turn.
    void RefreshArea(const std::vector<int>& unlockableAreaIds, bool playAreaEffect);
    /// The trees around it.
    void OnReceiveSpaceInfo(const BuildingSpaceInfo* spaceInfo);
    /// Acts once.
    void RecordShipPosition();

    void OnUnlockClick(int areaId);
    void OnUnlockAnimEnd(int areaId);

    void OnStart() override;

protected:
    void OnDisableFromBase() override { StopUnlocking(); }
    void OnDestroyFromBase() override;

private:
    Engine::Routine WaitRefreshArea();
    void Refresh(bool playAreaEffect);
    void ShowMarker(AreaSetting& area);
    void ShowBase(AreaSetting& area, bool playAreaEffect);
    static void TakeBase(AreaSetting& area, Engine::SceneObject& base, bool playAreaEffect);
    static void StopShips(AreaSetting& area);
    /// Null when there is none.
    AreaSetting* FindArea(int areaId);

    void OnUnlockableAreaChanged();
    void OnUnlockArea();
    void OnMoveCameraToArea(const MoveCameraToAreaEvent& event);
    void OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event);
    void OnCutscene(const CutsceneShowEvent& event);

    // AreaControllerUnlock.cpp
    void OnConnectionStateChanged(const OnConnectionStateChangeEvent& event);
    Engine::Routine DoUnlock(int areaId);
    Engine::Routine SendShips(AreaSetting& area);
    Engine::Routine FollowShip(Engine::Ref<Engine::Animator> lead);
    Engine::Routine EndMarker(AreaSetting& area);
    void StopUnlocking();
    void HoldInput(bool hold);
    void HoldHud(bool hold);

    bool _waitingAnimator = false;
    bool _hideUnlockEffect = false;  ///< during a cutscene
    bool _isLoaded = false;
    Engine::RoutineHandle _unlockRoutine;
    bool _holdsInput = false, _holdsHud = false;
    std::vector<Engine::Vector3> _originalShipPos;  ///< of each area's first ship
    Utility::WaitForMultipleObjectAction multipleWaitingQueue{"AreaControllerBase"};
};
