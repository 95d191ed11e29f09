#pragma once

#include <memory>
#include <string>
#include <vector>

#include "render/environment/EnvSettingStage.h"
#include "services/settings/GameConfig.h"

/// Names the light of one stage at one level of quality.
struct EnvQualityStageMapping : Engine::Record {
    EnvQualityStageMapping Clone() const { return *this; }

    Engine::Field<GameConfig::QuilityLevel> Quality{this, "Quality"};
    Engine::Field<std::string> StageName{this, "StageName"};
    Engine::Field<std::string> EnvStageSettingName{this, "EnvStageSettingName"};
};

/// The lights of the stages; a data asset. Look-ups answer null or -1 for what is missing, and try no other level.
class BattleEnvSettingDB : public Engine::Asset, public Engine::FieldOwner {
public:
    using QuilityLevel = GameConfig::QuilityLevel;

    static constexpr std::string_view FILE_NAME = "BattleEnvSettingDB.asset";

    std::vector<std::string> GetSettingNames() const;
    std::shared_ptr<EnvSettingStage> GetEnvSetting(const std::string& settingName) const;
    std::shared_ptr<EnvSettingStage> GetEnvSetting(QuilityLevel qualityLv, const std::string& stageName) const;
    std::shared_ptr<EnvSettingStage> GetEnvSettingByIndex(int index) const;
    int GetEnvSettingIndex(QuilityLevel qualityLv, const std::string& stageName) const;

    const EnvQualityStageMapping* GetStage(QuilityLevel qualityLv, const std::string& stageName) const;
    /// Changes the stage's mapping, or adds one.
    void SetStageSetting(QuilityLevel qualityLv, const std::string& stageName, const std::string& settingName);

    Engine::Field<std::vector<std::shared_ptr<EnvSettingStage>>> EnvSettingStageList{this, "EnvSettingStageList"};
    Engine::FieldList<EnvQualityStageMapping> EnvMapping{this, "EnvMapping"};

private:
    int IndexOf(const std::string& settingName) const;
};
