#pragma once

#include <filesystem>

namespace Core {

/// For a program that keeps files there: makes the folder if needed, and throws std::system_error that names it when no
/// file can be written.
void RequireWritable(const std::filesystem::path& folder);

}  // namespace Core
