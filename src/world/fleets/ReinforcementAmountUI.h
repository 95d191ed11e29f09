#pragma once

#include <cstdint>
#include <string>

#include "engine/object/Data.h"
#include "world/WorldTypes.h"

/// The window that says how many ships a member can still take in. So far there is only what it opens with.
class ReinforcementAmountUI {
public:
    struct ReinforceInitData : Engine::Data {
        ReinforceInitData(std::uint64_t areaObjID, WorldMapPosition position, int size, std::string name)
            : TargetName(std::move(name)), WorldPos(position), DestinationObjID(areaObjID), DestinationSize(size) {}

        std::string TargetName;
        WorldMapPosition WorldPos;
        std::uint64_t DestinationObjID;
        int DestinationSize;  ///< in tiles
    };
};
