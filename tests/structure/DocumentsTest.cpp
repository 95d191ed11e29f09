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

TEST(Documents, EveryPathInTheArchitectureExists) {
    const std::regex path(R"(`((?:src|tests|content|scripts|cmake|benchmarks)/[\w/.-]*|[\w/]+\.(?:h|cpp))`)");
    std::ifstream document("docs/architecture.md");
    int named = 0;
    for (std::string line; std::getline(document, line);)
        for (std::sregex_iterator match(line.begin(), line.end(), path), end; match != end; ++match, ++named)
            EXPECT_TRUE(IsInTheCheckout((*match)[1])) << (*match)[1];
    EXPECT_GT(named, 0);
}

}  // namespace
