/*
 * Two plain groups of three colours, one for linear and one for logarithmic grading; all start as
 * Color::Clear, and defaultSettings answers a fresh group.
 */
#pragma once

#include "engine/maths/Geometry.h"

// What the colour grading starts from.

struct LinearColorSettings {
    Engine::Color lift = Engine::Color::Clear(), gamma = Engine::Color::Clear(), gain = Engine::Color::Clear();

    static LinearColorSettings defaultSettings() { return {}; }
};

struct LogColorSettings {
    Engine::Color slope = Engine::Color::Clear(), power = Engine::Color::Clear(), offset = Engine::Color::Clear();

    static LogColorSettings defaultSettings() { return {}; }
};
