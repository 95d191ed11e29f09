#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct zip;

namespace Engine {

/// A ZIP archive in memory. It may come from anywhere, so nothing in it is believed: names that could lead out of a
/// folder and sizes that cannot be true are refused, and the content is checked while it is read.
class Archive {
public:
    /// The bytes must outlive the archive. Throws std::runtime_error when they are no archive.
    explicit Archive(std::string_view bytes);

    /// The paths of all files, in the order of the archive.
    std::span<const std::string> Files() const { return _files; }
    /// The content of the file at this position of the list. Throws std::runtime_error.
    std::string Read(std::size_t file) const;

    /// An archive of these files; equal files give equal bytes.
    static std::string Pack(std::span<const std::pair<std::string, std::string>> files);

private:
    std::unique_ptr<zip, void (*)(zip*)> _archive;
    std::vector<std::string> _files;
    std::vector<std::uint64_t> _positions;  ///< of the files among all entries, folders included
};

}  // namespace Engine
