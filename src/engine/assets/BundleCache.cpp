/*
 * Stores each version of a bundle as a file named by its hash, in a subfolder named after the
 * bundle, and finds, dates and deletes files by that layout. Lookups and new files get their paths
 * from the same helper, so they agree. The order of the folder list is the search order, while the
 * folder to write to is a separate pointer that reordering leaves alone. A file's modification
 * time is the record of its last use. Deleting passes over shipped folders.
 */
#include "engine/assets/BundleCache.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr const char* Extension = ".bundle";

/// A bundle's name as the name of one folder. Whatever could mean something to the file system is written as its
/// number.
std::string FolderNameOf(std::string_view bundle) {
    std::string name;
    for (const char letter : bundle) {
        // A dot is kept only after another character, so ".." becomes "%2E." and cannot mean the
        // parent folder. "a/b" becomes "a%2Fb". The percent sign is itself written as "%25", which
        // keeps different names different.
        const bool harmless = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                              (letter >= '0' && letter <= '9') || letter == '_' || letter == '-' ||
                              (letter == '.' && !name.empty());
        if (harmless)
            name += letter;
        else
            name += fmt::format("%{:02X}", std::uint8_t(letter));
    }
    // An empty name would put files straight into the cache folder. A lone "%" cannot come from
    // another name, since the loop always writes two digits after it.
    return name.empty() ? "%" : name;
}

fs::path FileIn(const fs::path& folder, std::string_view name, const Hash128& hash) {
    return folder / FolderNameOf(name) / (hash.Text() + Extension);
}

// Compares the paths as text, without asking the disk. Seen from /data/Cache, the file
// /data/Cache/ui/x.bundle is "ui/x.bundle", while /data/Other is "../Other" and so outside. The
// result is empty when no relative path exists, as between different roots.
bool IsInside(const fs::path& path, const fs::path& folder) {
    const fs::path way = path.lexically_relative(folder.lexically_normal());
    return !way.empty() && *way.begin() != "..";
}

// The file clock may count from another epoch and in other units than the system clock, hence both
// conversions.
fs::file_time_type ToFileTime(Clock::Date date) {
    return std::chrono::time_point_cast<fs::file_time_type::duration>(fs::file_time_type::clock::from_sys(date));
}

}  // namespace

BundleCache::BundleCache(Runtime& runtime) : _runtime(runtime) {
    _folders.push_back(std::make_unique<Folder>(Folder{runtime.Service<Engine::Folders>().data / "Cache"}));
    _writing = _folders.front().get();
}

const BundleCache::Folder* BundleCache::AddFolder(const fs::path& path) {
    const fs::path normal = path.lexically_normal();
    // A known folder is returned before the disk is asked, so it is found even if it has vanished
    // since.
    for (const auto& folder : _folders)
        if (folder->path == normal) return folder.get();
    std::error_code error;
    if (!fs::is_directory(normal, error)) return nullptr;
    const bool isShipped = IsInside(normal, _runtime.Service<Engine::Folders>().Shipped());
    return _folders.emplace_back(std::make_unique<Folder>(Folder{normal, isShipped})).get();
}

std::vector<const BundleCache::Folder*> BundleCache::Folders() const {
    std::vector<const Folder*> folders;
    for (const auto& folder : _folders) folders.push_back(folder.get());
    return folders;
}

void BundleCache::MoveToFront(const Folder& folder) {
    // The folder must be one that this cache has handed out: it is found by its address, not by
    // its path.
    const auto found = std::ranges::find(_folders, &folder, &std::unique_ptr<Folder>::get);
    // The others keep their order: moving c to the front turns a, b, c, d into c, a, b, d.
    std::rotate(_folders.begin(), found, found + 1);
}

std::vector<fs::path> BundleCache::Find(std::string_view name, const Hash128& hash) const {
    std::vector<fs::path> found;
    for (const auto& folder : _folders) {
        // With an error code, a folder that cannot be read counts as one without the file, and the
        // search goes on.
        std::error_code error;
        if (fs::path file = FileIn(folder->path, name, hash); fs::is_regular_file(file, error))
            found.push_back(std::move(file));
    }
    return found;
}

fs::path BundleCache::NewFile(std::string_view name, const Hash128& hash) const {
    return FileIn(_writing->path, name, hash);
}

void BundleCache::NoteUse(const fs::path& file) const {
    std::error_code readOnly;  // a folder that comes with the application
    fs::last_write_time(file, ToFileTime(_runtime.GetClock().Today()), readOnly);
}

void BundleCache::RemoveFile(const fs::path& file) {
    std::error_code ignored;
    for (const auto& folder : _folders)
        if (!folder->isShipped && IsInside(file, folder->path)) fs::remove(file, ignored);
}

void BundleCache::Remove(std::string_view name, const Hash128& hash) {
    // Shipped copies are found too, but RemoveFile leaves them, so Holds may still be true
    // afterwards.
    for (const fs::path& file : Find(name, hash)) RemoveFile(file);
}

void BundleCache::RemoveAll(std::string_view name) {
    std::error_code ignored;
    for (const auto& folder : _folders)
        if (!folder->isShipped) fs::remove_all(folder->path / FolderNameOf(name), ignored);
}

void BundleCache::RemoveUnused(double seconds) {
    const auto age = std::chrono::duration_cast<Clock::Duration>(std::chrono::duration<double>(seconds));
    // Uses the same clock as NoteUse. With 3600 seconds, files dated more than an hour before the
    // clock's present date go.
    const fs::file_time_type oldest = ToFileTime(_runtime.GetClock().Today() - age);
    std::error_code error;
    for (const auto& folder : _folders) {
        if (folder->isShipped) continue;
        // The files are gathered first, because deleting entries during the iteration would make
        // it uncertain what the iterator still sees.
        std::vector<fs::path> unused;
        for (const auto& bundle : fs::directory_iterator(folder->path, error))
            for (const auto& version : fs::directory_iterator(bundle, error))
                if (version.is_regular_file(error) && version.last_write_time(error) < oldest)
                    unused.push_back(version);
        for (const fs::path& file : unused) {
            fs::remove(file, error);
            fs::remove(file.parent_path(), error);  // stays while it holds other versions
        }
    }
}

}  // namespace Engine
