#pragma once

#include <functional>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "resources/bundles/VarientType.h"
#include "services/settings/QualitySettingData.h"

/// The levels of the graphics, one of which the player has chosen in GameConfig; a settings asset.
class QualitySettingDB : public LocalScriptableConfigSingleton<QualitySettingDB>, public Engine::FieldOwner {
public:
    using QuilityLevel = GameConfig::QuilityLevel;

    // The level in force.
    /// Null when the level has no entry.
    const QualitySettingData* GetNowQualitySettingData() const { return GetQuality(GameConfig::CurrentQuality()); }
    /// Fast when the level has no entry.
    QuilityLevel GetNowQualityLevel() const;
    /// Which bundles of those with variants serve.
    Utility::Resource::VarientType GetQualityBundleVariant() const;
    bool BuildingEffectDisable() const;

    /// Null when there is no entry.
    const QualitySettingData* GetQuality(QuilityLevel level) const;
    /// -1 when there is no entry.
    int GetQualityIndex(QuilityLevel level) const;
    /// Puts the entry where it belongs by its level.
    void AddQualitySetting(const QualitySettingData& data);
    /// Replaces the entries by those that follow from the engine's own levels.
    void Init();

    /// Sets up the engine for the level in force.
    void ApplyNowQualitySetting(bool updateWater);
    void ApplyPowerSavingMode(bool enable);

    /// While it answers false, a new level leaves the frame rate alone.
    std::function<bool(const QualitySettingDB&)> IsSyncRateAppliable;

protected:
    void Initialize() override;

private:
    Engine::FieldList<QualitySettingData> _qualitySettingList{this, "_qualitySettingList"};
};
