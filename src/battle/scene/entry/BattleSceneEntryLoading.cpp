/*
 * Loads a battle in steps while InitProcess is called again and again, and answers each call with
 * the progress from 0 to 1. The steps of _initState run in the order Init, LoadUnitSetting,
 * PrepareData, LoadResource, CreateSceneObject. A step starts its routines or its request when it
 * is entered, and later calls look at the flags and results that these leave behind. Formation
 * text and nav data wait in fields until OnRecvResponse hands them to the driver. An exception
 * from a step, or from a routine wrapped in OrGiveUp, ends in GiveUpLoading, after which no
 * further step runs.
 */
#include <algorithm>
#include <set>
#include <stdexcept>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/tables/TableSystem.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "battle/scene/views/weapons/WeaponBase.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/BattleType.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/settings/ShipKindSettings.h"
#include "core/log/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "render/effects/EffectManager.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "tables/ships/ShipGroupSettings.h"
#include "ui/messages/MessageBoxManager.h"

// What happens while the loading screen shows. Each step waits for the loads that it has started.

using Utility::Effect::EffectManager;
using Utility::Resource::KeepUntil;
using Utility::Scene::FindInBundle;

namespace {

constexpr std::string_view NavDataOfPlayerBattles = "Assets/PublicAssets/Config/BattleUseData/PVP_NavData.bytes";
constexpr std::string_view PlayerBattleScenery = "Assets/PublicAssets/StageSceneTemplates/{0}.template";
// Holds the progress below 1 while steps remain, however many loads have been counted: a count of
// 130 is cut to 99, and InitProcess answers 0.99.
constexpr int MostCounts = 99;

/// The login scene has done it, but a tool's battle comes without one.
Engine::Routine LoadEnvironment() {
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None);
    // The wait can end without an instance, so the result is checked here. The exception reaches
    // OrGiveUp, which wraps this routine in the LoadResource step.
    if (!GlobalEnvironment::Instance()) throw std::runtime_error("The environment of the scenes cannot be loaded");
}

}  // namespace

float BattleSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    // Settles where the player goes after the battle. A scene named in the bundle comes first,
    // then the scene we came from. None and BattleScene are passed over and keep the earlier
    // value, so that leaving a battle does not lead back into one.
    if (const auto* const end = FindInBundle<SceneType>(bundle, "BattleEndSceneType"))
        _fromSceneType = *end;
    else if (from != SceneType::None && from != SceneType::BattleScene)
        _fromSceneType = from;
    const auto* const tables = GetSubsystem<TableSystem>();
    // Until the tables are ready no step runs, not even Init, and the progress stays at 0.
    if (!tables || !tables->IsReady()) return 0;
    try {
        // A failure may have come from a routine between two calls, so the flag is looked at
        // before the step as well as after it.
        if (!_hasFailedToLoad) RunInitStep(bundle);
    } catch (const std::exception&) {
        GiveUpLoading(Engine::ExceptionText());
    }
    // A failed load reports 1 just as a finished one does; what tells them apart is
    // _hasFailedToLoad.
    if (_hasFailedToLoad || _initState.Current() == BattleInitState::CreateSceneObject) return 1;
    _loadingCount = std::min(_loadingCount, MostCounts);
    return float(_loadingCount) / 100;
}

// Runs one step per call. Init finishes in the call that enters it; the three steps after it stay
// current until their loads or their answer have come.
void BattleSceneEntry::RunInitStep(const SceneBundle& bundle) {
    HOTFIX(RunInitStep, bundle);
    using enum BattleInitState;
    const BattleInitState step = _initState.Tick();
    const bool isEntering = _initState.Entering();
    // FinishStep logs this timer, so the logged time covers the waiting between the calls too.
    if (isEntering) initProcessTimer.Restart();
    switch (step) {
        case Init:
            SetUp(bundle);
            ++_loadingCount;
            FinishStep("Init", LoadUnitSetting);
            break;
        case LoadUnitSetting:
            if (isEntering) {
                // Both loads run side by side, and the step is over when the slower one has raised
                // its flag.
                StartTask(OrGiveUp(DoLoadUnitSetting()));
                StartTask(OrGiveUp(DoLoadBattleSceneNavData()));
            }
            // A load that fails leaves its flag false. The step does not hang on that, since
            // GiveUpLoading has ended the stepping by then.
            if (!isLoadUnitSetting || !_navLoadFinish) break;
            ++_loadingCount;
            FinishStep("LoadUnitSetting", PrepareData);
            break;
        case PrepareData:
            if (isEntering) {
                // Without the key the pointer is null, which RequestData accepts. The answer is
                // first looked at in a later call, because of the else.
                RequestData(FindInBundle<Armies>(bundle, "AllArmyList"));
            } else if (OnRecvResponse()) {
                ++_loadingCount;
                FinishStep("PrepareData", LoadResource);
            }
            break;
        case LoadResource:
            if (isEntering) {
                // The end of these routines is not what counts: the step moves on when the three
                // flags are up and the environment is initialized.
                StartTask(OrGiveUp(DoLoadUnitTemplate()));
                StartTask(OrGiveUp(DoLoadCutsceneTemplate()));
                StartTask(OrGiveUp(LoadEnvironment()));
            } else if (_unitTemplateLoadFinish && _cutsceneLoadFinish && _effectPreloadFinish &&
                       GlobalEnvironment::IsInitialized()) {
                FinishStep("LoadResource", CreateSceneObject);
            }
            break;
        case CreateSceneObject:
            CreateBattleUnit();
            InitCameraModule();
            ResetCamStartPoint();
            // No step waits for this scenery, and it is not wrapped in OrGiveUp: if it is missing,
            // the battle goes on and the loss is just logged.
            if (!Battlefield().isPve) StartTask(LoadPVPStaticObjects());
            break;
    }
}

void BattleSceneEntry::FinishStep(std::string_view name, BattleInitState next) {
    HOTFIX(FinishStep, name, next);
    LogTime(name, initProcessTimer);
    _initState.Transit(next);
}

// Restarting the timer at the end lets one timer measure successive parts: the next call with it
// logs the time since this one, not the total.
void BattleSceneEntry::LogTime(std::string_view name, Core::Stopwatch& timer) {
    HOTFIX_STATIC(BattleSceneEntry, LogTime, name, timer);
    const double seconds = std::chrono::duration<double>(timer.Elapsed()).count();
    Debug::LogFormat("[BattleSceneEntry] {0}:{1}", name, seconds, LogTagEx::Loading);
    timer.Restart();
}

// A battle that cannot be shown. The scene opens all the same, since its loading screen would stay for ever.

/// A loader that fails would never tell that it is done.
Engine::Routine BattleSceneEntry::OrGiveUp(Engine::Routine loading) {
    // The try spans the whole wait, so an exception that comes many frames after the start is
    // caught too. The routine is taken by value and so lives in this coroutine's own frame.
    try {
        co_await std::move(loading);
    } catch (const std::exception&) {
        GiveUpLoading(Engine::ExceptionText());
    }
}

// Just notes the failure; the message to the player is left to LeaveAfterFailure. It may be called
// more than once, as when both loads of LoadUnitSetting fail, and then logs each reason.
void BattleSceneEntry::GiveUpLoading(std::string_view reason) {
    HOTFIX(GiveUpLoading, reason);
    Debug::LogError(reason);
    _hasFailedToLoad = true;
}

void BattleSceneEntry::LeaveAfterFailure() {
    HOTFIX(LeaveAfterFailure);
    // _fromSceneType is read when the button is pressed, not when the box is made.
    const auto leave = [this](auto&&...) { SceneManager::Instance()->LoadScene(_fromSceneType); };
    auto box = MessageBoxRequest::CreateSingleButton(
        MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify), "{Battle_LoadFailed}",
        MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm), {this, leave});
    box.IsTouchOutsideCancelable = false;  // its button is the only way out
    MessageBoxManager::Instance()->Show(box);
}

// The battlefield.

/// As the bundle names it, or that of battles between players.
std::string BattleSceneEntry::FilePath(const char* key, std::string_view ofPlayerBattles) const {
    HOTFIX(FilePath, key, ofPlayerBattles);
    if (const auto* const named = FindInBundle<std::string>(_bundles, key)) return *named;
    Debug::LogWarningFormat("{0} not found  但是別緊張 反正之後還要改  呵呵", key);
    return std::string(ofPlayerBattles);
}

Engine::Routine BattleSceneEntry::DoLoadUnitSetting() {
    HOTFIX_ROUTINE(DoLoadUnitSetting);
    Core::Stopwatch timer;
    const std::string path = FilePath("StaticBattleInfo", StaticBattleInfo::AssetFileFullPath);
    const auto description = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
    co_await description;
    ++_loadingCount;
    const auto text = description->LoadedAsset();
    // The battle cannot do without this text. Returning here leaves isLoadUnitSetting false.
    if (!text) {
        GiveUpLoading("StaticBattleInfo loading failed!!!!!!!!" + path);
        co_return;
    }
    _formationData = text->Text();
    LogTime("DoLoadUnitSetting.StaticBattleInfo", timer);
    // The terrain is awaited before the flag goes up, so LoadUnitSetting covers it as well. A
    // bundle without "Terrain" skips it.
    if (const auto* const terrain = FindInBundle<std::string>(_bundles, "Terrain")) co_await DoLoadTerrain(*terrain);
    isLoadUnitSetting = true;
}

// The path is taken by value, because the coroutine still uses it after its wait, when a reference
// to the caller's string could be stale.
Engine::Routine BattleSceneEntry::DoLoadTerrain(std::string path) {
    HOTFIX_ROUTINE(DoLoadTerrain, path);
    if (const auto* const name = FindInBundle<std::string>(_bundles, "StageName")) _loadingStageName = *name;
    _battleModuleDriver->SetBattleName(_loadingStageName);
    // Such a stage is loaded by its name beside the current scene. The path is then unused,
    // environmentModel is left as it was, and this routine does not wait for the scene.
    if (LoadManager::ComesAsScene(_loadingStageName)) {
        LoadManager::Instance()->LoadScene(_loadingStageName, Engine::LoadScene::Beside);
        co_return;
    }
    Core::Stopwatch timer;
    const auto terrain = LoadManager::Instance()->LoadResource<Engine::Template>(path);
    co_await terrain;
    ++_loadingCount;
    // Missing terrain is logged and the loading goes on, unlike missing nav data, which gives up.
    if (const auto loaded = terrain->LoadedAsset())
        environmentModel = loaded->Instantiate();
    else
        Debug::LogError("Terrain loading failed!!!!!!!! " + path);
    LogTime("DoLoadUnitSetting.Terrain", timer);
}

Engine::Routine BattleSceneEntry::DoLoadBattleSceneNavData() {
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
    // The data is stored before the flag is raised, since the flag is what lets the next step go
    // on to use it.
    _navMeshData = data->bytes;
    _navLoadFinish = true;
}

// The armies.

void BattleSceneEntry::RequestData(const Armies* armies) {
    HOTFIX(RequestData, armies);
    auto* const stages = GetSubsystem<BattleSystem>();
    // InitProcess catches this and gives up the loading.
    if (!stages) throw std::logic_error("There is no BattleSystem to begin a battle with");
    if (armies && !armies->empty()) {
        // The first army fills the battle info that is sent; the others wait for OnRecvResponse.
        // Of three armies, one goes into _battleInfo and two into _updateDatas.
        _battleModuleDriver->ConvertToInfo(*armies->front(), *_battleInfo, true);
        _updateDatas.assign(armies->begin() + 1, armies->end());
        GetNeededCutsceneResource(*armies);
    }
    // Sent without armies too, with _battleInfo as it stands.
    stages->RequestBattleInfo(_battleInfo);
}

bool BattleSceneEntry::OnRecvResponse() {
    HOTFIX(OnRecvResponse);
    // Asked again on later calls: until the result is a success, the PrepareData step just goes on
    // waiting.
    if (_battleInfoResult != int(EErrorCode::eEC_Success)) return false;
    // Seed and id from the bundle replace those in the battle info. This has to come before
    // InitBattleInfo, which hands the info to the driver.
    if (const int* const seed = FindInBundle<int>(_bundles, "RandomSeed")) _battleInfo->nRandomSeed = *seed;
    if (const auto* const id = FindInBundle<std::int64_t>(_bundles, "BattleId")) _battleInfo->n64BattleId = *id;
    _battleModuleDriver->InitFormationAndNavData(_formationData, _navMeshData);
    _battleModuleDriver->InitBattleInfo(*_battleInfo);
    if (_battleModuleDriver->IsPVE()) _battleModuleDriver->ResetFPS(pveFps, pveAithink);
    // The remaining armies join in list order, once the driver has the info that holds the first.
    for (const auto& army : _updateDatas) _battleModuleDriver->UpdateBattleInfo(*army, false);
    return true;
}

// The scenery.

Engine::Routine BattleSceneEntry::LoadPVPStaticObjects() {
    HOTFIX_ROUTINE(LoadPVPStaticObjects);
    const auto* const type = FindInBundle<BattleType>(_bundles, "BattleType");
    // A missing type counts as no performance. Perform gives ".../pvp_nebwie_model.template",
    // everything else ".../pvp_model.template".
    const bool isPerform = type && *type == BattleType::Perform;
    const auto scenery = LoadManager::Instance()->LoadResource<Engine::Template>(
        Core::Format(PlayerBattleScenery, isPerform ? "pvp_nebwie_model" : "pvp_model"));
    co_await scenery;
    if (const auto loaded = scenery->LoadedAsset())
        environmentModel = loaded->Instantiate();
    else
        Debug::LogError("PVP loading failed!!!!!!!!");
}
