#include "core/program/RequireWritable.h"

#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>
#include <system_error>

namespace Core {

void RequireWritable(const std::filesystem::path& folder) {
    std::error_code error;
    create_directories(folder, error);
    if (!error && access(folder.c_str(), W_OK | X_OK) != 0) error.assign(errno, std::generic_category());
    if (error) throw std::system_error(error, "Cannot write into " + folder.string());
}

void RequireOwn(const std::filesystem::path& named) {
    // With a slash at its end it would have no name, and a link would pass for the folder behind it.
    const std::filesystem::path folder = (named / "").parent_path();
    std::error_code error;
    create_directories(folder.parent_path(), error);
    mkdir(folder.c_str(), S_IRWXU);
    RequireWritable(folder);
    // Somebody else's link may lead to a folder of the user's.
    struct stat link {
    }, target{};
    if (lstat(folder.c_str(), &link) != 0 || stat(folder.c_str(), &target) != 0 || link.st_uid != geteuid() ||
        target.st_uid != geteuid())
        throw std::runtime_error(folder.string() +
                                 " belongs to somebody else, who could read the player's keys there; BOWSPRIT_DATA can "
                                 "name another folder");
    if (folder.filename() == "bowsprit") permissions(folder, std::filesystem::perms::owner_all);
}

}  // namespace Core
