#pragma once

#include <vector>

/// How far a score has come on its way through the levels of an activity.
struct ActiviyScoreInfo {
    std::vector<int> LevelCounts;  ///< the scores at which the levels begin, in ascending order
    int CurrentLevel = 0;          ///< how many of them are reached
    int LevelScore = 0;            ///< above the last one that is reached
    int NextLevelScore = 0;        ///< still missing to the next one; 0 when all are reached
};
