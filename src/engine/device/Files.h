#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace Engine {

/// The content of a file that stays where it is: read page by page as it is used, without an open file behind it.
/// The file may be removed or replaced meanwhile, but must not be written in place.
class MappedFile {
public:
    /// Throws std::system_error when the file cannot be read.
    explicit MappedFile(const std::filesystem::path& path);
    ~MappedFile();
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    std::string_view Bytes() const { return _bytes; }

private:
    std::string_view _bytes;
};

/// The whole file. Throws std::system_error when it cannot be read.
std::string ReadFile(const std::filesystem::path& path);

/// Gives a file new content, and makes its folder if needed. A crash at any moment, also of the whole device, leaves
/// either the old content or the new one. Throws std::system_error; the old content is then still there.
void ReplaceFile(const std::filesystem::path& path, std::string_view content);

}  // namespace Engine
