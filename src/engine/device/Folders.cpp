/*
 * Works out the content and data folders once, when a Folders is made. Content must be found, or
 * the constructor throws; for data, a row of fallbacks ends in the system's temporary folder, and
 * nothing checks that the chosen folder exists.
 */
#include "engine/device/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

namespace Engine {

namespace fs = std::filesystem;

namespace {

// An unset variable and an empty one both give an empty path, so callers treat them alike.
fs::path FromEnvironment(const char* name) {
    const char* const value = std::getenv(name);
    return value ? value : "";
}

fs::path FindContent() {
    std::error_code error;
    if (fs::path named = FromEnvironment("BOWSPRIT_CONTENT"); !named.empty()) {
        // A wrong name is an error and does not fall back to the search, which might quietly find
        // other content.
        if (fs::is_directory(named / "Assets", error)) return named;
        throw std::runtime_error("There is no content in " + named.string() + ", which BOWSPRIT_CONTENT names");
    }
    const fs::path program = fs::read_symlink("/proc/self/exe", error);
    // For /opt/game/bin/client this tries /opt/game/bin/content and
    // /opt/game/bin/share/bowsprit/content, then the same two in /opt/game, and so on upwards. If
    // the link could not be read, the path is empty and the loop does not run.
    for (fs::path folder = program.parent_path(); !folder.empty(); folder = folder.parent_path()) {
        for (const char* place : {"content", "share/bowsprit/content"})
            if (fs::is_directory(folder / place, error)) return folder / place;
        // The root is its own parent, so without this the loop would not end.
        if (folder == folder.parent_path()) break;
    }
    throw std::runtime_error("There is no content above " + program.string() + "; BOWSPRIT_CONTENT can name it");
}

fs::path FindHome() {
    if (fs::path home = FromEnvironment("HOME"); !home.empty()) return home;
    const passwd* const user = getpwuid(geteuid());
    return user ? user->pw_dir : "";
}

fs::path FindData() {
    if (fs::path named = FromEnvironment("BOWSPRIT_DATA"); !named.empty()) return named;
    // Its rules have a relative one ignored.
    if (const fs::path shared = FromEnvironment("XDG_DATA_HOME"); shared.is_absolute()) return shared / "bowsprit";
    if (const fs::path home = FindHome(); !home.empty()) return home / ".local/share/bowsprit";
    return fs::temp_directory_path() / "bowsprit";
}

}  // namespace

Folders::Folders() : content(FindContent()), data(FindData()) {}

}  // namespace Engine
