#pragma once

namespace GameLogic {

/// How finely a battle is stepped. A record replays only at the pace at which it was made.
struct BattlePace {
    int fps;
    int aiThinkFrames;
};

// As servers compute them.
constexpr BattlePace PaceOfPlayerBattles{5, 1};
constexpr BattlePace PaceOfStages{10, 3};
/// What the checks of devices use.
constexpr BattlePace PaceOfChecks{30, 10};

}  // namespace GameLogic
