/*
 * Reads files through read-only memory mappings, and replaces them by writing a second file beside
 * the old one and renaming it. ReadFile copies the bytes out of a mapping that lives only for that
 * call. Failed system calls end in Fail, which builds its exception from errno, so nothing may
 * change errno in between.
 */
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace Engine {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void Fail(const char* what, const fs::path& path) {
    throw std::system_error(errno, std::generic_category(), std::string("Cannot ") + what + " " + path.string());
}

class OpenFile {
public:
    OpenFile(const fs::path& path, int flags) : _descriptor(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~OpenFile() {
        if (_descriptor >= 0) ::close(_descriptor);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    explicit operator bool() const { return _descriptor >= 0; }
    int Descriptor() const { return _descriptor; }

private:
    int _descriptor;
};

bool WriteAll(int descriptor, std::string_view content) {
    // A write may take only part of the bytes: if 4 of 10 are written, the next round goes on with
    // the other 6. One interrupted by a signal is tried again.
    while (!content.empty()) {
        const ssize_t written = ::write(descriptor, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        content.remove_prefix(std::size_t(written));
    }
    return true;
}

}  // namespace

MappedFile::MappedFile(const fs::path& path) {
    const OpenFile file(path, O_RDONLY);
    struct stat status;
    if (!file || ::fstat(file.Descriptor(), &status) != 0) Fail("read", path);
    // A folder can be opened for reading too, but not mapped. No call has failed here, so errno
    // has to be set by hand for Fail.
    if (!S_ISREG(status.st_mode)) {
        errno = EISDIR;
        Fail("read", path);
    }
    // Mapping zero bytes is an error, so an empty file keeps an empty view, which also tells the
    // destructor that there is nothing to unmap.
    if (status.st_size == 0) return;
    void* const start = ::mmap(nullptr, std::size_t(status.st_size), PROT_READ, MAP_PRIVATE, file.Descriptor(), 0);
    if (start == MAP_FAILED) Fail("read", path);
    // The mapping stays valid after the descriptor is closed at the end of the constructor.
    _bytes = {static_cast<const char*>(start), std::size_t(status.st_size)};
}

MappedFile::~MappedFile() {
    if (!_bytes.empty()) ::munmap(const_cast<char*>(_bytes.data()), _bytes.size());
}

std::string ReadFile(const fs::path& path) {
    return std::string(MappedFile(path).Bytes());
}

void ReplaceFile(const fs::path& path, std::string_view content) {
    const fs::path parent = path.has_parent_path() ? path.parent_path() : fs::path(".");
    fs::create_directories(parent);
    fs::path fresh = path;
    // In the same folder, and so normally on the same file system, which rename needs.
    fresh += ".new";
    {
        const OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        // Only what has reached the disk may take the old content's place.
        if (!file || !WriteAll(file.Descriptor(), content) || ::fsync(file.Descriptor()) != 0) {
            // Removing the unfinished file may change errno, and Fail must report the original
            // reason.
            const int reason = errno;
            ::unlink(fresh.c_str());
            errno = reason;
            Fail("write", fresh);
        }
    }
    if (::rename(fresh.c_str(), path.c_str()) != 0) Fail("replace", path);
    // Syncing the folder makes the rename itself last through a power failure. Its result is not
    // checked, since the new content is already in place.
    if (const OpenFile folder(parent, O_RDONLY | O_DIRECTORY); folder) ::fsync(folder.Descriptor());
}

}  // namespace Engine
