#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Only the letters from A to Z, so that it is the same in every language.
inline std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

/// The last part of a path.
inline std::string_view FileNameOf(std::string_view path) {
    return path.substr(path.rfind('/') + 1);
}

/// With its dot; empty when there is none.
inline std::string_view ExtensionOf(std::string_view path) {
    const std::string_view file = FileNameOf(path);
    const std::size_t dot = file.rfind('.');
    return dot == std::string_view::npos ? std::string_view() : file.substr(dot);
}

inline std::string_view WithoutExtension(std::string_view path) {
    return path.substr(0, path.size() - ExtensionOf(path).size());
}

}  // namespace Engine
