#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/standin/Player.h"

namespace Standin {

/// The one file in which the server keeps its players and what they share.
/// It is replaced as a whole, so a crash leaves the old or the new.
class StateFile {
public:
    /// A player, or something shared.
    struct Entry {
        std::uint64_t account = 0, id = 0;  ///< of a player
        std::string name{};                 ///< of something shared
        KeptState kept{};
    };

    explicit StateFile(std::filesystem::path path) : _path(std::move(path)) {}

    /// Nothing when there is no file yet. Throws std::runtime_error when it is damaged or another
    /// version's, and leaves it as it is.
    std::vector<Entry> Read();
    // These count for the next Write.
    void Update(const Player& player) { Update(player.Account(), player.Id(), {}, player.State()); }
    void Update(const std::string& name, const Keeper& shared) { Update(0, 0, name, shared.State()); }
    void Remove(const std::string& name) { _hasChanged |= _entries.erase({0, name}) > 0; }
    /// Does nothing unless something has changed. Throws std::system_error.
    void Write();

private:
    void Update(std::uint64_t account, std::uint64_t id, const std::string& name, const KeptState& kept);

    const std::filesystem::path _path;
    /// As they stand in the file, by account and name.
    std::map<std::pair<std::uint64_t, std::string>, std::string> _entries;
    bool _hasChanged = false;
};

}  // namespace Standin
