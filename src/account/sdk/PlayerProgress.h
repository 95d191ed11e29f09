#pragma once

#include <functional>
#include <memory>
#include <optional>

namespace ProtocolDefine {
struct StatisticsData;
}

namespace OrvSdk {

/// What AppsFlyerEvent asks about the player; a service of the runtime. The subsystems that know fill it in. Nothing is
/// the answer of one that is not ready.
struct PlayerProgress {
    /// The level of the highest headquarters.
    std::function<std::optional<int>()> headquartersLevel;
    std::function<std::optional<int>()> captainCount;
    std::function<std::optional<int>()> partCount;
    /// 2 when the tutorial's chapter is complete.
    std::function<std::optional<int>(int chapter)> chapterState;
    std::function<std::optional<int>(int stage)> stageStars;
    /// The player's own record, which may be changed.
    std::function<std::shared_ptr<ProtocolDefine::StatisticsData>()> statistics;
};

}  // namespace OrvSdk
