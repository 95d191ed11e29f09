#pragma once

#include <vector>

#include "ui/lists/RecordRows.h"

class ActiviyScoreInfo;
namespace Engine {
class Image;
class RectTransform;
}  // namespace Engine

/// Shows how far a score has come through the levels of an activity. Each level takes an equal share of the bar,
/// whatever its points.
class LevelProgressBar : public Engine::Component {
public:
    /// Activities with more use a SimpleLevelProgressBar; this one then hides.
    static constexpr std::size_t MostLevels = 5;

    void Set(const ActiviyScoreInfo& score);
    void RunScrollBarEffect(float fill);

private:
    void InitLevelLine(const std::vector<int>& levelScores);

    Engine::Field<Engine::RectTransform> LevelBarRoot{this, "LevelBarRoot"};
    Engine::Field<Engine::Image> LevelFillImage{this, "LevelFillImage"};
    Engine::Field<Engine::SceneObject> LevelLineItem{this, "LevelLineItem"};  ///< between two levels
    Engine::Field<Engine::SceneObject> LevelScoreItem{this, "LevelScoreItem", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> ScoreRootRec{this, "ScoreRootRec", Engine::Unset::StaysEmpty};
    /// Stands where the fill ends.
    Engine::Field<Engine::RectTransform> ScoreRectTransform{this, "ScoreRectTransform", Engine::Unset::StaysEmpty};

    RecordRows _levelLineItems, _levelScoreItems;
};
