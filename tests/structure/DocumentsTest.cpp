#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

/// Documents name a file by its whole path or by the end of it.
bool IsInTheCheckout(const std::string& name) {
    static const std::vector<std::string> paths = [] {
        std::vector<std::string> found;
        for (const char* const top : {"benchmarks", "cmake", "content", "docs", "fuzzers", "scripts", "src", "tests"})
            for (const auto& entry : std::filesystem::recursive_directory_iterator(top))
                found.push_back("/" + entry.path().string());
        return found;
    }();
    return std::filesystem::exists(name) ||
           std::ranges::any_of(paths, [&](const std::string& path) { return path.ends_with("/" + name); });
}

/// The project's own pages, and that of each area.
std::vector<std::string> Pages() {
    std::vector<std::string> found{"README.md"};
    for (const char* const top : {"docs", "src"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(top))
            if (entry.path().extension() == ".md") found.push_back(entry.path().string());
    return found;
}

TEST(Documents, EveryPathExists) {
    const std::regex path(R"(`((?:src|tests|content|scripts|cmake|benchmarks)/[\w/.-]*|[\w/]+\.(?:h|cpp))`)");
    int named = 0;
    for (const std::string& page : Pages()) {
        std::ifstream document(page);
        for (std::string line; std::getline(document, line);)
            for (std::sregex_iterator match(line.begin(), line.end(), path), end; match != end; ++match, ++named)
                EXPECT_TRUE(IsInTheCheckout((*match)[1])) << page << " names " << (*match)[1];
    }
    EXPECT_GT(named, 0);
}

TEST(Documents, EveryAreaHasItsPage) {
    for (const auto& entry : std::filesystem::directory_iterator("src"))
        EXPECT_TRUE(!entry.is_directory() || entry.path().filename() == "tools" ||
                    std::filesystem::exists(entry.path() / "README.md"))
            << entry.path();
}

}  // namespace
