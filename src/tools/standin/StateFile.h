#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/standin/Player.h"

namespace Standin {

/// The one file in which the server keeps its players. It is replaced as a whole, so a crash leaves the old or the new.
class StateFile {
public:
    explicit StateFile(std::filesystem::path path) : _path(std::move(path)) {}

    /// Nobody when there is no file yet. Throws std::runtime_error when it is damaged, and leaves it as it is.
    std::vector<PlayerState> Read();
    /// Takes the player's present state into the next Write.
    void Update(const PlayerState& player);
    /// Does nothing unless something has changed. Throws std::system_error.
    void Write();

private:
    const std::filesystem::path _path;
    std::map<std::uint64_t, std::string> _players;  ///< as they stand in the file, by account
    bool _hasChanged = false;
};

}  // namespace Standin
