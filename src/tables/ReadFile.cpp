/*
 * Reads a whole file into a string that is sized beforehand.
 */
#include "tables/ReadFile.h"

#include <cerrno>
#include <fstream>
#include <system_error>

namespace Tavrin {

std::string ReadFile(const std::filesystem::path& path) {
    // Text mode could translate line ends on some platforms, and the bytes read would no longer
    // match the file size.
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::system_error(errno, std::generic_category(), path.string());
    std::string content(std::filesystem::file_size(path), '\0');
    file.read(content.data(), std::streamsize(content.size()));
    // A read that ends short sets the fail state, so no partly filled string is returned.
    if (!file) throw std::system_error(std::make_error_code(std::errc::io_error), path.string());
    return content;
}

}  // namespace Tavrin
