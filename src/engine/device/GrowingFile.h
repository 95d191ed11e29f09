#pragma once

#include <cstddef>
#include <filesystem>
#include <string_view>

namespace Engine {

/// An open file to whose end bytes are added.
class GrowingFile {
public:
    /// Makes the file if needed, and cuts off what stands behind the first `length` bytes. Throws std::system_error.
    explicit GrowingFile(const std::filesystem::path& path, std::size_t length = 0);
    ~GrowingFile();
    GrowingFile(const GrowingFile&) = delete;
    GrowingFile& operator=(const GrowingFile&) = delete;

    /// Answers how many of the bytes were written: fewer when the disk is full.
    std::size_t Append(std::string_view bytes);
    /// The same, but throws std::system_error unless all have reached the disk.
    void Store(std::string_view bytes);

private:
    [[noreturn]] void Fail() const;

    const std::filesystem::path _path;
    const int _descriptor;
};

}  // namespace Engine
