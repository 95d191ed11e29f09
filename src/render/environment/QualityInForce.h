#pragma once

#include <optional>

#include "services/settings/QualitySettingDB.h"

/// The level of the graphics, or none when the quality settings have no entry for it.
inline std::optional<GameConfig::QuilityLevel> QualityInForce() {
    const QualitySettingDB* const qualities = QualitySettingDB::Instance();
    const QualitySettingData* const entry = qualities ? qualities->GetNowQualitySettingData() : nullptr;
    return entry ? std::optional(entry->QuilityLevel()) : std::nullopt;
}
