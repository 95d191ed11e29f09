#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

namespace fs = std::filesystem;

/// src/include-order.txt: the level of each folder, counted from the bottom.
std::map<std::string, int> ReadLevels() {
    std::map<std::string, int> levels;
    std::ifstream file("src/include-order.txt");
    int level = 0;
    for (std::string line; std::getline(file, line); ++level) {
        if (line.starts_with('#')) continue;
        std::istringstream folders(line);
        for (std::string folder; folders >> folder;) levels[folder] = level;
    }
    return levels;
}

/// The longest listed folder that holds the file; empty when none does.
std::string FolderOf(fs::path file, const std::map<std::string, int>& levels) {
    while (!file.empty()) {
        file = file.parent_path();
        if (levels.contains(file.string())) return file.string();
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
    return fs::exists(header) && std::ranges::all_of(Includes(header), [](const std::string& include) {
               return IsLight("src" / fs::path(include));
           });
}

TEST(IncludeOrder, NoFolderIncludesOneAboveIt) {
    const auto levels = ReadLevels();
    ASSERT_FALSE(levels.empty()) << "src/include-order.txt is missing or empty";
    int checked = 0;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        const fs::path path = entry.path();
        const bool header = path.extension() == ".h";
        const fs::path file = fs::relative(path, "src");
        if ((!header && path.extension() != ".cpp") || !file.has_parent_path()) continue;
        const std::string folder = FolderOf(file, levels);
        ASSERT_FALSE(folder.empty()) << file << " lies in a folder that src/include-order.txt does not list";
        ++checked;
        for (const std::string& include : Includes(path)) {
            const std::string other = FolderOf(include, levels);
            if (other.empty() || other == folder || IsLight(fs::path("src") / include)) continue;
            EXPECT_LE(levels.at(other), levels.at(folder))
                << file << " includes " << include << ": " << other << " lies above " << folder;
            EXPECT_FALSE(header && levels.at(other) == levels.at(folder))
                << file << " includes " << include << ": peers name each other's headers only in .cpp files";
        }
    }
    EXPECT_GT(checked, 0);
}

}  // namespace
