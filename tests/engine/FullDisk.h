/*
 * Lowers the process's own limit on file size so that writes past it fail, and puts it back at the
 * end.
 */
#pragma once

#include <sys/resource.h>

#include <csignal>
#include <filesystem>

namespace Engine {

/// While it lasts, no file grows beyond this size.
class FullDisk {
public:
    explicit FullDisk(std::uintmax_t size = 0) {
        getrlimit(RLIMIT_FSIZE, &_before);
        // The hard limit stays as it was, so the destructor can raise the soft one again.
        const rlimit limit{.rlim_cur = size, .rlim_max = _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_before);
        std::signal(SIGXFSZ, _signal);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit _before{};
    // By default this signal ends the process before the write can fail with EFBIG.
    void (*const _signal)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

}  // namespace Engine
