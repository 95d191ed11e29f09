#pragma once

/// A stack of ships of the player.
class ShipSetInfo {
public:
    int ShipId = 0;
    int Count = 0;
};
