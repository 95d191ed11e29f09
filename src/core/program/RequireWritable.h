#pragma once

#include <filesystem>

namespace Core {

/// For a program that keeps files there: makes the folder if needed, and throws std::system_error that names it when no
/// file can be written.
void RequireWritable(const std::filesystem::path& folder);

/// The same for a folder with the player's keys: one that it makes, or that bears our name, is open to its owner alone.
/// Throws std::runtime_error when it belongs to somebody else.
void RequireOwn(const std::filesystem::path& folder);

}  // namespace Core
