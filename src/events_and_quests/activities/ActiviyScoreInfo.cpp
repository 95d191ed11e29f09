/*
 * Splits a score into the level reached, the points above it and the points missing to the next.
 * The score is the server's value plus a predicted growth, and the constructor, UpdateScore and
 * FakeUpdate each end in ComputeLevel so that the public fields match it. UpdateFakeScoreSetting
 * only stores rate and time, which FakeUpdate then uses.
 */
#include "events_and_quests/activities/ActiviyScoreInfo.h"

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"

ActiviyScoreInfo::ActiviyScoreInfo(int score, std::vector<int> levelCounts)
    : LevelCounts(std::move(levelCounts)), _score(score) {
    ComputeLevel();
}

int ActiviyScoreInfo::Score() const {
    HOTFIX(Score);
    // Added in 64 bits, because the sum of two ints may not fit into one.
    return Core::Saturate(std::int64_t(_score) + _fakePoint);
}

// With levels at 100, 300 and 600, a score of 350 gives CurrentLevel 2, LevelScore 50 and
// NextLevelScore 250.
void ActiviyScoreInfo::ComputeLevel() {
    HOTFIX(ComputeLevel);
    const std::int64_t score = Score();
    CurrentLevel = NextLevelScore = 0;
    LevelScore = Score();
    for (const int threshold : LevelCounts) {
        if (score < threshold) {
            NextLevelScore = Core::Saturate(threshold - score);
            return;
        }
        LevelScore = Core::Saturate(score - threshold);
        ++CurrentLevel;
    }
}

int ActiviyScoreInfo::GetDistantToNextLevel(int level) const {
    HOTFIX(GetDistantToNextLevel, level);
    if (level < 0 || level >= std::ssize(LevelCounts)) return 0;
    const auto index = std::size_t(level);
    // Levels count from 0 here: with 100 and 300, level 0 gives 100 and level 1 gives 200.
    return Core::Saturate(std::int64_t(LevelCounts[index]) - (level == 0 ? 0 : LevelCounts[index - 1]));
}

void ActiviyScoreInfo::UpdateScore(int score) {
    HOTFIX(UpdateScore, score);
    _score = score;
    ComputeLevel();
}

void ActiviyScoreInfo::UpdateFakeScoreSetting(int scoreRate, int updateTime) {
    HOTFIX(UpdateFakeScoreSetting, scoreRate, updateTime);
    _scoreRate = scoreRate;
    _updateTime = Utility::Time::ServerTimeOf(updateTime);
}

void ActiviyScoreInfo::FakeUpdate() {
    HOTFIX(FakeUpdate);
    const Core::DateTime now = Utility::Time::TimeManager::Instance()->ServerDateTime();
    const std::int64_t seconds = Core::Truncate((now - _updateTime).TotalSeconds());
    // Computed anew from the whole time span, not added up, so the number of calls does not
    // matter. 90 seconds at rate 2 give 180.
    _fakePoint = _scoreRate >= 1 ? Core::Saturate(seconds * _scoreRate) : 0;
    ComputeLevel();
}
