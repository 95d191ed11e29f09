/*
 * Takes a battle from a freshly opened scene to the point where it can be played, a little in each
 * frame. Step drives a state machine through Init, LoadUnitSetting, PrepareData, LoadResource and
 * CreateSceneObject; the steps that load start coroutines on the entry and then poll the members
 * which those set. The armies of the bundle, if there are any, are put into _battleInfo before it
 * goes out with the request, and the driver gets its data only when TakeBattleInfo has brought a
 * successful answer. A failure sets _hasFailedToLoad, after which no further step runs and Step
 * answers 1.
 */
#include "battle/scene/entry/BattleLoading.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CameraModeController.h"
#include "battle/scene/entry/BattleCloseups.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"

using Utility::Resource::KeepUntil;
using Utility::Scene::FindInBundle;

namespace {

constexpr std::string_view NavDataOfPlayerBattles = "Assets/PublicAssets/Config/BattleUseData/PVP_NavData.bytes";
constexpr std::string_view PlayerBattleScenery = "Assets/PublicAssets/StageSceneTemplates/{0}.template";
// Keeps the fraction that Step returns below 1, since 1 means that the loading has ended. A count
// of 150 is cut to 99 and shown as 0.99.
constexpr int MostCounts = 99;

/// The login scene has done it, but a tool's battle comes without one.
Engine::Routine LoadEnvironment() {
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None);
    // OrGiveUp catches this and turns it into a failed loading. Without it, ResetCamStartPoint
    // would later call into an environment that is not there.
    if (!GlobalEnvironment::Instance()) throw std::runtime_error("The environment of the scenes cannot be loaded");
}

}  // namespace

// The caller must ask HasFailed when it gets 1, because a failed loading and a finished one give
// the same number. In a battle without terrain the count is 1 after Init, 3 when both files are
// read, 4 after LoadUnitSetting and 5 after PrepareData, so Step answers 0.05 before the resources
// begin to count.
float BattleLoading::Step(const SceneBundle& bundle) {
    HOTFIX(Step, bundle);
    try {
        if (!_hasFailedToLoad) RunInitStep(bundle);
    } catch (const std::exception&) {
        // Catches what the steps throw themselves. The coroutines that they start run outside this
        // try block, which is why those are wrapped in OrGiveUp.
        GiveUpLoading(Engine::ExceptionText());
    }
    if (_hasFailedToLoad || _initState.Current() == BattleInitState::CreateSceneObject) return 1;
    _loadingCount = std::min(_loadingCount, MostCounts);
    return float(_loadingCount) / 100;
}

void BattleLoading::RunInitStep(const SceneBundle& bundle) {
    HOTFIX(RunInitStep, bundle);
    using enum BattleInitState;
    const BattleInitState step = _initState.Tick();
    const bool isEntering = _initState.Entering();
    if (isEntering) initProcessTimer.Restart();
    // The steps do not run in the numeric order of the enum: PrepareData, 3, comes before
    // LoadResource, 2. RequestData tells the closeups which armies fight, and they load their
    // cutscenes only in LoadResource, so swapping the two would leave them without that knowledge.
    switch (step) {
        case Init:
            _entry.SetUp(bundle);
            ++_loadingCount;
            FinishStep("Init", LoadUnitSetting);
            break;
        case LoadUnitSetting:
            if (isEntering) {
                _entry.StartTask(OrGiveUp(DoLoadUnitSetting()));
                _entry.StartTask(OrGiveUp(DoLoadBattleSceneNavData()));
            }
            // Both files must be there before the next step, since OnRecvResponse hands them to
            // the driver together.
            if (!isLoadUnitSetting || !_navLoadFinish) break;
            ++_loadingCount;
            FinishStep("LoadUnitSetting", PrepareData);
            break;
        case PrepareData:
            if (isEntering) {
                // The request goes out once, on entering; the frames after that only ask
                // OnRecvResponse whether the answer has come.
                RequestData(FindInBundle<Armies>(bundle, "AllArmyList"));
            } else if (OnRecvResponse()) {
                ++_loadingCount;
                FinishStep("PrepareData", LoadResource);
            }
            break;
        case LoadResource:
            if (isEntering) {
                // These three loads run side by side. The warm-up and the closeups add to the same
                // _loadingCount, the first through the reference it was built with, the second
                // through its argument.
                _entry.StartTask(OrGiveUp(_warmUp.DoLoadUnitTemplate()));
                _entry.StartTask(OrGiveUp(_closeups.DoLoadCutsceneTemplate(_loadingCount)));
                _entry.StartTask(OrGiveUp(LoadEnvironment()));
            } else if (_warmUp.IsOver() && _closeups.IsLoaded() && GlobalEnvironment::IsInitialized()) {
                FinishStep("LoadResource", CreateSceneObject);
            }
            break;
        case CreateSceneObject:
            // The units come first: the camera module is given the list of them, and the player's
            // side is found by looking through them. This step does not look at isEntering, so
            // running it a second time would create the units again.
            CreateBattleUnit();
            InitCameraModule();
            ResetCamStartPoint();
            // Nothing waits for this scenery, since Step already answers 1 in this state. It
            // appears when it has loaded, and a missing template costs only a log entry.
            if (!Battlefield().isPve) _entry.StartTask(LoadPVPStaticObjects());
            break;
    }
}

void BattleLoading::FinishStep(std::string_view name, BattleInitState next) {
    HOTFIX(FinishStep, name, next);
    LogTime(name, initProcessTimer);
    _initState.Transit(next);
}

void BattleLoading::LogTime(std::string_view name, Core::Stopwatch& timer) {
    HOTFIX_STATIC(BattleLoading, LogTime, name, timer);
    const double seconds = std::chrono::duration<double>(timer.Elapsed()).count();
    Debug::LogFormat("[BattleSceneEntry] {0}:{1}", name, seconds, LogTagEx::Loading);
    timer.Restart();
}

// A battle that cannot be shown. The scene opens all the same, since its loading screen would stay for ever.

/// A loader that fails would never tell that it is done.
Engine::Routine BattleLoading::OrGiveUp(Engine::Routine loading) {
    // The routine is taken by value, so it lives in this coroutine's frame for as long as it is
    // awaited. What it throws comes out at co_await.
    try {
        co_await std::move(loading);
    } catch (const std::exception&) {
        GiveUpLoading(Engine::ExceptionText());
    }
}

void BattleLoading::GiveUpLoading(std::string_view reason) {
    HOTFIX(GiveUpLoading, reason);
    Debug::LogError(reason);
    // Nothing here sets it back, so one failure ends the loading for good. Loads that are already
    // under way still run to their end.
    _hasFailedToLoad = true;
}

// The battlefield.

/// As the bundle names it, or that of battles between players.
std::string BattleLoading::FilePath(const char* key, std::string_view ofPlayerBattles) const {
    HOTFIX(FilePath, key, ofPlayerBattles);
    if (const auto* const named = FindInBundle<std::string>(_bundles, key)) return *named;
    Debug::LogWarningFormat("{0} not found  但是別緊張 反正之後還要改  呵呵", key);
    return std::string(ofPlayerBattles);
}

// Sets isLoadUnitSetting only at its very end, so LoadUnitSetting also waits for the terrain. The
// early return leaves the flag unset, which does no harm because GiveUpLoading has already stopped
// the steps.
Engine::Routine BattleLoading::DoLoadUnitSetting() {
    HOTFIX_ROUTINE(DoLoadUnitSetting);
    Core::Stopwatch timer;
    const std::string path = FilePath("StaticBattleInfo", StaticBattleInfo::AssetFileFullPath);
    const auto description = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
    co_await description;
    ++_loadingCount;
    const auto text = description->LoadedAsset();
    if (!text) {
        GiveUpLoading("StaticBattleInfo loading failed!!!!!!!!" + path);
        co_return;
    }
    _formationData = text->Text();
    LogTime("DoLoadUnitSetting.StaticBattleInfo", timer);
    if (const auto* const terrain = FindInBundle<std::string>(_bundles, "Terrain")) co_await DoLoadTerrain(*terrain);
    isLoadUnitSetting = true;
}

// The path is taken by value because the coroutine still needs it for its error message after it
// has been suspended. Terrain that fails to load is only logged: the battle goes on without a
// model, unlike with the two data files.
Engine::Routine BattleLoading::DoLoadTerrain(std::string path) {
    HOTFIX_ROUTINE(DoLoadTerrain, path);
    if (const auto* const name = FindInBundle<std::string>(_bundles, "StageName")) _loadingStageName = *name;
    _battleModuleDriver->SetBattleName(_loadingStageName);
    // A stage that is a scene of its own is loaded beside this one and is not awaited. It adds
    // nothing to the count and leaves environmentModel as it was.
    if (LoadManager::ComesAsScene(_loadingStageName)) {
        LoadManager::Instance()->LoadScene(_loadingStageName, Engine::LoadScene::Beside);
        co_return;
    }
    Core::Stopwatch timer;
    const auto terrain = LoadManager::Instance()->LoadResource<Engine::Template>(path);
    co_await terrain;
    ++_loadingCount;
    if (const auto loaded = terrain->LoadedAsset())
        environmentModel = loaded->Instantiate();
    else
        Debug::LogError("Terrain loading failed!!!!!!!! " + path);
    LogTime("DoLoadUnitSetting.Terrain", timer);
}

Engine::Routine BattleLoading::DoLoadBattleSceneNavData() {
    HOTFIX_ROUTINE(DoLoadBattleSceneNavData);
    const std::string path = FilePath("NavMeshData", NavDataOfPlayerBattles);
    const auto sea = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
    co_await sea;
    ++_loadingCount;
    const auto data = sea->LoadedAsset();
    if (!data) {
        GiveUpLoading("BattleSceneNavData loading failed!!!!!!!! " + path);
        co_return;
    }
    _navMeshData = data->bytes;
    _navLoadFinish = true;
}

// The armies.

void BattleLoading::TakeBattleInfo(int result, std::shared_ptr<BattleInfoResponse> response) {
    // Only stores the answer. OnRecvResponse works on it in a later Step, where an exception
    // becomes a failed loading instead of reaching whoever delivered the answer.
    HOTFIX(TakeBattleInfo, result, response);
    _battleInfoResult = result;
    _battleInfo = std::move(response);
}

// The first army fills _battleInfo and the others wait in _updateDatas for OnRecvResponse. With
// three armies, one is converted here and two are added later; with one, the range from begin() +
// 1 is empty. Without armies the request goes out with the record as it is.
void BattleLoading::RequestData(const Armies* armies) {
    HOTFIX(RequestData, armies);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!stages) throw std::logic_error("There is no BattleSystem to begin a battle with");
    if (armies && !armies->empty()) {
        _battleModuleDriver->ConvertToInfo(*armies->front(), *_battleInfo, true);
        _updateDatas.assign(armies->begin() + 1, armies->end());
        _closeups.GetNeededCutsceneResource(*armies);
    }
    stages->RequestBattleInfo(_battleInfo);
}

bool BattleLoading::OnRecvResponse() {
    HOTFIX(OnRecvResponse);
    if (_battleInfoResult != int(EErrorCode::eEC_Success)) return false;
    // The bundle's seed and id replace those of the answer, and must do so before InitBattleInfo
    // reads the record.
    if (const int* const seed = FindInBundle<int>(_bundles, "RandomSeed")) _battleInfo->nRandomSeed = *seed;
    if (const auto* const id = FindInBundle<std::int64_t>(_bundles, "BattleId")) _battleInfo->n64BattleId = *id;
    _battleModuleDriver->InitFormationAndNavData(_formationData, _navMeshData);
    _battleModuleDriver->InitBattleInfo(*_battleInfo);
    if (_battleModuleDriver->IsPVE()) _battleModuleDriver->ResetFPS(_entry.pveFps, _entry.pveAithink);
    // These armies are added to a battle that InitBattleInfo has already set up, so the loop has
    // to stay behind it.
    for (const auto& army : _updateDatas) _battleModuleDriver->UpdateBattleInfo(*army, false);
    return true;
}

// The scenery.

Engine::Routine BattleLoading::LoadPVPStaticObjects() {
    HOTFIX_ROUTINE(LoadPVPStaticObjects);
    const auto* const type = FindInBundle<BattleType>(_bundles, ConstantDefine::BattleKeyType);
    const bool isPerform = type && *type == BattleType::Perform;
    const auto scenery = LoadManager::Instance()->LoadResource<Engine::Template>(
        Core::Format(PlayerBattleScenery, isPerform ? "pvp_nebwie_model" : "pvp_model"));
    co_await scenery;
    if (const auto loaded = scenery->LoadedAsset())
        environmentModel = loaded->Instantiate();
    else
        Debug::LogError("PVP loading failed!!!!!!!!");
}

// What the loading ends with.

/// In the simulator the first player counts as the one who watches.
void BattleLoading::CreateBattleUnit() {
    HOTFIX(CreateBattleUnit);
    _battleModuleDriver->CreateBattleUnit();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Must come before CampOfPlayer, which compares this id with the owners of the units. In a
    // simulated battle between players the id stays as it was.
    if (player && (_battleModuleDriver->IsPVE() || !_isSimulator)) _playerSelfId = player->PlayerId().Value();
    _mainPlayerCamp = CampOfPlayer();
    BaseVisibleUnit::updateUse().playersCamp = _mainPlayerCamp;
    SendEvent(PositionSyncMineCampEvent::Allocate(_mainPlayerCamp, _playerSelfId), true);
}

/// The side of his ships, or of his port, which others defend, or nobody. Whoever else watches is on the side of the
/// report, which may be his alliance's.
GameLogic::CampType BattleLoading::CampOfPlayer() const {
    // The checks run from the surest sign to the weakest: a unit of his own, then his port, then
    // the side named in the bundle. The first that fits decides.
    HOTFIX(CampOfPlayer);
    using GameLogic::CampType;
    if (_battleModuleDriver->IsPVE()) return CampType::Attacker;
    Units units;
    _entry.GetAllUnits(units);
    for (const auto& unit : units)
        if (unit->UnitInfo()->PlayerId == _playerSelfId) return unit->UnitInfo()->CampType;
    const auto has = [&units](CampType camp) {
        return std::ranges::any_of(units, [camp](const auto& unit) { return unit->UnitInfo()->CampType == camp; });
    };
    const auto& host = _battleInfo->defender;
    if (host && host->u64PlayerId == _playerSelfId) return CampType::Defender;
    if (const auto* const reader = FindInBundle<CampType>(_bundles, "ReaderCamp")) return *reader;
    // With no sign of him, he gets the side that has no units. If there are only attackers, or no
    // units at all, he is a defender; if there are only defenders, he is an attacker. If both
    // sides have units he becomes an attacker too, and the error is logged.
    if (!has(CampType::Defender)) return CampType::Defender;
    if (has(CampType::Attacker)) Debug::LogError("Can't Find Main Camp");
    return CampType::Attacker;
}

void BattleLoading::InitCameraModule() {
    HOTFIX(InitCameraModule);
    Units units;
    _entry.GetAllUnits(units);
    _entry.cameraModule->Init(std::move(units));
}

void BattleLoading::ResetCamStartPoint() {
    HOTFIX(ResetCamStartPoint);
    const auto* const type = FindInBundle<BattleType>(_bundles, ConstantDefine::BattleKeyType);
    const bool isPerform = type && *type == BattleType::Perform;
    // The environment is sure to be there, because LoadResource did not finish before it was
    // initialized.
    GlobalEnvironment::Instance()->DoOpenOcean(isPerform             ? EnvionmentSceneType::PVPNebwie
                                               : Battlefield().isPve ? EnvionmentSceneType::PVE
                                                                     : EnvionmentSceneType::PVP,
                                               _loadingStageName);
    if (!Battlefield().isPve) return _entry._camModeController->Change("PVP");
    ChangeCameraMode(Battlefield().mapSize);
    const Engine::Vector3 start(Battlefield().spotlightBundle.startPoint.position);
    SendEvent(CameraFocusEvent::Allocate(start + BattleMapOffsets::SStageCameraOffset, false));
}

void BattleLoading::ChangeCameraMode(int mapSize) {
    HOTFIX(ChangeCameraMode, mapSize);
    // Only an exact size changes the mode: 70 gives PVE_Medium, while 60 matches nothing and
    // leaves the camera in the mode it has.
    for (const auto& [size, mode] : {std::pair(50, "PVE_Small"), {70, "PVE_Medium"}, {100, "PVE_Big"}})
        if (size == mapSize) _entry._camModeController->Change(mode);
}
