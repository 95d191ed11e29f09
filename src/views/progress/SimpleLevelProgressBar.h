#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

class ActiviyScoreInfo;

/// Shows the level that the player's score in an activity has reached, and how far it is on its way to the next one.
class SimpleLevelProgressBar : public Engine::Component {
public:
    /// Activities with less than these have no use for the bar, which then hides.
    static constexpr int LeastLevels = 6;

    void Set(const ActiviyScoreInfo& score);

private:
    Engine::Field<Engine::Text> LevelText{this, "LevelText"};
    Engine::Field<Engine::Image> NormalFillImage{this, "NormalFillImage"};
    Engine::Field<Engine::Text> FrontScore{this, "FrontScore"};  ///< where the level begins
    Engine::Field<Engine::Text> LastScore{this, "LastScore"};    ///< where it ends
    Engine::Field<Engine::RectTransform> ScoreRectTransform{this,
                                                            "ScoreRectTransform"};  ///< stands where the fill ends
};
