/*
 * Writes lines of text to a file, choosing a new name when a regular file already has the
 * requested one. Problems are logged and not thrown to the caller.
 */
#include "battle/samples/FileWriter.h"

#include <cerrno>
#include <filesystem>
#include <fstream>
#include <system_error>

#include "core/log/Debug.h"
#include "core/types/DateTime.h"

namespace {

/// The mark goes before the extension, which is what follows the last dot of the file's name.
std::string WithTicks(std::string path) {
    // Searching for a slash too keeps a dot in a folder's name from counting: "logs/run.txt" gets
    // the mark before ".txt", but "logs.old/run" gets it at the end.
    const std::size_t dot = path.find_last_of("./");
    const bool hasExtension = dot != path.npos && path[dot] == '.';
    return path.insert(hasExtension ? dot : path.size(), Core::Format("_{0}", Core::DateTime::Now().Ticks()));
}

}  // namespace

void FileWriter::WriteFile(std::string fileFullPath, std::span<const std::string> content) {
    using CommonUtility::Debug;
    if (std::error_code ignored; std::filesystem::is_regular_file(fileFullPath, ignored)) {
        Debug::LogWarning(fileFullPath + " File Exist");
        fileFullPath = WithTicks(std::move(fileFullPath));
    }
    Debug::Log("Write File Name : " + fileFullPath);
    std::ofstream file(fileFullPath, std::ios::binary);
    for (const std::string& line : content) file << line << '\n';
    // Closing flushes the buffer, so the check below also catches writes that fail this late.
    file.close();
    if (!file) Debug::LogErrorFormat("Cannot write {0}: {1}", fileFullPath, std::generic_category().message(errno));
}
