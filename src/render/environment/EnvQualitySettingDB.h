#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "render/environment/EnvQualitySceneSettingData.h"
#include "services/settings/GameConfig.h"

/// The waters of all kinds of scene at one level of quality.
struct EnvQualitySettingData : Engine::Record {
    explicit EnvQualitySettingData(GameConfig::QuilityLevel level = {}) { QuilityLevel = level; }

    void AddSceneSetting(std::shared_ptr<EnvQualitySceneSettingData> sceneData);
    /// The first entry for this kind of scene, or null.
    std::shared_ptr<EnvQualitySceneSettingData> GetSettingByWaterType(EnvionmentSceneType sceneType) const;

    Engine::Field<GameConfig::QuilityLevel> QuilityLevel{this, "QuilityLevel"};
    Engine::Field<std::vector<std::shared_ptr<EnvQualitySceneSettingData>>> QualitySceneSettingList{
        this, "QualitySceneSettingList"};
};

/// Which water each kind of scene has at each level of quality; a data asset.
class EnvQualitySettingDB : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view PATH = "Assets/PublicAssets/Env/EnvQualitySettingDB.asset";

    /// Asks the first entry of the level alone. Null when there is none, or it lacks the kind of scene.
    std::shared_ptr<EnvQualitySceneSettingData> GetNowQualitySetting(GameConfig::QuilityLevel level,
                                                                     EnvionmentSceneType sceneType) const;

    Engine::FieldList<EnvQualitySettingData> envQualitySettingList{this, "envQualitySettingList"};
};
