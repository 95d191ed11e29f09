/*
 * Reads ZIP archives from memory through libzip and packs new ones. The constructor opens the
 * bytes, checks the entry names and lists the files without the folders; Read then unpacks one of
 * the listed files, after its announced size has passed the checks. Pack goes the other way and
 * needs no Archive object. What libzip refuses leaves as std::runtime_error.
 */
#include "engine/assets/Archive.h"

#include <fmt/format.h>
#include <zip.h>

#include <algorithm>
#include <stdexcept>

namespace Engine {

namespace {

/// No stored file grows by more than this factor.
constexpr zip_uint64_t MostInflation = 1032;
// Read allocates the announced size in one piece, so this bound of 1 GiB limits that allocation
// too.
constexpr zip_uint64_t LargestFile = 1 << 30;

[[noreturn]] void Fail(std::string_view what, zip_error_t* error) {
    throw std::runtime_error(fmt::format("{}: {}", what, zip_error_strerror(error)));
}

struct Error {
    Error() { zip_error_init(&error); }
    ~Error() { zip_error_fini(&error); }
    Error(const Error&) = delete;
    Error& operator=(const Error&) = delete;
    operator zip_error_t*() { return &error; }
    zip_error_t error;
};

// Compares whole parts between slashes, so "a/../b" is refused while "a..b" passes. Backslashes
// and colons are refused because Windows takes them for separators and drives. Behind the last
// slash, find gives npos, min turns it into the length, and the next start ends the loop.
bool StaysInFolder(std::string_view path) {
    if (path.empty() || path.front() == '/' || path.find_first_of("\\:") != std::string_view::npos) return false;
    for (std::size_t start = 0; start <= path.size();) {
        const std::size_t end = std::min(path.find('/', start), path.size());
        if (path.substr(start, end - start) == "..") return false;
        start = end + 1;
    }
    return true;
}

zip_t* Open(std::string_view bytes) {
    Error error;
    zip_source_t* const source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, error);
    if (!source) Fail("The archive cannot be read", error);
    zip_t* const archive = zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, error);
    if (!archive) {
        // Only a successful open takes over the source; after a failure it still belongs to this
        // function.
        zip_source_free(source);
        Fail("This is not a whole archive", error);
    }
    return archive;
}

}  // namespace

Archive::Archive(std::string_view bytes) : _archive(Open(bytes), &zip_discard) {
    const zip_int64_t count = zip_get_num_entries(_archive.get(), 0);
    for (zip_uint64_t i = 0; i < zip_uint64_t(count); ++i) {
        const char* const name = zip_get_name(_archive.get(), i, 0);
        // Folders are tested as well, since they are skipped only afterwards.
        if (!name || !StaysInFolder(name))
            throw std::runtime_error(fmt::format("The archive holds the forbidden path \"{}\"", name ? name : ""));
        const std::string_view path = name;
        if (path.ends_with('/')) continue;
        // Both lists grow together: with the entries "a/" and "a/b.txt", file 0 has position 1.
        _files.emplace_back(path);
        _positions.push_back(i);
    }
}

std::string Archive::Read(std::size_t file) const {
    // A position beyond the list throws here, before _positions is indexed without a check.
    const std::string& path = _files.at(file);
    const auto fail = [&](std::string_view why) {
        throw std::runtime_error(fmt::format("{} in the archive: {}", path, why));
    };
    zip_stat_t status;
    constexpr zip_uint64_t Needed = ZIP_STAT_SIZE | ZIP_STAT_COMP_SIZE | ZIP_STAT_COMP_METHOD;
    if (zip_stat_index(_archive.get(), _positions[file], 0, &status) != 0 || (status.valid & Needed) != Needed)
        fail("its size is unknown");
    if (status.comp_method != ZIP_CM_STORE && status.comp_method != ZIP_CM_DEFLATE)
        fail("it is packed in an unknown way");
    // Dividing cannot overflow as a product could. For 10 packed bytes, 11351 / 1032 gives 10 and
    // passes, while 11352 / 1032 gives 11 and is refused.
    if (status.size > LargestFile || status.size / MostInflation > status.comp_size) fail("its size cannot be true");

    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> open(zip_fopen_index(_archive.get(), _positions[file], 0),
                                                                 &zip_fclose);
    if (!open) fail(zip_strerror(_archive.get()));
    std::string content(status.size, '\0');
    if (zip_fread(open.get(), content.data(), content.size()) != zip_int64_t(content.size()))
        fail(zip_file_strerror(open.get()));
    // The checksum is compared when the end is reached.
    char beyond;
    // 0 is the end, 1 means a byte too many, and a negative result is an error such as a wrong
    // checksum.
    if (const zip_int64_t more = zip_fread(open.get(), &beyond, 1); more != 0)
        fail(more > 0 ? "it is longer than announced" : zip_file_strerror(open.get()));
    return content;
}

std::string Archive::Pack(std::span<const std::pair<std::string, std::string>> files) {
    Error error;
    zip_source_t* const target = zip_source_buffer_create(nullptr, 0, 0, error);
    if (!target) Fail("The archive cannot be made", error);
    // zip_close gives up the archive's reference to the target; this second one keeps the written
    // bytes readable afterwards.
    zip_source_keep(target);
    const std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> kept(target, &zip_source_free);
    zip_t* const archive = zip_open_from_source(target, ZIP_TRUNCATE, error);
    if (!archive) Fail("The archive cannot be made", error);
    for (const auto& [path, content] : files) {
        // The content is not copied: libzip reads it in zip_close, so it must stay in place until
        // then.
        zip_source_t* const source = zip_source_buffer(archive, content.data(), content.size(), 0);
        const zip_int64_t index = zip_file_add(archive, path.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            zip_source_free(source);
            // Copied first, because zip_discard frees the archive that owns the text.
            const std::string reason = zip_strerror(archive);
            zip_discard(archive);
            throw std::runtime_error(path + " cannot be packed: " + reason);
        }
        // The date would make each archive another.
        zip_file_set_dostime(archive, zip_uint64_t(index), 0, 0x21, 0);
    }
    if (zip_close(archive) != 0) {
        const std::string reason = zip_strerror(archive);
        zip_discard(archive);
        throw std::runtime_error("The archive cannot be made: " + reason);
    }
    zip_stat_t status;
    std::string bytes;
    if (zip_source_stat(target, &status) == 0 && zip_source_open(target) == 0) {
        bytes.resize(status.size);
        const zip_int64_t read = zip_source_read(target, bytes.data(), bytes.size());
        zip_source_close(target);
        if (read == zip_int64_t(bytes.size())) return bytes;
    }
    Fail("The archive cannot be made", zip_source_error(target));
}

}  // namespace Engine
