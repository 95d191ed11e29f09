/*
 * Turns an activity's score into a fill, a marker at its end and the two thresholds around the
 * current level.
 */
#include "views/progress/SimpleLevelProgressBar.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"

ENGINE_COMPONENT(SimpleLevelProgressBar);

void SimpleLevelProgressBar::Set(const ActiviyScoreInfo& score) {
    HOTFIX(Set, score);
    const int levels = int(score.LevelCounts.size());
    GetObject().SetActive(levels >= LeastLevels);
    if (levels < LeastLevels) return;

    // At the top nothing is missing, also for a score that has just reached it.
    const float fill =
        score.NextLevelScore == 0 ? 1 : float(score.LevelScore) / float(score.LevelScore + score.NextLevelScore);
    // With 30 points gained in the level and 70 missing, fill is 30 / 100 = 0.3.
    if (NormalFillImage) NormalFillImage->SetFillAmount(fill);
    if (LevelText) LevelText->SetText(std::to_string(score.CurrentLevel));
    if (ScoreRectTransform && NormalFillImage)
        ScoreRectTransform->SetAnchoredPosition(
            {fill * NormalFillImage->GetRect().Width(), ScoreRectTransform->AnchoredPosition().y});

    // Keeps the index within LevelCounts: with 6 levels, level 6 shows entries 4 and 5. Level 0
    // begins at 0 and ends at entry 0.
    const int level = std::min(score.CurrentLevel, levels - 1);
    const auto threshold = [&](int index) {
        return ORVUtility::ConvertIntToStringWithCommas(index < 0 ? 0 : score.LevelCounts[std::size_t(index)]);
    };
    if (FrontScore) FrontScore->SetText(threshold(level - 1));
    if (LastScore) LastScore->SetText(threshold(level));
}
