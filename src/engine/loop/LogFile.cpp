/*
 * Buffers lines and keeps whatever the file did not take.
 */
#include "engine/loop/LogFile.h"

#include "engine/loop/LogLine.h"

namespace Engine {

void LogFile::Write(LogLevel level, std::string_view text) {
    constexpr std::size_t mostUnwritten = 1 << 20;
    const std::lock_guard guard(_lock);
    // Once the buffer reaches the limit, new lines are dropped.
    if (_unwritten.size() < mostUnwritten) _unwritten += LogLine(level, text);
    _unwritten.erase(0, _file.Append(_unwritten));
}

}  // namespace Engine
