#pragma once

#include <vector>

#include "core/types/DateTime.h"

/// How far a score has come on its way through the levels of an activity. A score that grows by itself is predicted
/// between the server's notices.
class ActiviyScoreInfo {
public:
    ActiviyScoreInfo(int score, std::vector<int> levelCounts);

    std::vector<int> LevelCounts;  ///< the scores at which the levels begin, in ascending order
    int CurrentLevel = 0;          ///< how many of them are reached
    int LevelScore = 0;            ///< above the last one that is reached
    int NextLevelScore = 0;        ///< still missing to the next one; 0 when all are reached

    /// With the predicted growth.
    int Score() const;
    /// From the level before; 0 for a level that there is not.
    int GetDistantToNextLevel(int level) const;

    void UpdateScore(int score);
    /// Points a second since this time of a message. They count from the next FakeUpdate.
    void UpdateFakeScoreSetting(int scoreRate, int updateTime);
    /// Once a second while the score is shown.
    void FakeUpdate();

private:
    void ComputeLevel();

    Core::DateTime _updateTime;  ///< on the server's clock
    int _scoreRate = 0;
    int _score;
    int _fakePoint = 0;
};
