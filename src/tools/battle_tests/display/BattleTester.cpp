/*
 * Brings up enough of the game to run a battle on its own, then steps it frame by frame. OnStart
 * loads the tables; OnTablesLoaded then starts the services and several loads that finish in any
 * order. Each reports to CountLoad, and when the count meets the total the state becomes
 * staticData. The next frame builds the driver and lets CreateFakeData supply the armies, after
 * which the update state steps the battle. A reset returns to staticData without loading again.
 * Exceptions from these steps lead to GiveUp.
 */
#include "tools/battle_tests/display/BattleTester.h"

#include "app/tables/TableEvents.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/scene/ConnectBattleViews.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/views/units/TransformBinder.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "core/config/ConstantDefine.h"
#include "core/types/TypeName.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Battles.h"
#include "render/effects/EffectManager.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/input/InputManager.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "ships/scene/models/ShipView.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tools/workshop/StartServices.h"

using CommonUtility::EventSystem::EventSystem;
using GameLogic::BattleUpdateResult;
using Utility::Resource::LoadManager;

namespace {

/// The file's text; nothing, with an error in the log, when it is missing.
Engine::Routine LoadBattlefieldFile(std::string path, const char* what, std::string& text) {
    // The path is held by value because the coroutine outlives the call that starts it. The text
    // is a reference, so it must outlive the load; the callers pass members.
    const auto request = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
    co_await request;
    if (const auto asset = request->LoadedAsset())
        text = asset->Text();
    else
        Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Error,
                                                  Core::Format("{0} loading failed!!!!!!!! {1}", what, path));
}

// The time group belongs to a shared manager and keeps its scale after this tester, hence the
// return to 1 in OnDestroyed. Without a manager nothing happens.
void SetPaceOfShots(float timeScale) {
    if (auto* const time = Utility::Time::TimeManager::Instance())
        time->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)->SetTimeScale(timeScale);
}

}  // namespace

// The clone flag is global to ShipView. Its value is remembered here because each battle
// overwrites it, and OnDestroyed puts it back.
BattleTester::BattleTester(Traits traits)
    : _formationPath(StaticBattleInfo::AssetFileFullPath),
      _navMeshPath(std::string(BattleModuleFactory::VersionFilePlaceFolder).append("PVP_NavData.bytes")),
      _traits(traits),
      _neededClones(ShipView::NEED_CLONE) {}

// Loading.

void BattleTester::OnStart() {
    Utility::Resource::PatchManager::Instance()->Initialize();
    Utility::Resource::AssetBundleManager::Instance()->Initialize();
    StartRoutine(GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None));
    // The success callback goes through Try, so an exception while setting up is logged as a
    // reason and does not escape into the loader.
    _tables.Load(
        *this, [this] { Try(&BattleTester::OnTablesLoaded); },
        [this](const std::string& fileName) { GiveUp(Core::Format("the table {0} is missing or broken", fileName)); });
}

void BattleTester::GiveUp(std::string_view reason) {
    // Once disabled, by an earlier failure or by a finished battle, the tester reports nothing
    // more.
    if (!IsEnabled()) return;
    GetRuntime().GetLog().Write(Engine::LogLevel::Error,
                                Core::Format("{0} shows no battle: {1}", Core::SimpleName(typeid(*this)), reason));
    EndBattle();
    // Before the tables are there nothing can be retried, so the component is switched off. Later
    // it goes to update without a driver: OnFrame then steps nothing but still asks TakeReset, so
    // a reset can try again.
    if (state == Tool_BattleState::init)
        SetEnabled(false);
    else
        state = Tool_BattleState::update;
}

void BattleTester::Try(void (BattleTester::*step)()) {
    try {
        (this->*step)();
    } catch (const std::exception&) {
        // The text is fetched inside the handler, while the exception is still the current one.
        GiveUp(Engine::ExceptionText());
    }
}

void BattleTester::OnTablesLoaded() {
    PrepareLoading();
    EventSystem::Instance().SendEvent(InitLanguageEvent::Allocate());
    doInitDone.Raise();
    Utility::Input::InputManager::Instance()->Initialize();
    // From here on a failure no longer disables the component, because GiveUp checks for the init
    // state.
    state = Tool_BattleState::setting;
    StartServices();
    Utility::Effect::EffectManager::Instance()->Initialize();
    GameLogic::ConnectBattleViews();

    ExpectLoads(4);  // the three tasks and the setting
    StartRoutine(LoadAvatar());
    StartRoutine(DoLoadStaticBattleInfo());
    StartRoutine(DoLoadNaviMesh());
    LoadMore();
    DefaultSetting();
    // The setting's own count comes last. Until then the total cannot be met, so no battle begins
    // before DefaultSetting has made the camera module, however fast the loads are.
    CountLoad();
}

void BattleTester::CountLoad() {
    // The comparison is for equality, so loads must be expected before they are counted; a count
    // that ran past the total would never match it.
    if (++_checkIndex == _totalCheckCount) state = Tool_BattleState::staticData;
}

Engine::Routine BattleTester::DoLoadStaticBattleInfo() {
    const double begin = GetRuntime().Time().now;
    co_await LoadBattlefieldFile(_formationPath, "StaticBattleInfo", _formationData);
    LogTime("PATH_UNITMAPPING ", begin);
    CountLoad();
}

Engine::Routine BattleTester::DoLoadNaviMesh() {
    const double begin = GetRuntime().Time().now;
    co_await LoadBattlefieldFile(_navMeshPath, "BattleSceneNavData", _navMeshData);
    LogTime("PATH_NAVMESH_DATA ", begin);
    // The terrain belongs to the same counted task, so the battle waits for it as well.
    co_await LoadTerrain();
    CountLoad();
}

Engine::Routine BattleTester::LoadTerrain() {
    // This makes the function a coroutine that finishes at once, so awaiting it costs the caller
    // nothing.
    co_return;
}

std::vector<std::string> BattleTester::TemplatePaths() const {
    using namespace TableManager;
    std::vector<std::string> paths;
    // A kind without a row in the table is left out, not treated as an error.
    for (const int kind : {10001, 10002, 10003, 10004})
        if (const auto* const row = ShipResourcesSettings::Get(kind)) paths.push_back(row->Path);
    for (const auto& row : WeaponResourcesSettings::GetAll()) paths.push_back(row.Path);
    for (const std::string_view path : {GameLogic::rootObjPath::Attackable, GameLogic::rootObjPath::Targetable,
                                        GameLogic::rootObjPath::BattleBuilding})
        paths.emplace_back(path);
    return paths;
}

Engine::Routine BattleTester::LoadAvatar() {
    using GameLogic::UnitType;
    constexpr std::array kinds{UnitType::AircraftCarrier, UnitType::Battleship, UnitType::Submarine,
                               UnitType::Destroyer};
    constexpr int levels = 5;
    const double begin = GetRuntime().Time().now;
    const auto templates =
        LoadManager::Instance()->PreloadTemplates(TemplatePaths(), Utility::Resource::KeepUntil::SceneChange);
    // The avatar requests below wait until the templates are loaded.
    co_await templates;
    LogTime("LoadAvatar ", begin);
    // Models that are kept are answered inside the request, so all are counted first. The battle waits for them.
    ExpectLoads(levels * int(kinds.size()));
    // Counts this routine itself. It needs no comparison with the total, because the 20 models
    // just added are still outstanding.
    ++_checkIndex;
    for (int level = 1; level <= levels; ++level)
        for (const UnitType kind : kinds)
            AvatarResourceManager::Instance()->GetAvatarData(kind, level, {this, [this](auto&&...) { CountLoad(); }});
}

void BattleTester::DefaultSetting() {
    MakeCameraModule();
    OpenSea(EnvionmentSceneType::PVP);
}

void BattleTester::MakeCameraModule(Engine::SceneObject* parent) {
    // Without a template a camera module that is already set stays in use; the exception comes
    // when there is neither.
    if (const auto& source = cameraModuleTemplate.Get())
        cameraModule = source->Instantiate(parent).GetInChildren<BattleField::BattleCameraModule>();
    if (!cameraModule) throw std::logic_error("There is no camera module");
}

void BattleTester::OpenSea(EnvionmentSceneType type, const std::string& stageName) {
    StartRoutine(DoOpenSea(type, stageName));
}

// The stage name is taken by value, since the routine may wait below long after the caller's
// string is gone.
Engine::Routine BattleTester::DoOpenSea(EnvionmentSceneType type, std::string stageName) {
    // The environment is loaded by a routine begun in OnStart, which may still be running when the
    // sea is asked for.
    co_await Engine::Until(&GlobalEnvironment::IsInitialized);
    GlobalEnvironment::Instance()->DoOpenOcean(type, stageName);
}

// The battle.

void BattleTester::InitModuleDriver() {
    using GameLogic::BattleModule;
    // A reset arrives here with the old battle still present, so that one is taken down before its
    // driver is replaced.
    EndBattle();
    const auto [fps, aiThinkFrames] = Pace();
    _battleModuleDriver = GameLogic::BattleModuleClientDriver::AllocateSelf();
    auto& driver = *_battleModuleDriver;
    driver.InitBattleModule(TableManager::BattleParameterSettings::SingleSetting().TimeAttackCD_InBattle,
                            BattleModuleFactory::totalTime, fps, aiThinkFrames);
    // The views start to listen before CreateFakeData, which is where the units come into being.
    if (_traits.showsUnits) _views.Listen(driver);
    if (const auto& configuration = BattleModule::ModuleConfiguration::SharedInstance)
        driver.SetConfiguration(*configuration, configuration->caMode);
    // Capturing the local reference captures the driver it refers to, so the callback stays valid
    // after this function returns, as long as the driver lives.
    driver.InitEvent({}, [&driver](int frameCount, auto log) { driver.OnLogEvent(frameCount, std::move(log)); });
    // Set for each battle before its units are created, since the flag is shared with other users
    // of ShipView.
    ShipView::NEED_CLONE = _traits.needsClones;
    CreateFakeData();
    // Reached only if CreateFakeData did not throw; otherwise GiveUp has ended the half-built
    // battle.
    state = Tool_BattleState::update;
}

// Expects the driver that InitModuleDriver has prepared. The formation and navigation data and the
// battle info go in before the units are created, and the camera receives the units last, when
// there are some to list.
void BattleTester::FightBetween(const Wire::AllArmy& armies) {
    BattleInfoResponse response;
    _battleModuleDriver->ConvertToInfo(armies, response, true);
    _battleModuleDriver->InitFormationAndNavData(_formationData, _navMeshData);
    _battleModuleDriver->InitBattleInfo(response);
    _battleModuleDriver->CreateBattleUnit();
    ShowUnitsToCamera();
}

void BattleTester::ShowUnitsToCamera() {
    if (!cameraModule) throw std::logic_error("There is no camera module");
    GameLogic::BattleModuleDriver::UnitList units;
    _battleModuleDriver->GetAllUnits(units);
    cameraModule->Init(std::move(units));
}

void BattleTester::EndBattle() {
    // Without a battle there is nothing to undo, so GiveUp, InitModuleDriver and OnDestroyed can
    // call this in any state.
    if (!_battleModuleDriver) return;
    // Whatever names an object of the battle goes before the battle.
    if (cameraModule) {
        cameraModule->RemoveCutscene();
        cameraModule->Init({});
    }
    // The views are handed back while the driver still exists, because they need it as an
    // argument.
    _views.GiveBack(*_battleModuleDriver);
    _battleModuleDriver = nullptr;
}

void BattleTester::OnDestroyed() {
    EndBattle();
    // The global flag and the shared time scale return to what others expect after the last battle
    // has gone.
    ShipView::NEED_CLONE = _neededClones;
    SetPaceOfShots(1);
}

// The frame.

void BattleTester::OnFrame() {
    // One step per frame: a battle built now is first updated in the next frame. TakeReset is
    // asked before the driver is checked, so a reset also works after a failure; when it succeeds,
    // the old battle is not stepped again.
    if (state == Tool_BattleState::staticData)
        Try(&BattleTester::InitModuleDriver);
    else if (state == Tool_BattleState::update && !TakeReset() && _battleModuleDriver)
        Try(&BattleTester::UpdateBattle);
}

// Sets the scale of the shots and returns the battle's step with the same scale, so both keep
// pace: a frame of 0.02 seconds at scale 2 gives 0.04.
float BattleTester::TimeStep(float timeScale) const {
    SetPaceOfShots(timeScale);
    return GetRuntime().Time().delta * timeScale;
}

// The battle moves first, then the listeners learn of the step, and the transform binders follow
// last, so they run on the state this step has produced.
void BattleTester::Advance(float step) {
    OnBattleUpdate(step);
    onUpdate.Raise(step);
    TransformBinder::UpdateTransformBinders();
}

void BattleTester::OnBattleUpdate(float timeElapsed) {
    const BattleUpdateResult result = _battleModuleDriver->OnBattleUpdate(timeElapsed);
    _battleModuleDriver->ResetTime();
    FinishIf(result);
}

bool BattleTester::FinishIf(BattleUpdateResult result) {
    // Relies on the order of the enumeration: values below AttackerWin mean that the battle goes
    // on.
    if (result < BattleUpdateResult::AttackerWin) return false;
    // Disabling stops the stepping but keeps the driver, so the final scene stays until EndBattle
    // is called.
    SetEnabled(false);
    GetRuntime().GetLog().Write(Engine::LogLevel::Info, Core::Format("Battle Finish => Result :: {0}", int(result)));
    return true;
}
