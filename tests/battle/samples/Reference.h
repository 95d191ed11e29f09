#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/device/Folders.h"
#include "tables/ReadFile.h"

namespace GameLogic {

/// The built-in resource with which devices compare what they compute. BOWSPRIT_RECORD writes it anew first.
inline std::string ReferenceFor(const std::string& computed, const char* fileName) {
    const std::filesystem::path path = Engine::Folders().content / fileName;
    if (std::getenv("BOWSPRIT_RECORD")) std::ofstream(path, std::ios::binary) << computed;
    return Tavrin::ReadFile(path);
}

}  // namespace GameLogic
