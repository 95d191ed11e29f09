#pragma once

#include <filesystem>

namespace Standin {

/// Keeps a folder for one server: two would each save their own players there. It ends with the object or the process,
/// however that ends.
class FolderLock {
public:
    /// Makes the folder if needed. Throws std::system_error when it cannot be written, and std::runtime_error that
    /// tells who has it already.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file;
};

}  // namespace Standin
