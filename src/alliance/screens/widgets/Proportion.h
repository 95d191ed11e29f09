#pragma once

#include <string>

/// How much there is of what there can be.
struct Proportion {
    int has = 0, most = 0;

    /// 1200/2000
    std::string Text() const { return std::to_string(has) + "/" + std::to_string(most); }
    /// From 0 to 1; 0 where there can be nothing.
    float Share() const { return most > 0 ? float(has) / float(most) : 0; }
};
