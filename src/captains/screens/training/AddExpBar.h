#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A bar that fills up with the experience that a captain gains, level after level.
class AddExpBar : public Engine::Component {
public:
    /// Experience counts since level 1. `setLevel` hears of the shown level at each step.
    void Set(int level, int exp, int plusExp, Engine::Callback<void(int level)> setLevel);
    void SetLevelAndExp(int level, int exp);
    /// Where the bar is to stop; at the last level there is no next.
    void CountNewLevelAndExp(int level, int exp, int plusExp);

    void OnFrame() override;

private:
    static constexpr float Intensity = 0.05f;  ///< how much of a level it fills in a frame

    Engine::Field<Engine::Text> ExpText{this, "ExpText"};
    Engine::Field<Engine::Image> FillAmount{this, "FillAmount"};

    int _level = 0, _exp = 0;
    int _targetLevel = 0, _targetExp = 0;
    Engine::Callback<void(int)> _levelUpAction;
};
