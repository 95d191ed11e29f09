#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "app/scenes/SceneEntry.h"
#include "battle/driver/core/BattleModuleClientDriver.h"
#include "battle/scene/IUpdateEntry.h"
#include "battle/scene/entry/BattleCloseups.h"
#include "battle/scene/entry/BattleFight.h"
#include "battle/scene/entry/BattleLoading.h"
#include "battle/scene/entry/BattlePlanning.h"
#include "battle/scene/entry/BattleResults.h"
#include "battle/scene/entry/BattleUnitViews.h"
#include "core/config/BattleSetting.h"
#include "core/state/FiniteState.h"
#include "engine/template/Event.h"

namespace BattleField {
class BattleCameraModule;
}
namespace Engine {
class Template;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class BattleSceneEvent;
class CameraController;
class CameraModeController;
class SceneObjectSwitch;
class StageBattleInputModule;
class StageSpotLightController;

/// Runs the battle that the player plays or watches: it loads the battlefield, gives the units their views, steps the
/// simulation and leads through stories and results back to where the player came from.
///
/// What kind of battle it is depends on the bundle of the scene change alone:
/// - a stage that the player fights ("BattleType" is Stage, with "StageId", "RandomSeed" and "BattleId"),
/// - a battle that the server has computed ("AllArmyList", the names and pictures of both sides, and of the
///   report's reader "ReaderCamp" and "WinOrLose"),
/// - a fight of the tutorial ("BattleType" is Perform, with "AllArmyList" and a "Callback" for its end),
/// - a run of the designers' simulator ("SimulateEditor").
///
/// Each phase is an object with members of its own; the entry leads from one to the next.
///
/// The views only show. A battle in this scene takes the same course as one without it.
class BattleSceneEntry : public Utility::Scene::SceneEntry, public BattleField::IUpdateEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using Units = GameLogic::BattleModuleDriver::UnitList;
    using Armies = BattleLoading::Armies;
    using OnBattleUpdateEvent = Engine::Event<float>;

    using BattleState = ::BattleState;
    /// The moments at which the tutorial may tell a story. Its tables know them by their numbers.
    NESTED_NAMED_ENUM(StoryTiming, BeforeAerial = 1, BattleBegin = 2, BeforeShowResult = 3, OnAerialStart = 4,
                      BeforeShowResultAndPlayerWin = 5, BeforeShowResultAndPlayerLose = 6);

    using BattleModule = GameLogic::BattleModule;

    /// For developers: the skills of a stage cost nothing.
    static inline bool UNLIMIT_TACTICS_POINT = false;

    Engine::Field<std::shared_ptr<Utility::BattleField::BattleSetting>> battleSetting{this, "battleSetting"};
    /// Its first entry is the music.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> bgAudioPlayer{this, "bgAudioPlayer",
                                                                        Engine::Unset::StaysEmpty};
    Engine::Field<BattleField::BattleCameraModule> cameraModule{this, "cameraModule"};
    Engine::Field<CameraController> camController{this, "camController"};
    Engine::Field<CameraModeController> _camModeController{this, "_camModeController"};
    Engine::Field<StageSpotLightController> _stageSpotLightController{this, "_stageSpotLightController"};
    Engine::Event<> onbattleFinish{this, "onbattleFinish"};
    OnBattleUpdateEvent onUpdate{this, "onUpdate"};
    // The pace of battles between players and of stages. One that the server has computed or will check takes the same
    // course only at the server's.
    Engine::Field<int> pvpFps{this, "pvpFps", 30};
    Engine::Field<int> pvpAithink{this, "pvpAithink", 10};
    Engine::Field<int> pveFps{this, "pveFps", 30};
    Engine::Field<int> pveAithink{this, "pveAithink", 10};

    SceneType CurrentSceneType() const override { return SceneType::BattleScene; }
    /// Counts the finished steps in hundredths; 1 when the battle can begin, or will not.
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    void OnFrame() override;

    using BaseComponent::StartTask;
    /// The first step of the loading.
    void SetUp(const SceneBundle& bundle);

    bool IsBattling() const;
    int GetRemainingTime() const;  ///< in seconds
    int GetStageId() const;        ///< -1 without a stage
    std::uint64_t AddUpdateFunc(UpdateFunc update) override;
    void RemoveUpdateFunc(std::uint64_t id) override;

    // The battle. Without one there are no units, and all numbers are 0.
    std::int64_t GetBattleId() const;
    int GetBattleModuleElapsedFrame() const;
    BattleModule::FightingForce GetCurrentForce() const;
    /// Replaces the list.
    void GetAllUnits(Units& units) const;
    /// Null when there is none of this index.
    GameLogic::IUnit* GetUnitByIndex(int index) const;
    /// Gives the objects of the units back and ends the simulation.
    void DisposeBattleModule();

protected:
    void OnAwake() override {}
    void OnDestroyFromBase() override;

private:
    /// What _inputModuleSwitch switches on.
    enum class InputModule { None = 0, AerialView = 1, Stage = 2 };

    void SetUpSimulator();
    void SetUpDriver();
    void ListenToScenes();
    void ListenToBattle();
    void LeaveAfterFailure();
    /// Answers whether the frame goes on to the objects and the camera.
    bool RunState(BattleState state, bool isEntering);
    void BeginBattle();
    void OpenBattle();
    void BeginAerialView();
    void PlanBattle(bool isEntering);
    void BeginFight();
    void Fight();
    void TellEnding();
    bool WatchMainTarget(bool isEntering);
    /// Answers whether the tutorial tells a story, which `onEnd` follows. Without one it follows at once, if so wished.
    bool PlayStory(StoryTiming timing, const Engine::Callback<void()>& onEnd, bool invokeEndEvent = true);
    void SwitchInput(InputModule module);
    void UpdateCamController();
    void OnBattleSceneEvent(const BattleSceneEvent& event);

    Engine::Field<SceneObjectSwitch> _inputModuleSwitch{this, "_inputModuleSwitch"};
    Engine::Field<StageBattleInputModule> _stageBattleInputModule{this, "_stageBattleInputModule"};

    Utility::FiniteState<BattleState> _battleState{BattleState::None};
    Utility::Scene::ChangeSceneListener _listener;
    SceneBundle _bundles;
    SceneType _fromSceneType = SceneType::MainScene;  ///< where the player goes afterwards
    Engine::Callback<void()> _callback;
    bool _isSimulator = false;
    std::shared_ptr<Engine::Template> _simulatorEditorTemplate;
    GameLogic::Lent<GameLogic::BattleModuleClientDriver> _battleModuleDriver;
    std::uint64_t _playerSelfId = 1;
    GameLogic::CampType _mainPlayerCamp = GameLogic::CampType::Defender;
    Engine::Ref<Engine::SceneObject> environmentModel;

    const BattlePhase _phase{*this,
                             _bundles,
                             _fromSceneType,
                             _isSimulator,
                             _simulatorEditorTemplate,
                             _battleState,
                             _battleModuleDriver,
                             _playerSelfId,
                             _mainPlayerCamp,
                             environmentModel};
    BattleUnitViews _views;
    BattleFight _fight{_phase};
    BattleCloseups _closeups{_phase, _fight};
    BattleLoading _loading{_phase, _closeups};
    BattleResults _results{_phase, _fight, _closeups};
    BattlePlanning _planning{_phase, _fight, _results};
};
