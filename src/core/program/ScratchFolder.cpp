/*
 * Makes a uniquely named folder with mkdtemp and removes it when the object ends.
 */
#include "core/program/ScratchFolder.h"

#include <cstdlib>
#include <system_error>

namespace Core {

ScratchFolder::ScratchFolder(const std::string& program) {
    const char* const named = std::getenv("TMPDIR");
    // mkdtemp overwrites the six X in place, so it needs a modifiable string.
    std::string name = std::filesystem::path(named ? named : "/tmp") / ("bowsprit-" + program + "-XXXXXX");
    if (!mkdtemp(name.data())) throw std::system_error(errno, std::generic_category(), "Cannot make " + name);
    _path = name;
}

ScratchFolder::~ScratchFolder() {
    std::error_code ignored;
    remove_all(_path, ignored);
}

}  // namespace Core
