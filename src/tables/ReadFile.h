#pragma once

#include <filesystem>
#include <string>

namespace Tavrin {

/// All bytes of a file. Throws std::system_error with the path when it cannot be read.
std::string ReadFile(const std::filesystem::path& path);

}  // namespace Tavrin
