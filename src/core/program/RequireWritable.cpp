#include "core/program/RequireWritable.h"

#include <unistd.h>

#include <system_error>

namespace Core {

void RequireWritable(const std::filesystem::path& folder) {
    std::error_code error;
    create_directories(folder, error);
    if (!error && access(folder.c_str(), W_OK | X_OK) != 0) error.assign(errno, std::generic_category());
    if (error) throw std::system_error(error, "Cannot write into " + folder.string());
}

}  // namespace Core
