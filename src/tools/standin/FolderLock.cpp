#include "tools/standin/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <stdexcept>
#include <string>
#include <system_error>

#include "core/program/RequireWritable.h"
#include "engine/device/Files.h"

namespace Standin {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    Core::RequireOwn(folder);
    const std::filesystem::path file = folder / "Standin.lock";
    _file = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (_file < 0) throw std::system_error(errno, std::generic_category(), "Cannot write " + file.string());
    if (flock(_file, LOCK_EX | LOCK_NB) < 0) {
        close(_file);
        throw std::runtime_error("The game is open already: the stand-in server that runs as process " +
                                 Engine::ReadFile(file) + " keeps the players in " + folder.string() +
                                 "; build/release/bowsprit with another BOWSPRIT_DATA joins it as a second player");
    }
    // For whoever comes next.
    const std::string process = std::to_string(getpid());
    if (ftruncate(_file, 0) < 0 || write(_file, process.data(), process.size()) < 0) {
        const int reason = errno;
        close(_file);
        throw std::system_error(reason, std::generic_category(), "Cannot write " + file.string());
    }
}

FolderLock::~FolderLock() {
    close(_file);
}

}  // namespace Standin
