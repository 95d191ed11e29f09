#pragma once

struct WorldSceneUtility {
    /// Shows a troop of the player on the world map; the percentage is the part of its way behind it, from 0 to 1.
    /// There is no world map yet.
    static void FollowTroop([[maybe_unused]] int troopId, [[maybe_unused]] float percentage) {}
};
