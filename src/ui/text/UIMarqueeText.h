#pragma once

#include "engine/template/Field.h"
#include "engine/ui/RectTransform.h"

/// Scrolls a text that is wider than its parent to its end, again and again.
class UIMarqueeText : public Engine::Component {
public:
    Engine::Field<float> StartDelayTime{this, "StartDelayTime", 1};  ///< in seconds
    Engine::Field<float> MovingSpeed{this, "MovingSpeed", 60};       ///< in units per second
    Engine::Field<float> EndDelayTime{this, "EndDelayTime", 1};      ///< in seconds

    void OnEnabled() override { SetUp(); }
    void OnFrame() override;

private:
    enum class State { Start = 0, Moving = 1, End = 2 };

    void SetUp();
    void Move();
    /// Puts the left edge so far from its anchor and leaves the size alone.
    void PlaceLeftEdge(float offset);

    float _countDown = 0;
    State _state = State::Start;
};
