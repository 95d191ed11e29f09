#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/loop/Log.h"

namespace Engine {

/// As people read it. Further lines of the text are set in, so that none looks like another line of the log.
inline std::string LogLine(LogLevel level, std::string_view text) {
    static constexpr std::array names{"info", "warning", "error", "exception"};
    std::string line = std::string("[") + names[std::size_t(level)] + "] ";
    for (const char letter : text) {
        line += letter;
        if (letter == '\n') line += "    ";
    }
    return line + '\n';
}

}  // namespace Engine
