#pragma once

#include <memory>
#include <vector>

#include "engine/object/Data.h"

namespace ProtocolDefine {
struct StageReward;
}

/// Opens the window with what the runs of a sweep have brought.
struct PVESweepInitData : Engine::Data {
    explicit PVESweepInitData(std::vector<std::shared_ptr<ProtocolDefine::StageReward>> rewards)
        : Rewards(std::move(rewards)) {}

    std::vector<std::shared_ptr<ProtocolDefine::StageReward>> Rewards;  ///< one for each run
};
