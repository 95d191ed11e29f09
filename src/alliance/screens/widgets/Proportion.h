#pragma once

#include <string>

#include "core/types/Format.h"

/// How much there is of what there can be.
struct Proportion {
    int has = 0, most = 0;

    /// 1,200/2,000
    std::string Text() const { return Core::Format("{0:#,0}/{1:#,0}", has, most); }
    /// From 0 to 1; 0 where there can be nothing.
    float Share() const { return most > 0 ? float(has) / float(most) : 0; }
};
