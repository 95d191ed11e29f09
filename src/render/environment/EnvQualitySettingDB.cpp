/*
 * Finds the water setting for a level of quality and a kind of scene with two linear searches: the
 * database picks the entry of the level, and that entry then picks the kind of scene.
 */
#include "render/environment/EnvQualitySettingDB.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(EnvQualitySettingDB);

void EnvQualitySettingData::AddSceneSetting(std::shared_ptr<EnvQualitySceneSettingData> sceneData) {
    HOTFIX(AddSceneSetting, sceneData);
    QualitySceneSettingList->push_back(std::move(sceneData));
}

std::shared_ptr<EnvQualitySceneSettingData> EnvQualitySettingData::GetSettingByWaterType(
    EnvionmentSceneType sceneType) const {
    HOTFIX(GetSettingByWaterType, sceneType);
    // Null entries, which AddSceneSetting would append like others, are passed over.
    for (const auto& scene : QualitySceneSettingList.Get())
        if (scene && scene->EnvSceneType == sceneType) return scene;
    return nullptr;
}

std::shared_ptr<EnvQualitySceneSettingData> EnvQualitySettingDB::GetNowQualitySetting(
    GameConfig::QuilityLevel level, EnvionmentSceneType sceneType) const {
    HOTFIX(GetNowQualitySetting, level, sceneType);
    for (const auto& entry : envQualitySettingList)
        if (entry->QuilityLevel == level) return entry->GetSettingByWaterType(sceneType);
    return nullptr;
}
