#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "render/environment/EnvionmentSceneType.h"
#include "render/post/IPostEffectData.h"
#include "services/settings/GameConfig.h"

namespace Engine {
class Light;
}
class BaseOceanRTTManager;
class EnvLight;
class EnvOcean;
class EnvQualitySettingDB;
class EnvRTT;
class EnvSettingStage;
class PostEffect;

/// Gives every scene its sun, sky, clouds and sea, as suits its kind and the level of quality. It is built once from a
/// template; then each scene opens it:
///
///     GlobalEnvironment::Instance()->DoOpenOcean(EnvionmentSceneType::MainScene);
///
/// The water changes at once, the light when its asset has arrived. Only the light of the latest opening counts.
class GlobalEnvironment : public Singleton<GlobalEnvironment> {
public:
    using QuilityLevel = GameConfig::QuilityLevel;

    static constexpr EnvionmentSceneType SCENE_TYPE_START = EnvionmentSceneType::PVE;
    static constexpr EnvionmentSceneType SCENE_TYPE_END = EnvionmentSceneType::None;
    static constexpr const char* Path = "Assets/PublicAssets/Env/Prefab/GlobalEnv.prefab";
    static constexpr const char* STAGE_NAME_DEFAULT = "001_001";
    static constexpr const char* ENV_SETTING_FOLDER = "Assets/PublicAssets/Env";

    /// Null, with an error in the log, before the template was loaded.
    static GlobalEnvironment* Instance();
    /// Builds it unless it is initialised, and opens it unless the type is None.
    static Engine::Routine LoadGlobaleEnv(EnvionmentSceneType sceneType);
    /// It is built and has asked for its database.
    static bool IsInitialized();

    static std::string GetEnvSceneFolder(EnvionmentSceneType sceneType);
    static std::string GetEnvSceneSettingPath(EnvionmentSceneType sceneType, QuilityLevel qualityLevel,
                                              const std::string& groupName = {});
    static std::string GetBattleEnvSettingPath();

    // All of these show the environment. Without a level they take the one in force; the stage's name counts for PVE.
    Engine::Routine OpenOcean(EnvionmentSceneType sceneType, std::string stageName = {});
    Engine::Routine OpenOcean(EnvionmentSceneType sceneType, QuilityLevel level, std::string stageName);
    void DoOpenOcean(EnvionmentSceneType sceneType, const std::string& stageName = {});
    // These call doWhenOpenOceanDone a frame after the water has changed.
    Engine::Routine OpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType, std::string stageName = {});
    Engine::Routine OpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType, QuilityLevel level,
                                                           std::string stageName);
    void DoOpenOceanWithActivateStaticSceneObject(EnvionmentSceneType sceneType, const std::string& stageName = {});
    /// Repeats the last opening at the level in force.
    void ReloadNowOcean();
    /// A light that is still on its way is dropped.
    void CloseOcean();

    void SetActive(bool active);
    void VisibleFog(bool visible);

    /// The first of this type, or null.
    PostEffect* GetPostEffect(PostEffectType type) const;
    std::vector<PostEffect*> GetPostEffectList() const;

    EnvionmentSceneType NowSceneType() const { return _nowSceneType; }
    BaseOceanRTTManager* NowBaseOceanRTT() const { return _nowBaseOceanRTT; }
    const std::shared_ptr<EnvSettingStage>& NowEnvSetting() const { return _nowEnvSetting; }
    const std::shared_ptr<::EnvQualitySettingDB>& EnvQualitySettingDB() const { return _envQualitySettingDB; }

    /// Lets the settings offer the lowest level.
    bool allowTestGLES2Ocean = false;
    Engine::Callback<void()> doWhenOpenOceanDone;

    void OnStart() override;

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    Engine::Routine Start();
    Engine::Routine LoadQualitySetting();
    void SetOcean(EnvionmentSceneType sceneType, QuilityLevel level, const std::string& stageName);
    void LoadSetting(EnvionmentSceneType sceneType, QuilityLevel level, const std::string& stageName);
    void SetNowEnvSetting(std::shared_ptr<EnvSettingStage> envSetting);

    Engine::Field<EnvLight> _envLights{this, "_envLights", Engine::Unset::StaysEmpty};
    Engine::Field<EnvOcean> _envOcean{this, "_envOcean"};
    Engine::FieldList<PostEffect> _postEffectList{this, "_postEffectList"};
    Engine::Field<EnvRTT> _envRtt{this, "_envRtt", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::Light> _flareList{this, "_flareList"};
    Engine::Field<Engine::SceneObject> _cloudObj{this, "_cloudObj", Engine::Unset::StaysEmpty};

    std::shared_ptr<EnvSettingStage> _nowEnvSetting;
    std::shared_ptr<::EnvQualitySettingDB> _envQualitySettingDB;
    EnvionmentSceneType _nowSceneType = EnvionmentSceneType::None;
    std::string _stageName;
    BaseOceanRTTManager* _nowBaseOceanRTT = nullptr;  ///< a part of the same template
    int _lightRequest = 0;                            ///< the number of the one that counts
};
