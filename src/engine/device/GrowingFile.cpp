/*
 * Opens a file for appending, sets its length and adds bytes at its end. Store builds on Append
 * and also waits until the data is on the disk.
 */
#include "engine/device/GrowingFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace Engine {

GrowingFile::GrowingFile(const std::filesystem::path& path, std::size_t length)
    : _path(path), _descriptor(::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644)) {
    if (_descriptor < 0) Fail();
    // With length 100, a file of 120 bytes loses its last 20, and one of 80 is filled up with zero
    // bytes. The default length of 0 empties the file.
    if (::ftruncate(_descriptor, off_t(length)) == 0) return;
    // The destructor does not run when a constructor throws, so the descriptor is closed here, and
    // errno is kept for Fail.
    const int reason = errno;
    ::close(_descriptor);
    errno = reason;
    Fail();
}

GrowingFile::~GrowingFile() {
    ::close(_descriptor);
}

std::size_t GrowingFile::Append(std::string_view bytes) {
    std::size_t size = 0;
    while (size < bytes.size()) {
        const ssize_t written = ::write(_descriptor, bytes.data() + size, bytes.size() - size);
        if (written < 0 && errno == EINTR) continue;
        // Stops with what has been written so far, so a caller can tell from the count where the
        // file now ends.
        if (written <= 0) break;
        size += std::size_t(written);
    }
    return size;
}

void GrowingFile::Store(std::string_view bytes) {
    if (Append(bytes) < bytes.size() || ::fsync(_descriptor) != 0) Fail();
}

void GrowingFile::Fail() const {
    throw std::system_error(errno, std::generic_category(), "Cannot write " + _path.string());
}

}  // namespace Engine
