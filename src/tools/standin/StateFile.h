#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/standin/Player.h"

namespace Standin {

/// The one file in which the server keeps its players and what they share. What has changed is written behind the rest,
/// so a crash loses no more than the Write under way.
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
    void Remove(const std::string& name) { _changes[{0, name}].clear(); }
    /// Adds what has changed to the file. Throws std::system_error; the next call tries again.
    void Write();

private:
    void Update(std::uint64_t account, std::uint64_t id, const std::string& name, const KeptState& kept);
    void WriteAnew();

    const std::filesystem::path _path;
    /// By account and name, as they stand in the file, and what takes their place; empty for nothing.
    std::map<std::pair<std::uint64_t, std::string>, std::string> _entries, _changes;
    std::size_t _length = 0;  ///< of the file without what a crash has cut off; 0 when it must be written anew
    std::size_t _blockCount = 0;
};

}  // namespace Standin
