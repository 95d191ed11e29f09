#pragma once

#include <algorithm>
#include <cstdint>

/// For the conditions of quests: adds up what the things are worth until the count is reached, and says if it is.
bool CountUpTo(int count, int& progress, const auto& things, const auto& worthOf) {
    progress = 0;
    for (const auto& thing : things) {
        progress = int(std::min<std::int64_t>(std::int64_t(progress) + worthOf(thing), count));
        if (progress == count) break;
    }
    return progress == count;
}
