/*
 * Draws a score as a bar in which each level takes an equal share of the width, however many
 * points it spans. Set works out the fill, places the lines between the levels and the optional
 * score labels, and moves the optional score marker to the end of the fill. With no levels, or
 * more than MostLevels, the whole object is switched off.
 */
#include "events_and_quests/screens/scores/LevelProgressBar.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"

ENGINE_COMPONENT(LevelProgressBar);

namespace {

/// Hangs it on this share of its parent's width, at its own height.
void PlaceAt(Engine::SceneObject& item, float share) {
    Engine::RectTransform& rect = *item.GetTransform().AsRect();
    // Both anchors get the same x, so the item keeps its width and follows the parent when that is
    // resized.
    rect.SetAnchors({share, rect.AnchorMin().y}, {share, rect.AnchorMax().y});
    rect.SetAnchoredPosition({0, rect.AnchoredPosition().y});
}

}  // namespace

void LevelProgressBar::Set(const ActiviyScoreInfo& score) {
    HOTFIX(Set, score);
    const std::size_t levels = score.LevelCounts.size();
    const bool isShown = levels > 0 && levels <= MostLevels;
    GetObject().SetActive(isShown);
    if (!isShown) return;

    // The bar is full once CurrentLevel, counted from 0, reaches the number of levels. Below that,
    // level 1 of 4 with 50 of 200 points gives (0.25 + 1) / 4 = 0.3125.
    float fill = 1;
    if (score.CurrentLevel < int(levels)) {
        // Levels of the same score leave nothing to go through.
        const int span = std::max(1, score.GetDistantToNextLevel(score.CurrentLevel));
        fill =
            std::clamp((float(score.LevelScore) / float(span) + float(score.CurrentLevel)) / float(levels), 0.f, 1.f);
    }
    RunScrollBarEffect(fill);
    InitLevelLine(score.LevelCounts);
    if (ScoreRectTransform && ScoreRootRec)
        ScoreRectTransform->SetAnchoredPosition(
            {fill * ScoreRootRec->Width(), ScoreRectTransform->AnchoredPosition().y});
}

void LevelProgressBar::RunScrollBarEffect(float fill) {
    HOTFIX(RunScrollBarEffect, fill);
    LevelFillImage->SetFillAmount(fill);
}

void LevelProgressBar::InitLevelLine(const std::vector<int>& levelScores) {
    HOTFIX(InitLevelLine, levelScores);
    const auto levels = float(levelScores.size());
    // Lines stand only between levels: 4 levels give 3 lines, at 0.25, 0.5 and 0.75. Skipping the
    // first element needs at least one level, which Set has checked.
    _levelLineItems.Show(
        *LevelLineItem, std::vector(levelScores.begin() + 1, levelScores.end()),
        [levels](Engine::SceneObject& line, int, int index) { PlaceAt(line, float(index + 1) / levels); });
    if (!LevelScoreItem) return;
    // The added 0 labels the left end, so 4 levels give 5 labels, from 0 to the full width.
    std::vector<int> scores{0};
    scores.insert(scores.end(), levelScores.begin(), levelScores.end());
    _levelScoreItems.Show(*LevelScoreItem, scores, [levels](Engine::SceneObject& label, int score, int index) {
        PlaceAt(label, float(index) / levels);
        if (auto* const text = label.GetInChildren<Engine::TextGraphic>(Engine::Inactive::Include))
            text->SetText(ORVUtility::ConvertIntToStringWithCommas(score));
    });
}
