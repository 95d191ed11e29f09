#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "app/scenes/SceneEntry.h"
#include "base/scene/areas/AreaController.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "core/state/FiniteState.h"
#include "core/types/Stopwatch.h"
#include "events/bus/DeclareEvent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "ui/UIName.h"
#include "ui/binding/InvokeEvents.h"

namespace Engine {
class Camera;
class SequencePlayer;
}  // namespace Engine
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class FullScreenEvent;
class LocalPmCmdEvent;
class MainSceneCameraController;
class MainSceneEntry;
class MainSceneUiController;
class NewbieChapterEvent;
enum class NewbieChapterEventKind;
class PlayerWorldPositionChangedEvent;

/// The home port is set up.
EVENT(MainSceneReadyEvent, (Engine::Ref<::MainSceneEntry>)MainSceneEntry);

/// Sets up the home port on each arrival, plays its opening and its music, and hides it while the player is elsewhere.
/// From the quality Simple on, its ambience, areas and spaces outlive the scene, until the game starts anew.
///
/// The bundle of the change may hold "HideUI" (a UIName that is not opened at the start), "UIName" with "InitData" (a
/// window to open), the two camera events under their keys, "mailBattleID" (a battle report to go back to) and
/// "editorWindowTemplate" (a template to make a copy of).
class MainSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using AreaControllerWrap = Utility::ObjectFieldSaveAsString<::AreaController>;
    using BuildingSpaceControllerWrap = Utility::ObjectFieldSaveAsString<BuildingSpaceController>;
    using EvniromentWrap = Utility::TemplateObjectField;

    enum class MainSceneInitState { None = 0, Init = 1, LoadUi = 2, LoadBuilding = 3, Ready = 4 };

    struct UISceneLoadData : Engine::Record {
        Engine::Field<UIName> uiName{this, "uiName"};
        Engine::Field<bool> showUI{this, "showUI"};  ///< else it only counts for the progress
    };

    static constexpr const char* MoveCameraToBuildingSpaceEventName = "MoveCameraToBuildingSpaceEvent";
    static constexpr const char* MoveCameraToCityWallTowerEvent = "MoveCameraToCityWallTowerEvent";

    Engine::FieldList<UISceneLoadData> loadUiWhenEnterScene{this, "loadUiWhenEnterScene"};
    /// Raised with false when a window covers the screen, and with true when none does.
    BoolInvokeEvent doWhenFullScreenUiShow{this, "doWhenFullScreenUiShow"};
    Engine::Field<MainSceneCameraController> cameraController{this, "cameraController"};
    Engine::Field<AreaControllerWrap> areaControllerWrap{this, "areaControllerWrap"};
    Engine::Field<BuildingSpaceControllerWrap> spaceControllerWrap{this, "spaceControllerWrap"};
    Engine::Field<EvniromentWrap> folkManagerWrap{this, "folkManagerWrap"};  ///< the root of boats and walkers
    /// Its first entry is the music; the second plays when the scene ends.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> soundBank{this, "soundBank"};  ///< that of the tutorial's opening
    // Each holds a sequence player with a camera below it.
    Engine::Field<Utility::TemplateObjectField> defaultStartTemplate{this, "defaultStartTemplate"};
    Engine::Field<Utility::TemplateObjectField> newbieStartTemplate{this, "newbieStartTemplate"};
    Engine::Field<Engine::SceneObject> eventSystem{this, "eventSystem", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> cameraRoot{this, "cameraRoot", Engine::Unset::StaysEmpty};

    // Null until the start-up has made them.
    ::AreaController* AreaController() const { return _areaController; }
    BuildingSpaceController* SpaceController() const { return _spaceController; }
    MainSceneUiController* UiController() const { return _uiController; }
    static Engine::SceneObject* folkManagerObject() { return Shared().folkManagerObject; }

    SceneType CurrentSceneType() const override { return SceneType::MainScene; }
    /// Counts the finished steps in hundredths; 1 only when all is ready.
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    void ShowScene(bool show);
    void OnLeaveScene();

    /// Whether the daily opening is due.
    static bool CheckPlayDefaultCutscene();
    /// Of the audio player. While a chapter's window shows, it waits for its end.
    void PlayBackgroundMusic(int index);

protected:
    void OnAwake() override;
    void OnDestroyFromBase() override;

private:
    /// What lasts as long as the process.
    struct ProcessWide {
        Engine::Ref<::AreaController> s_areaController;
        Engine::Ref<BuildingSpaceController> s_spaceController;
        Engine::Ref<Engine::SceneObject> folkManagerObject;
        bool s_firstRuning = false;  ///< the daily opening has played
        Utility::Scene::ChangeSceneListener restartListener;
    };
    /// An opening on the screen. All of it may go with a change of scenes.
    struct Cutscene {
        Engine::Ref<MainSceneEntry> entry;
        Engine::Ref<Engine::SceneObject> instance;
        Engine::Ref<Engine::SequencePlayer> player;
        float duration;  ///< in seconds
        Engine::Ref<Engine::Camera> cameraBefore;
    };

    static ProcessWide& Shared();
    static void OnSceneChangeStart(SceneType from, SceneType to, const SceneBundle& bundle);
    static bool HasPlayedNewbieStart();

    Engine::Routine Initialze();
    Engine::Routine LoadAmbience();
    static Engine::Routine LoadEnviroment();
    /// Takes the kept one, or makes one.
    template <class Controller>
    Engine::Routine Provide(Utility::ObjectFieldSaveAsString<Controller>& wrap, Engine::Ref<Controller>& kept,
                            Engine::Ref<Controller>& controller);
    Engine::Routine LoadCutscenes();
    void OpenNextWindow(const SceneBundle& bundle);
    void CountWindow();
    void LoadBuildings();
    void OnReady(const SceneBundle& bundle);
    void LogStep(std::string_view label);

    void OnTransitionCloseBefore(SceneType from, SceneType to, const SceneBundle& bundle);
    void OnTransitionCloseAfter(SceneType from, SceneType to, const SceneBundle& bundle);
    void OnFullScreen(const FullScreenEvent& event);
    void OnPlayerWorldPositionChanged(const PlayerWorldPositionChangedEvent& event);
    void OnMainUIOnly();

    // MainSceneEntryOpening.cpp
    void LoadVideoEndCheck();
    void PlayNewbieStart();
    void PlayDefaultStart();
    /// Takes the screen for it; nothing when it cannot play.
    std::optional<Cutscene> BeginCutscene(const Utility::TemplateObjectField& opening);
    static Engine::Routine DoPlay(Cutscene cutscene);
    /// Lets the remaining buildings load.
    void LiftLoadDelay();
    void OnNewbieChapterUIPlay(const NewbieChapterEvent& event);
    void OnChangeCutscene(const LocalPmCmdEvent& command);
    void OnClearCutscene();

    Engine::Ref<::AreaController> _areaController;
    Engine::Ref<BuildingSpaceController> _spaceController;
    Engine::Ref<MainSceneUiController> _uiController;
    Utility::FiniteState<MainSceneInitState> _initState{MainSceneInitState::None};
    int _loadingCount = 0;
    int _loadingTemp = 0;  ///< the count before the buildings
    bool _isInitialized = false;
    bool _isLoading = false;  ///< a window is on its way
    std::size_t _loadingUiIndex = 0;
    std::optional<NewbieChapterEventKind> _newbieChapterEvnet;
    std::vector<int> _postponeAudioPlayerID;
    Utility::Scene::ChangeSceneListener _listener;
    Core::Stopwatch InitProcessTimer;
};
