#pragma once

#include <filesystem>
#include <string>

namespace Core {

/// A new folder among the machine's temporary ones, which ends with the object, and all that is in it.
class ScratchFolder {
public:
    /// Throws std::system_error when it cannot be made.
    explicit ScratchFolder(const std::string& program);
    ~ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};

}  // namespace Core
