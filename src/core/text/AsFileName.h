#pragma once

#include <algorithm>
#include <string>

namespace Core {

/// Makes a text that others have chosen the name of a file, which cannot lead out of its folder.
inline std::string AsFileName(std::string name) {
    const auto isUnsafe = [](unsigned char letter) { return letter == '/' || letter == '\\' || letter < ' '; };
    std::ranges::replace_if(name, isUnsafe, '_');
    return name.empty() || name == "." || name == ".." ? "_" : name;
}

}  // namespace Core
