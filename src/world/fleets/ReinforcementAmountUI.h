#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/object/Data.h"
#include "world/WorldTypes.h"

/// The window that says how many ships can still be sent somewhere as a reinforcement. So far there is only what it
/// opens with.
class ReinforcementAmountUI {
public:
    struct ReinforceInitData : Engine::Data {
        /// To a member of the player's alliance, whose record tells how many there are and can be.
        ReinforceInitData(std::uint64_t areaObjID, WorldMapPosition position, int size, std::string name)
            : TargetName(std::move(name)), WorldPos(position), DestinationObjID(areaObjID), DestinationSize(size) {}
        /// To a building, with the most that it takes in and a function for how many are there.
        ReinforceInitData(std::uint64_t areaObjID, WorldMapPosition position, int size, int maxReinforce,
                          std::function<int()> onGetAmount)
            : MaxReinforce(maxReinforce),
              OnGetAmount(std::move(onGetAmount)),
              WorldPos(position),
              DestinationObjID(areaObjID),
              DestinationSize(size) {}

        std::string TargetName;
        int MaxReinforce = 0;
        std::function<int()> OnGetAmount;  ///< empty for a member
        WorldMapPosition WorldPos;
        std::uint64_t DestinationObjID;
        int DestinationSize;  ///< in tiles
    };
};
