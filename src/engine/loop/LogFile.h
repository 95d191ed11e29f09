#pragma once

#include <mutex>
#include <string>

#include "engine/device/GrowingFile.h"
#include "engine/loop/Log.h"

namespace Engine {

/// Takes the lines of a log, each at once, for whoever reads along and for after a crash. What a full disk refuses
/// follows with the next line for which there is room. Any thread may write.
class LogFile {
public:
    /// Begins the file anew. Throws std::system_error.
    explicit LogFile(const std::filesystem::path& path) : _file(path) {}

    void Write(LogLevel level, std::string_view text);

private:
    GrowingFile _file;
    std::mutex _lock;
    std::string _unwritten;
};

}  // namespace Engine
