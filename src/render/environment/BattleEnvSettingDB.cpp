/*
 * Finds a stage's light in two steps: EnvMapping turns quality and stage into a setting name, and
 * EnvSettingStageList is searched for that name. The public look-ups are built from GetStage,
 * IndexOf and the range check of GetEnvSettingByIndex, so a miss passes through them without
 * special handling. Both searches are linear and take the first match.
 */
#include "render/environment/BattleEnvSettingDB.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(BattleEnvSettingDB);

std::vector<std::string> BattleEnvSettingDB::GetSettingNames() const {
    HOTFIX(GetSettingNames);
    std::vector<std::string> names;
    // Empty slots are left out, so a place among the names is not always an index of the list: for
    // A, empty, B, the name B is at 1 but its setting at 2.
    for (const auto& setting : EnvSettingStageList.Get())
        if (setting) names.push_back(setting->name);
    return names;
}

std::shared_ptr<EnvSettingStage> BattleEnvSettingDB::GetEnvSetting(const std::string& settingName) const {
    HOTFIX(GetEnvSetting, settingName);
    // For an unknown name IndexOf gives -1, which the range check turns into null.
    return GetEnvSettingByIndex(IndexOf(settingName));
}

std::shared_ptr<EnvSettingStage> BattleEnvSettingDB::GetEnvSetting(QuilityLevel qualityLv,
                                                                   const std::string& stageName) const {
    HOTFIX(GetEnvSetting, qualityLv, stageName);
    return GetEnvSettingByIndex(GetEnvSettingIndex(qualityLv, stageName));
}

std::shared_ptr<EnvSettingStage> BattleEnvSettingDB::GetEnvSettingByIndex(int index) const {
    HOTFIX(GetEnvSettingByIndex, index);
    const auto& settings = EnvSettingStageList.Get();
    return index >= 0 && index < std::ssize(settings) ? settings[std::size_t(index)] : nullptr;
}

int BattleEnvSettingDB::GetEnvSettingIndex(QuilityLevel qualityLv, const std::string& stageName) const {
    HOTFIX(GetEnvSettingIndex, qualityLv, stageName);
    const EnvQualityStageMapping* const stage = GetStage(qualityLv, stageName);
    // -1 stands for two cases: the stage has no mapping, or its mapping names a setting that isn't
    // in the list.
    return stage ? IndexOf(stage->EnvStageSettingName) : -1;
}

int BattleEnvSettingDB::IndexOf(const std::string& settingName) const {
    HOTFIX(IndexOf, settingName);
    const auto& settings = EnvSettingStageList.Get();
    const auto found =
        std::ranges::find_if(settings, [&](const auto& setting) { return setting && setting->name == settingName; });
    return found == settings.end() ? -1 : int(found - settings.begin());
}

const EnvQualityStageMapping* BattleEnvSettingDB::GetStage(QuilityLevel qualityLv, const std::string& stageName) const {
    HOTFIX(GetStage, qualityLv, stageName);
    // The answer points into EnvMapping instead of at a copy; SetStageSetting relies on this to
    // change an entry in place.
    for (const auto& mapping : EnvMapping)
        if (mapping->Quality == qualityLv && mapping->StageName.Get() == stageName) return &*mapping;
    return nullptr;
}

void BattleEnvSettingDB::SetStageSetting(QuilityLevel qualityLv, const std::string& stageName,
                                         const std::string& settingName) {
    HOTFIX(SetStageSetting, qualityLv, stageName, settingName);
    auto* mapping = const_cast<EnvQualityStageMapping*>(GetStage(qualityLv, stageName));
    // A new entry gets its key from the lines below, which for a found one merely write the same
    // key again. The setting name isn't checked against the list.
    if (!mapping) mapping = &*EnvMapping.Add();
    mapping->Quality = qualityLv;
    mapping->StageName = stageName;
    mapping->EnvStageSettingName = settingName;
}
