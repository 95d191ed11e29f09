#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

namespace fs = std::filesystem;

/// The folders of src/include-order.txt, each with its line, counted from the bottom.
using Levels = std::map<std::string, int>;

Levels ReadLevels() {
    Levels levels;
    std::ifstream file("src/include-order.txt");
    int level = 0;
    for (std::string line; std::getline(file, line); ++level) {
        if (line.starts_with('#')) continue;
        std::istringstream folders(line);
        for (std::string folder; folders >> folder;) levels[folder] = level;
    }
    return levels;
}

struct Place {
    std::string folder;  ///< empty in a folder that no line holds
    int level = 0;
};

/// The longest listed folder that holds the file. A feature's screens and scene are one folder.
Place PlaceOf(fs::path file, const Levels& levels) {
    while (!file.empty()) {
        file = file.parent_path();
        if (const auto listed = levels.find(file.string()); listed != levels.end())
            return {listed->first, listed->second};
        const fs::path feature = file.parent_path();
        const auto pattern = levels.find((fs::path("*") / file.filename()).string());
        if (pattern != levels.end() && !feature.empty() && !feature.has_parent_path())
            return {(feature / "*").string(), pattern->second};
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

/// Records and enumerations that travel everywhere stand in headers that bring no code of their area with them.
bool IsLight(const fs::path& header) {
    static std::map<fs::path, bool> known;
    const auto [entry, isNew] = known.try_emplace(header, false);
    const auto isHarmless = [](const std::string& include) {
        return include.starts_with("engine/") || include.starts_with("core/") || IsLight(include);
    };
    if (isNew) {
        const fs::path path = "src" / header;
        entry->second = fs::exists(path) && !fs::exists(fs::path(path).replace_extension(".cpp")) &&
                        std::ranges::all_of(Includes(path), isHarmless);
    }
    return entry->second;
}

/// Why the file must not include the header; empty when it may. Both are named from src.
std::string Objection(const fs::path& file, const std::string& header, const Levels& levels) {
    const auto [folder, level] = PlaceOf(file, levels);
    const auto [other, otherLevel] = PlaceOf(header, levels);
    if (other.empty() || other == folder || IsLight(header)) return {};
    if (otherLevel > level) return other + " lies above " + folder;
    if (otherLevel == level && file.extension() == ".h") return "peers name each other's headers only in .cpp files";
    return {};
}

TEST(IncludeOrder, NoFolderIncludesOneAboveIt) {
    const Levels levels = ReadLevels();
    ASSERT_FALSE(levels.empty()) << "src/include-order.txt is missing or empty";
    int checked = 0;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        const fs::path file = fs::relative(entry.path(), "src");
        if ((file.extension() != ".h" && file.extension() != ".cpp") || !file.has_parent_path()) continue;
        ASSERT_NE(PlaceOf(file, levels).folder, "")
            << file << " lies in a folder that src/include-order.txt does not list";
        ++checked;
        for (const std::string& header : Includes(entry.path()))
            EXPECT_EQ(Objection(file, header, levels), "") << file << " includes " << header;
    }
    EXPECT_GT(checked, 0);
}

TEST(IncludeOrder, ObjectsToWhatPointsUpOrSideways) {
    const Levels levels = ReadLevels();
    struct Case {
        const char *file, *header;
        bool isAllowed;
    };
    for (const Case& c : {Case{"engine/loop/Runtime.cpp", "ui/windows/UIManager.h", false},
                          {"resources/patch/PatchManager.cpp", "ui/windows/UIManager.h", false},
                          {"app/scenes/SceneEntry.cpp", "app/GameApp.h", false},
                          {"world/fleets/FleetSystem.h", "account/login/LoginSystem.h", false},
                          {"world/fleets/FleetSystem.cpp", "account/login/LoginSystem.h", true},
                          {"ships/ShipSystem.cpp", "ships/screens/shipyard/ShipyardUI.h", false},
                          {"ships/ShipSystem.cpp", "base/scene/entry/MainSceneEntry.h", false},
                          {"base/scene/entry/MainSceneEntry.cpp", "ships/screens/shipyard/ShipyardUI.h", true},
                          {"ships/screens/shipyard/ShipyardUI.h", "ships/scene/models/AvatarCreator.h", true},
                          {"ships/screens/shipyard/ShipyardUI.h", "base/scene/entry/MainSceneEntry.h", false},
                          {"core/collections/EnumCaches.h", "ui/UIName.h", true}})
        EXPECT_EQ(Objection(c.file, c.header, levels).empty(), c.isAllowed) << c.file << " includes " << c.header;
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
