/*
 * Builds the shared environment from its template and switches its water and light to suit a
 * scene. An opening shows the object, makes sure that the quality database is loaded, requests the
 * light's asset and then changes the water. The light arrives through a callback and is applied
 * only if no later opening or closing has raised _lightRequest. The scene and stage last opened
 * are remembered, so that a change of quality can repeat the opening.
 */
#include "render/environment/GlobalEnvironment.h"

#include "core/log/Debug.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "render/environment/BattleEnvSettingDB.h"
#include "render/environment/EnvQualitySettingDB.h"
#include "render/environment/EnvironmentParts.h"
#include "render/environment/QualityInForce.h"
#include "render/post/PostEffect.h"
#include "resources/loading/LoadManager.h"
#include "services/settings/SceneQuality.h"

using CommonUtility::Debug;
using Utility::Resource::LoadManager;

ENGINE_COMPONENT(GlobalEnvironment);

namespace {

struct EnvironmentState {
    bool isInitialized = false;
};

std::string LowerCaseName(auto enumerator) {
    return Engine::LowerCase(std::string(Core::EnumName(enumerator)));
}

}  // namespace

// The singleton may still refer to an object that is no longer alive, so callers get null in that
// case too.
GlobalEnvironment* GlobalEnvironment::Instance() {
    GlobalEnvironment* const environment = Singleton::Instance();
    return environment && environment->IsAlive() ? environment : nullptr;
}

// The flag is kept outside the object, so it can be asked before one exists. Start sets it and
// OnSingletonDestroy clears it.
bool GlobalEnvironment::IsInitialized() {
    HOTFIX_STATIC(GlobalEnvironment, IsInitialized);
    return Engine::Service<EnvironmentState>().isInitialized;
}

Engine::Routine GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType sceneType) {
    HOTFIX_STATIC_ROUTINE(GlobalEnvironment, LoadGlobaleEnv, sceneType);
    if (IsInitialized()) co_return;
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(Path);
    co_await request;
    if (!request->LoadedAsset()) {
        Debug::LogError("No Env Prefab");
        co_return;
    }
    request->LoadedAsset()->Instantiate();
    if (sceneType == EnvionmentSceneType::None) co_return;
    // Instance is asked again because OnAwake destroys the new object if its views or lights are
    // missing.
    if (GlobalEnvironment* const environment = Instance()) environment->DoOpenOcean(sceneType, STAGE_NAME_DEFAULT);
}

std::string GlobalEnvironment::GetEnvSceneFolder(EnvionmentSceneType sceneType) {
    HOTFIX_STATIC(GlobalEnvironment, GetEnvSceneFolder, sceneType);
    return ENV_SETTING_FOLDER + ("/" + LowerCaseName(sceneType));
}

std::string GlobalEnvironment::GetEnvSceneSettingPath(EnvionmentSceneType sceneType, QuilityLevel qualityLevel,
                                                      const std::string& groupName) {
    HOTFIX_STATIC(GlobalEnvironment, GetEnvSceneSettingPath, sceneType, qualityLevel, groupName);
    // MainScene at Good gives "Assets/PublicAssets/Env/mainscene/mainscene_good.asset"; a group
    // "a" makes the end "mainscene_good_a.asset". The second underscore appears only with a group.
    return GetEnvSceneFolder(sceneType) + "/" + LowerCaseName(sceneType) + "_" + LowerCaseName(qualityLevel) +
           (groupName.empty() ? "" : "_") + groupName + ".asset";
}

std::string GlobalEnvironment::GetBattleEnvSettingPath() {
    HOTFIX_STATIC(GlobalEnvironment, GetBattleEnvSettingPath);
    return std::string(ENV_SETTING_FOLDER).append("/").append(BattleEnvSettingDB::FILE_NAME);
}

void GlobalEnvironment::OnAwake() {
    HOTFIX(OnAwake);
    if (_envRtt && _envLights) return;
    Debug::LogError("Global Setting Set Faild So Destroy");
    GetObject().Destroy();
    DestroyNow();
}

void GlobalEnvironment::OnStart() {
    HOTFIX(OnStart);
    StartRoutine(Start());
}

Engine::Routine GlobalEnvironment::Start() {
    HOTFIX_ROUTINE(Start);
    co_await LoadQualitySetting();
    // Set even if the database failed to load, since OpenOcean tries that again.
    Engine::Service<EnvironmentState>().isInitialized = true;
    // The callback captures nothing and checks the flag on each call, because it stays registered
    // after the environment is destroyed.
    Engine::Service<SceneQuality>().reloadNowOcean = [] {
        if (IsInitialized()) Instance()->ReloadNowOcean();
    };
}

void GlobalEnvironment::OnSingletonDestroy() {
    HOTFIX(OnSingletonDestroy);
    Engine::Service<EnvironmentState>().isInitialized = false;
}

Engine::Routine GlobalEnvironment::LoadQualitySetting() {
    HOTFIX_ROUTINE(LoadQualitySetting);
    if (_envQualitySettingDB) co_return;
    const std::string path(::EnvQualitySettingDB::PATH);
    const auto request = LoadManager::Instance()->LoadResource<::EnvQualitySettingDB>(path);
    co_await request;
    if (request->LoadedAsset()) _envQualitySettingDB = request->LoadedAsset();
}

Engine::Routine GlobalEnvironment::OpenOcean(EnvionmentSceneType sceneType, std::string stageName) {
    HOTFIX_ROUTINE(OpenOcean, sceneType, stageName);
    // With no level in force, nothing is opened and the current water and light remain.
    if (const auto level = QualityInForce()) co_await OpenOcean(sceneType, *level, stageName);
}

Engine::Routine GlobalEnvironment::OpenOcean(EnvionmentSceneType sceneType, QuilityLevel level, std::string stageName) {
    HOTFIX_ROUTINE(OpenOcean, sceneType, level, stageName);
    SetActive(true);
    // Covers an opening that comes before Start has finished, or after its load failed. If the
    // database is still missing, neither light nor water changes.
    if (!_envQualitySettingDB) co_await LoadQualitySetting();
    if (!_envQualitySettingDB) co_return;
    // The light is requested first and doesn't depend on the water: it is loaded even when
    // SetOcean finds no setting for this scene.
    LoadSetting(sceneType, level, stageName);
    SetOcean(sceneType, level, stageName);
}

void GlobalEnvironment::DoOpenOcean(EnvionmentSceneType sceneType, const std::string& stageName) {
    HOTFIX(DoOpenOcean, sceneType, stageName);
    // The object must be active before the routine starts, since hiding it ends its routines; the
    // same call inside OpenOcean would come too late.
    SetActive(true);
    StartRoutine(OpenOcean(sceneType, stageName));
}

Engine::Routine GlobalEnvironment::OpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType,
                                                                          std::string stageName) {
    HOTFIX_ROUTINE(OpenOceanWithActivateStaticSceneObject, sceneType, stageName);
    // The level is read before the wait, so a change during that frame doesn't affect this
    // opening. Without a level, doWhenOpenOceanDone is not called.
    const auto level = QualityInForce();
    if (!level) co_return;
    co_await Engine::NextFrame();
    co_await OpenOceanWithActivateStaticSceneObject(sceneType, *level, stageName);
}

Engine::Routine GlobalEnvironment::OpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType,
                                                                          QuilityLevel level, std::string stageName) {
    HOTFIX_ROUTINE(OpenOceanWithActivateStaticSceneObject, sceneType, level, stageName);
    co_await OpenOcean(sceneType, level, stageName);
    co_await Engine::NextFrame();
    // Called even if OpenOcean gave up for lack of a database, so it doesn't prove that a water is
    // open.
    doWhenOpenOceanDone();
}

void GlobalEnvironment::DoOpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType,
                                                                 const std::string& stageName) {
    HOTFIX(DoOpenOceanWithActivateStaticSceneObject, sceneType, stageName);
    SetActive(true);
    StartRoutine(OpenOceanWithActivateStaticSceneObject(sceneType, stageName));
}

void GlobalEnvironment::ReloadNowOcean() {
    HOTFIX(ReloadNowOcean);
    // None means that no opening has got as far as SetOcean's end, so there is nothing to repeat.
    if (_nowSceneType != EnvionmentSceneType::None) DoOpenOcean(_nowSceneType, _stageName);
}

void GlobalEnvironment::CloseOcean() {
    HOTFIX(CloseOcean);
    StopRoutines();
    // Stopping the routines doesn't reach loads that report through a callback; the new number
    // makes them stale. _nowSceneType is kept, so ReloadNowOcean can still reopen this scene.
    ++_lightRequest;
    _envOcean->CloseOcean();
}

void GlobalEnvironment::SetOcean(EnvionmentSceneType sceneType, QuilityLevel level, const std::string& stageName) {
    HOTFIX(SetOcean, sceneType, level, stageName);
    const auto sceneSetting = _envQualitySettingDB->GetNowQualitySetting(level, sceneType);
    // Leaving here keeps the earlier water and the remembered scene and stage together.
    if (!sceneSetting) return;
    _nowBaseOceanRTT = _envOcean->OpenOcean(*sceneSetting, _envRtt->GetRttList(sceneSetting->EnableRTTList));
    _nowSceneType = sceneType;
    _stageName = stageName;
}

// Not a routine, which would end when a window hides the environment.
void GlobalEnvironment::LoadSetting(EnvionmentSceneType sceneType, QuilityLevel level, const std::string& stageName) {
    HOTFIX(LoadSetting, sceneType, level, stageName);
    // Each request keeps its own number. If a second opening raises the counter from 1 to 2 before
    // the first asset arrives, that asset finds 1 against 2 and is dropped, whatever order the
    // loads finish in.
    const auto apply = [this, number = ++_lightRequest](std::shared_ptr<EnvSettingStage> setting) {
        if (number == _lightRequest) SetNowEnvSetting(std::move(setting));
    };
    LoadManager& loader = *LoadManager::Instance();
    // Other kinds of scene have one asset per level, and the stage's name plays no part. PVE reads
    // a single database and picks the entry by level and stage.
    if (sceneType != EnvionmentSceneType::PVE)
        return loader.LoadResourceWithCallback<EnvSettingStage>(
            GetEnvSceneSettingPath(sceneType, level), {this, [apply](auto& request) { apply(request.LoadedAsset()); }});

    // An empty name stands for STAGE_NAME_DEFAULT, so opening PVE without a stage asks for
    // "001_001".
    const auto choose = [apply, level, stage = stageName.empty() ? STAGE_NAME_DEFAULT : stageName](auto& request) {
        if (const auto stages = request.LoadedAsset()) apply(stages->GetEnvSetting(level, stage));
    };
    loader.LoadResourceWithCallback<BattleEnvSettingDB>(GetBattleEnvSettingPath(), {this, choose});
}

void GlobalEnvironment::SetNowEnvSetting(std::shared_ptr<EnvSettingStage> envSetting) {
    HOTFIX(SetNowEnvSetting, envSetting);
    // A failed load or an unknown stage keeps the light that is in force.
    if (!envSetting) return;
    _nowEnvSetting = std::move(envSetting);
    std::vector<Engine::Light*> flares;
    // Null flares are passed on too, since SetUpSetting pairs them with its records by index and
    // skips the nulls itself.
    for (Engine::Light* const flare : _flareList) flares.push_back(flare);
    _nowEnvSetting->SetUpSetting(*_envLights->_globalLight, *_envLights->_waterLight, flares, _cloudObj);
}

void GlobalEnvironment::SetActive(bool active) {
    HOTFIX(SetActive, active);
    GetObject().SetActive(active);
}

void GlobalEnvironment::VisibleFog(bool visible) {
    HOTFIX(VisibleFog, visible);
    // Lasts only until the next light setting is applied, which replaces the whole fog.
    Engine::Service<Engine::Graphics>().settings.fog.on = visible;
}

PostEffect* GlobalEnvironment::GetPostEffect(PostEffectType type) const {
    HOTFIX(GetPostEffect, type);
    for (PostEffect* const effect : _postEffectList)
        if (effect && effect->GetPostEffectType() == type) return effect;
    return nullptr;
}

std::vector<PostEffect*> GlobalEnvironment::GetPostEffectList() const {
    HOTFIX(GetPostEffectList);
    std::vector<PostEffect*> effects;
    for (PostEffect* const effect : _postEffectList) effects.push_back(effect);
    return effects;
}
