/*
 * Maps a quality level to a fixed preset of shadows, detail bias and skipped texture levels.
 */
#include "services/settings/EngineQuality.h"

#include <algorithm>
#include <array>

const EngineQuality& EngineQuality::Of(GameConfig::QuilityLevel level) {
    using Engine::Shadows;
    using enum Shadows::Resolution;
    constexpr auto Baked = Shadows::MaskMode::Baked, BakedFarAway = Shadows::MaskMode::BakedFarAway;
    static constexpr std::array<EngineQuality, 4> Levels{{
        {{Shadows::Kind::None, Baked, Low, 0, 0}, 0.7f, 1},
        {{Shadows::Kind::Hard, Baked, Low, 40, 0}, 1, 0},
        {{Shadows::Kind::Hard, BakedFarAway, Medium, 70, 0}, 1.5f, 0},
        {{Shadows::Kind::HardAndSoft, BakedFarAway, High, 150, 2}, 2, 0},
    }};
    // Fast (1) gives index 0 and Beautiful (4) gives 3; Fastest (0) would give -1 and is clamped
    // to the first preset.
    const int index = int(level) - int(GameConfig::QuilityLevelMin);
    return Levels[std::size_t(std::clamp(index, 0, int(Levels.size()) - 1))];
}
