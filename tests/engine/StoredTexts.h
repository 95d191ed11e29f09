#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

#include "engine/TestWorld.h"

namespace Engine {

/// Everything that the game has written to the device.
inline std::string StoredTexts(const TestWorld& world) {
    std::ostringstream all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(world.folder.path / "data"))
        if (entry.is_regular_file()) all << std::ifstream(entry.path()).rdbuf();
    return all.str();
}

}  // namespace Engine
