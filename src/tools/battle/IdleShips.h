#pragma once

#include <string>
#include <vector>

/// A ship of the player that neither moved nor fired for half a minute or more, while others of his did.
struct IdleShip {
    float seconds;
    std::string story;  ///< which, where and when
};

/// Fights every stage with the seeds from 1 to this one, on all cores. The longest time comes first.
std::vector<IdleShip> FindIdleShips(int seeds);
