#pragma once

#include "engine/render/RenderSettings.h"
#include "services/settings/GameConfig.h"

/// The engine's own levels of quality: where the entries of QualitySettingDB begin.
struct EngineQuality {
    Engine::Shadows shadows;
    float detailBias;
    int skippedTextureLevels;

    /// Levels without an entry count as the nearest one.
    static const EngineQuality& Of(GameConfig::QuilityLevel level);
};
