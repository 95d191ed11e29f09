#pragma once

#include <memory>

#include "core/types/OrderedMap.h"

class BuildingSpaceInfo;

/// The spaces of the home base by their ids.
using BuildingSpaceInfos = Core::OrderedMap<int, std::shared_ptr<BuildingSpaceInfo>>;

/// What happened to a building space.
enum class BuildingAction {
    None = 0,  ///< a job began, or the space was read anew or locked or unlocked
    Constructed = 1,
    Upgraded = 2,
    Destroyed = 3,
    Cancel = 4,  ///< the job was cancelled
    Clear = 5,   ///< the area that holds the space was locked again
};

/// No building rises above it; the tables may end its levels sooner.
constexpr int HighestBuildingLevel = 30;
