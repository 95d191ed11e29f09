#pragma once

/// Powers are shown in steps of ten.
class PowerFormula {
public:
    /// The nearest multiple of ten that is not below the power.
    static int RoundUp(float power);
    static int RoundUp(double power);
};
