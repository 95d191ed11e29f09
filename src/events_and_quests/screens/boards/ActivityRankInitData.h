#pragma once

#include <memory>

#include "engine/object/Data.h"
#include "protocol/messages/Forward.h"

/// Who is ranked: the members of the own alliance, or all players.
enum class RankType { WonderWithMember = 0, RoutineWithAllPlayer = 1 };

/// What ActivityRankUI is opened with.
struct ActivityRankInitData : Engine::Data {
    ActivityRankInitData(std::shared_ptr<Wire::ClientActivityInfo> info, RankType type)
        : Info(std::move(info)), Type(type) {}

    std::shared_ptr<Wire::ClientActivityInfo> Info;  ///< the server's notices change it in place
    RankType Type;
};
