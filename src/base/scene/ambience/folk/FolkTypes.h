#pragma once

#include <vector>

#include "engine/object/Tracked.h"

class WindingNode;

/// A kind of place where the folk work. Events and the node map carry it as a number.
enum class FolkArea {
    Resource = 1,
    Construction = 2,
    Research = 3,
    Repair = 4,
    Shipyard = 5,
    IdleArea = 6,
    MilitaryArea = 7
};

namespace Folk {

using WalkNodes = std::vector<Engine::Ref<WindingNode>>;

}  // namespace Folk
