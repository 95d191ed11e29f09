#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

namespace fs = std::filesystem;

/// Where src/include-order.txt puts a folder.
struct Place {
    int level;          ///< counted from the bottom
    bool leansOnPeers;  ///< in headers too
};

std::map<std::string, Place> ReadPlaces() {
    std::map<std::string, Place> places;
    std::ifstream file("src/include-order.txt");
    int level = 0;
    for (std::string line; std::getline(file, line); ++level) {
        if (line.starts_with('#')) continue;
        const bool leansOnPeers = line.starts_with('+');
        std::istringstream folders(line.substr(leansOnPeers));
        for (std::string folder; folders >> folder;) places[folder] = {level, leansOnPeers};
    }
    return places;
}

/// The longest listed folder that holds the file; empty when none does.
std::string FolderOf(fs::path file, const std::map<std::string, Place>& places) {
    while (!file.empty()) {
        file = file.parent_path();
        if (places.contains(file.string())) return file.string();
    }
    return {};
}

std::vector<std::string> Includes(const fs::path& file) {
    static const std::regex quoted(R"rx(^\s*#\s*include\s*"([^"]+)")rx");
    std::vector<std::string> found;
    std::ifstream stream(file);
    std::smatch match;
    for (std::string line; std::getline(stream, line);)
        if (std::regex_search(line, match, quoted)) found.push_back(match[1]);
    return found;
}

/// Records and enumerations that travel everywhere stand in headers that need only the standard library and each other.
bool IsLight(const fs::path& header) {
    static std::map<fs::path, bool> known;
    const auto [entry, isNew] = known.try_emplace(header, false);
    if (isNew)
        entry->second = fs::exists(header) && std::ranges::all_of(Includes(header), [](const std::string& include) {
                            return IsLight("src" / fs::path(include));
                        });
    return entry->second;
}

TEST(IncludeOrder, NoFolderIncludesOneAboveIt) {
    const auto places = ReadPlaces();
    ASSERT_FALSE(places.empty()) << "src/include-order.txt is missing or empty";
    int checked = 0;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        const fs::path path = entry.path();
        const bool header = path.extension() == ".h";
        const fs::path file = fs::relative(path, "src");
        if ((!header && path.extension() != ".cpp") || !file.has_parent_path()) continue;
        const std::string folder = FolderOf(file, places);
        ASSERT_FALSE(folder.empty()) << file << " lies in a folder that src/include-order.txt does not list";
        ++checked;
        for (const std::string& include : Includes(path)) {
            const std::string other = FolderOf(include, places);
            if (other.empty() || other == folder || IsLight(fs::path("src") / include)) continue;
            const Place& here = places.at(folder);
            EXPECT_LE(places.at(other).level, here.level)
                << file << " includes " << include << ": " << other << " lies above " << folder;
            EXPECT_FALSE(header && !here.leansOnPeers && places.at(other).level == here.level)
                << file << " includes " << include << ": peers name each other's headers only in .cpp files";
        }
    }
    EXPECT_GT(checked, 0);
}

/// Follows the headers that a header includes; `path` holds those on the way to it.
void FindCircle(const std::string& header, std::vector<std::string>& path, std::set<std::string>& done) {
    const auto seen = std::ranges::find(path, header);
    if (seen != path.end()) {
        std::string circle;
        for (auto step = seen; step != path.end(); ++step) circle += *step + " includes ";
        ADD_FAILURE() << circle << header;
        return;
    }
    if (done.contains(header) || !fs::exists(fs::path("src") / header)) return;
    path.push_back(header);
    for (const std::string& include : Includes(fs::path("src") / header)) FindCircle(include, path, done);
    path.pop_back();
    done.insert(header);
}

TEST(IncludeOrder, NoHeadersIncludeEachOtherInACircle) {
    std::vector<std::string> path;
    std::set<std::string> done;
    for (const auto& entry : fs::recursive_directory_iterator("src"))
        if (entry.path().extension() == ".h") FindCircle(fs::relative(entry.path(), "src").string(), path, done);
    EXPECT_FALSE(done.empty());
}

}  // namespace
