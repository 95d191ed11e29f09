#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/scenes/SceneEntry.h"
#include "battle/driver/core/BattleModuleClientDriver.h"
#include "battle/scene/IUpdateEntry.h"
#include "battle/scene/camera/CutsceneBattleData.h"
#include "core/config/BattleSetting.h"
#include "core/state/FiniteState.h"
#include "core/types/Stopwatch.h"
#include "engine/template/Event.h"
#include "events/properties/SubscribableField.h"
#include "services/time/ITimeGroup.h"

namespace BattleField {
class BattleCameraModule;
}
namespace Engine {
class Template;
}
namespace GameLogic {
class ClientUnitCreateEvent;
}
namespace TableManager {
class CutsceneIndexSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class BattleSceneEvent;
class BattleUnitEvent;
class BlockCutsceneEvent;
class CameraController;
class CameraModeController;
class CutsceneQueueData;
class ModuleEventPasser;
class SceneObjectSwitch;
class StageBattleInputModule;
class StageSpotLightController;
class SwitchCutsceneEvent;
class UserInputEvent;
struct PVEResultInitData;

/// Runs the battle that the player plays or watches: it loads the battlefield, gives the units their views, steps the
/// simulation and leads through stories and results back to where the player came from.
///
/// What kind of battle it is depends on the bundle of the scene change alone:
/// - a stage that the player fights ("BattleType" is Stage, with "StageId", "RandomSeed" and "BattleId"),
/// - a battle that the server has computed ("AllArmyList", the names and pictures of both sides, "WinOrLose"),
/// - a fight of the tutorial ("BattleType" is Perform, with "AllArmyList" and a "Callback" for its end),
/// - a run of the designers' simulator ("SimulateEditor").
///
/// The views only show. A battle in this scene takes the same course as one without it.
class BattleSceneEntry : public Utility::Scene::SceneEntry, public BattleField::IUpdateEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using Units = GameLogic::BattleModuleDriver::UnitList;
    using Armies = std::vector<std::shared_ptr<Wire::AllArmy>>;
    using OnBattleUpdateEvent = Engine::Event<float>;

    NESTED_NAMED_ENUM(BattleState, None = 0, InitBattle = 1, BeginStory = 2, AerialViewStory = 3, AerialView = 4,
                      StartBattle = 5, BattleTutorial = 6, Battling = 7, EndStory = 8, CloseupCamera = 9,
                      MainTargetExplosion = 10, ShowResult = 11, WaitForResponse = 12, BattleFinish = 13);
    NESTED_NAMED_ENUM(BattleInitState, Init = 0, LoadUnitSetting = 1, LoadResource = 2, PrepareData = 3,
                      CreateSceneObject = 4);
    /// The moments at which the tutorial may tell a story. Its tables know them by their numbers.
    NESTED_NAMED_ENUM(StoryTiming, BeforeAerial = 1, BattleBegin = 2, BeforeShowResult = 3, OnAerialStart = 4,
                      BeforeShowResultAndPlayerWin = 5, BeforeShowResultAndPlayerLose = 6);

    using BattleModule = GameLogic::BattleModule;

    static constexpr const char* BattleFieldTimeGroup = "BattleFieldTimeGroup";
    /// For developers: the skills of a stage cost nothing.
    static inline bool UNLIMIT_TACTICS_POINT = false;

    Engine::Field<std::shared_ptr<Utility::BattleField::BattleSetting>> battleSetting{this, "battleSetting"};
    /// Its first entry is the music.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> bgAudioPlayer{this, "bgAudioPlayer",
                                                                        Engine::Unset::StaysEmpty};
    Engine::Field<BattleField::BattleCameraModule> cameraModule{this, "cameraModule"};
    Engine::Field<CameraController> camController{this, "camController"};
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
    using UnitPair = GameLogic::BattleModuleDriver::UnitPair;
    /// What _inputModuleSwitch switches on.
    enum class InputModule { None = 0, AerialView = 1, Stage = 2 };
    /// An order of the player, whose unit may have ended when its turn comes.
    struct CachedInput {
        GameLogic::UserInputData data;
        GameLogic::Handle<GameLogic::IUnit> target;
    };

    // BattleSceneEntry.cpp: set-up, state machine, time and input.
    void SetUp(const SceneBundle& bundle);
    void SetUpSimulator();
    void SetUpDriver();
    void ListenToScenes();
    void ListenToBattle();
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
    const StaticBattleInfo& Battlefield() const { return *_battleModuleDriver->StaticData(); }
    float BattleStep() const;
    void UpdateBattle(float step);
    void UpdateFinishedBattle();
    void UpdateCountdown();
    void UpdateFightForceChange();
    void UpdateTacticsPoint(bool check);
    void SwitchInput(InputModule module);
    void OnUserInput(const UserInputEvent& event);
    void HandUserInput();

    // BattleSceneEntryLoading.cpp
    void RunInitStep(const SceneBundle& bundle);
    void FinishStep(std::string_view name, BattleInitState next);
    /// And starts the timer again.
    static void LogTime(std::string_view name, Core::Stopwatch& timer);
    Engine::Routine OrGiveUp(Engine::Routine loading);
    void GiveUpLoading(std::string_view reason);
    void LeaveAfterFailure();
    std::string FilePath(const char* key, std::string_view ofPlayerBattles) const;
    Engine::Routine DoLoadUnitSetting();
    Engine::Routine DoLoadTerrain(std::string path);
    Engine::Routine DoLoadBattleSceneNavData();
    void RequestData(const Armies* armies);
    bool OnRecvResponse();
    Engine::Routine LoadPVPStaticObjects();

    // BattleSceneEntryWarmUp.cpp
    Engine::Routine DoLoadUnitTemplate();
    void DoCreateCachedTemplate();
    void WarmUpUnits(const std::vector<UnitPair>& pairs);
    void PreloadEffects();
    void EffectPreloadDone();
    void PreloadShips(const std::vector<UnitPair>& pairs);
    void DoCheckAvatarLoadDone();

    // BattleSceneEntryUnits.cpp
    void CreateBattleUnit();
    void OnClientUnitCreateEvent(GameLogic::ClientUnitCreateEvent& event);
    void OnClientUnitCreateEvent_Pass(const ModuleEventPasser& passer);
    void DoClientUnitCreate(const GameLogic::ClientUnitCreateEvent& event);

    // BattleSceneEntryCutscenes.cpp
    void GetNeededCutsceneResource(const Armies& armies);
    /// Null when there is none.
    static const TableManager::CutsceneIndexSetting* GetCutsceneIndexByShipAndWeapon(int shipId, int weaponId);
    Engine::Routine DoLoadCutsceneTemplate();
    void OnRecvSwitchCutscene(const SwitchCutsceneEvent& event);
    void OnRecvBlockCutscene(const BlockCutsceneEvent& event);
    void OnBattleUnitEvent(const BattleUnitEvent& event);
    void DropCutscene();
    void SwitchToCloseupCamera();
    void ShowScenery(bool show);
    void PlayCutscene();
    void PlayNextCutsceneQueue();
    void EndCutscene();
    void LeaveCutscene();

    // BattleSceneEntryCamera.cpp
    void InitCameraModule();
    void ResetCamStartPoint();
    void ChangeCameraMode(int mapSize);
    void UpdateCamController();

    // BattleSceneEntryWindows.cpp
    void InitUI();
    void ShowBattleUI();
    void ChooseMainCamp(const Units& units, std::uint64_t mainPlayerId);
    void ShowStageBattleUI();
    void ShowBattleResult();
    void OnVictoryClosed();

    // BattleSceneEntryResults.cpp
    void DoBattleFinish(GameLogic::BattleResult result);
    void TransitToShowResult();
    void RequestBattleResult();
    /// Answers whether the window has opened in this frame.
    bool ShowStageResult();
    void OnBattleSceneEvent(const BattleSceneEvent& event);
    void StartStage(const BattleSceneEvent& event);
    void TakeStageResult(const BattleSceneEvent& event);
    void OnBattleResponseError();
    void GoToStageMenu();
    void OnLogEvent(int frameCount, const std::shared_ptr<GameLogic::Simulator::EventLog>& log);
    void WriteAllFile();
    void CloseLog();

    Engine::Field<CameraModeController> _camModeController{this, "_camModeController"};
    Engine::Field<SceneObjectSwitch> _inputModuleSwitch{this, "_inputModuleSwitch"};
    Engine::Field<StageBattleInputModule> _stageBattleInputModule{this, "_stageBattleInputModule"};
    Engine::Field<StageSpotLightController> _stageSpotLightController{this, "_stageSpotLightController"};

    Utility::FiniteState<BattleState> _battleState{BattleState::None};
    Utility::FiniteState<BattleInitState> _initState{BattleInitState::Init};
    Utility::Scene::ChangeSceneListener _listener;
    Utility::Time::ITimeGroup::Ptr _timeGroup;
    SceneBundle _bundles;
    SceneType _fromSceneType = SceneType::MainScene;  ///< where the player goes afterwards
    Engine::Callback<void()> _callback;
    bool _isSimulator = false;
    std::shared_ptr<Engine::Template> _simulatorEditorTemplate;

    // Loading.
    Core::Stopwatch initProcessTimer;
    int _loadingCount = 0;
    bool _hasFailedToLoad = false;
    bool isLoadUnitSetting = false, _navLoadFinish = false;
    bool _unitTemplateLoadFinish = false, _effectPreloadFinish = false, _cutsceneLoadFinish = false;
    int _totalEffectCount = 0, _totalShipDataCount = 0;  ///< still on their way
    std::vector<std::string> _cachedEffectPath;          ///< as often as there may be a player for it
    std::string _formationData, _navMeshData, _loadingStageName;
    Engine::Ref<Engine::SceneObject> environmentModel;

    // The battle.
    GameLogic::Lent<GameLogic::BattleModuleClientDriver> _battleModuleDriver;
    bool _isServerInstanceMode = false;
    int _battleInfoResult = 0;
    std::shared_ptr<BattleInfoResponse> _battleInfo = std::make_shared<BattleInfoResponse>();
    Armies _updateDatas;  ///< of its later rounds
    std::uint64_t _playerSelfId = 1;
    GameLogic::CampType _mainPlayerCamp = GameLogic::CampType::Defender;
    std::deque<CachedInput> _cachedUserInput;
    std::vector<BattleModule::ModifyData> _modifyPlayer;
    std::vector<std::shared_ptr<GameLogic::Simulator::EventLog>> _allLogs;
    float _updateForceDuration = 0;  ///< real seconds since the last update

    // Close-ups.
    std::set<int> _needCutscene;  ///< the resources of those that may play
    bool _cameraBlock = false;    ///< the big map is open
    // The one that is chosen or plays.
    std::shared_ptr<CutsceneQueueData> _currentCutsceneData;
    BattleField::CutsceneBattleData _cutsceneData;
    std::size_t _nextCutsceneIndex = 0;
    float _cutsceneDelaySecond = 0;  ///< how long the shot takes
    bool _isPlayingCutscene = false;

    // Its end.
    bool _isTriggerFinish = false;
    GameLogic::BattleResult _battleResult = GameLogic::BattleResult::Attacker;
    std::optional<bool> _reportResult;  ///< what a report says of it
    bool _waitForStageInit = false;     ///< the server has accepted the fleet
    bool _isResultRequested = false, _hasShowStageResult = false;
    std::shared_ptr<PVEResultInitData> _serverResponse;

    CommonUtility::EventSystem::SubscribableField<int> _tacticsPoint, _attackerForce, _defenderForce,
        _attackerDynamicForce, _defenderDynamicForce, _defenderBaseDynamicForce;
    CommonUtility::EventSystem::SubscribableField<float> _elapsedTime;
    CommonUtility::EventSystem::SubscribableField<std::string> _remainTime;
};
