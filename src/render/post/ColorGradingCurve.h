#pragma once

#include <optional>

#include "engine/motion/Curve.h"

/// A tone curve of the colour grading.
class ColorGradingCurve : public Engine::Record {
public:
    ColorGradingCurve() = default;
    /// A curve that loops repeats after the length of `bounds`.
    ColorGradingCurve(Engine::Curve keys, float zeroValue, bool loop, Engine::Vector2 bounds);

    Engine::Field<Engine::Curve> curve{this, "curve"};

    /// Prepares a looping curve for Evaluate, after each change of its keys.
    void Cache();
    float Evaluate(float t) const;

private:
    Engine::Field<bool> m_Loop{this, "m_Loop"};
    Engine::Field<float> m_ZeroValue{this, "m_ZeroValue"};  ///< of a curve without keys
    Engine::Field<float> m_Range{this, "m_Range", 1};
    std::optional<Engine::Curve> m_InternalLoopingCurve;
};
