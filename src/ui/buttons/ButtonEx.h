#pragma once

#include <optional>

#include "ui/buttons/ButtonScale.h"

/// A button that ignores clicks that follow the last one too closely.
class ButtonEx : public ButtonScale {
public:
    /// The longest gap there is, in seconds.
    static constexpr float s_COMMON_RESUME_TIME = 1;

    Engine::Field<float> ResumeTime{this, "ResumeTime", s_COMMON_RESUME_TIME};

    /// How long further clicks are ignored, in seconds of the game's time.
    float SelfTime() const;

    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    std::optional<double> _lastClickTime;
};
