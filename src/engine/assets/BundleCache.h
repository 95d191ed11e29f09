#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Hash128.h"

namespace Engine {

class Runtime;

/// The versions of bundles that are kept on the device, in one or more folders. Bundles are looked for in all of them,
/// in order; new ones go to one of them. Names may come from outside: they never lead out of a folder.
class BundleCache {
public:
    struct Folder {
        std::filesystem::path path;
        bool isShipped = false;  ///< comes with the application, so nothing is ever removed from it
    };

    /// Begins with the folder "Cache" of the application's data, to which it writes.
    explicit BundleCache(Runtime& runtime);

    /// Adds a folder to search after the others. Null when there is no such folder. The cache owns what it returns; a
    /// folder added again is the same one.
    const Folder* AddFolder(const std::filesystem::path& path);
    std::vector<const Folder*> Folders() const;
    /// From now on it is searched before all others.
    void MoveToFront(const Folder& folder);
    const Folder& WritingFolder() const { return *_writing; }
    void SetWritingFolder(const Folder& folder) { _writing = &folder; }

    bool Holds(std::string_view name, const Hash128& hash) const { return !Find(name, hash).empty(); }
    /// The files that hold this version, the first to try in front.
    std::vector<std::filesystem::path> Find(std::string_view name, const Hash128& hash) const;
    /// Where a new copy of this version goes.
    std::filesystem::path NewFile(std::string_view name, const Hash128& hash) const;
    /// Counts as a use for RemoveUnused.
    void NoteUse(const std::filesystem::path& file) const;

    // Bundles that are loaded keep working.
    /// Removes one of the files that Find has named.
    void RemoveFile(const std::filesystem::path& file);
    void Remove(std::string_view name, const Hash128& hash);
    void RemoveAll(std::string_view name);
    /// Removes every version that was not used for this long.
    void RemoveUnused(double seconds);

private:
    Runtime& _runtime;
    std::vector<std::unique_ptr<Folder>> _folders;
    const Folder* _writing;
};

}  // namespace Engine
