#pragma once

#include <filesystem>

namespace Engine {

/// Where the application finds and keeps its files. Change a folder before anything uses it.
class Folders {
public:
    Folders();

    /// Everything that comes with the application; only read. BOWSPRIT_CONTENT names it; otherwise it is the nearest
    /// `content` (in a checkout) or `share/bowsprit/content` (installed) above the program.
    std::filesystem::path content;
    /// Everything that the application keeps between its runs. BOWSPRIT_DATA names it; otherwise it is
    /// `bowsprit` in XDG_DATA_HOME, or in `.local/share` below the user's home.
    std::filesystem::path data;

    /// The content's project folder, to which asset paths like "Assets/Config/X.asset" belong.
    std::filesystem::path Assets() const { return content / "Assets"; }
    /// Bundles and other files that are shipped as they are.
    std::filesystem::path Shipped() const { return content / "Shipped"; }
};

}  // namespace Engine
