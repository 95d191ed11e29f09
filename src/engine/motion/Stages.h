#pragma once

#include <vector>

#include "engine/maths/Geometry.h"

namespace Engine {

/// The value at a part, from 0 to 1, of a life whose stages follow each other evenly.
template <class T>
T AmongStages(const std::vector<T>& stages, float part, const T& withoutStages) {
    if (stages.empty()) return withoutStages;
    const float place = std::clamp(part, 0.0f, 1.0f) * float(stages.size() - 1);
    const auto before = std::size_t(place);
    return Mix(stages[before], stages[std::min(before + 1, stages.size() - 1)], place - float(before));
}

}  // namespace Engine
