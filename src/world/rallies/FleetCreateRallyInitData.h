#pragma once

#include <cstdint>

#include "engine/object/Data.h"

namespace Utility::UI {

/// The fleet window opens with it to gather a rally against something on the world map.
struct FleetCreateRallyInitData : Engine::Data {
    std::uint64_t destination = 0;  ///< the id of what stands there
    std::int32_t x = 0, y = 0;
    std::int32_t size = 0;
    std::int32_t seconds = 0;  ///< for which the rally gathers
    std::int32_t maxRallySize = 0;

    FleetCreateRallyInitData(std::uint64_t destination_, std::int32_t x_, std::int32_t y_, std::int32_t size_,
                             std::int32_t seconds_, std::int32_t maxRallySize_)
        : destination(destination_), x(x_), y(y_), size(size_), seconds(seconds_), maxRallySize(maxRallySize_) {}
};

}  // namespace Utility::UI
