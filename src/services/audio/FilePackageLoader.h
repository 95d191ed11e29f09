#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/template/Field.h"

namespace Utility::Audio {

/// A sound package: a file with sound banks in it.
struct PckData : Engine::Record {
    Engine::Field<std::string> FileName{this, "FileName"};  ///< ends in ".pck"
    Engine::Field<std::vector<std::string>> Banks{this, "Banks"};
};

/// Hands a package to the sound engine, which looks for it among the kept files and then in the application's data.
class FilePackageLoader {
public:
    explicit FilePackageLoader(const PckData& data);

    /// False when the sound engine cannot load the package.
    bool IsDone() const { return _isDone; }

    /// The folder of the running platform's packages below that of all assets; begins with "/".
    static std::string SubRootWithPlatform();
    /// Where the packages lie that come with the application.
    static std::filesystem::path LocalPckPath();

private:
    static constexpr const char* PckSubRoot = "/PublicAssets/Sounds";

    bool _isDone = false;
};

}  // namespace Utility::Audio
