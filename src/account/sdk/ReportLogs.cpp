/*
 * Listens to the engine log, splits the text of each exception into its first line and the rest,
 * and queues both under a lock until Take empties the queue.
 */
#include "account/sdk/ReportLogs.h"

#include <utility>

namespace OrvSdk {

void ReportLogs::Start() {
    if (_listener) return;
    _listener = _log.AddListener([waiting = _waiting](Engine::LogLevel level, std::string_view text) {
        if (level == Engine::LogLevel::Exception) waiting->OnMessageRecv(text);
    });
}

void ReportLogs::Stop() {
    // The id is cleared as it is read, so a second Stop, such as the destructor's, does nothing.
    if (_listener) _log.RemoveListener(*std::exchange(_listener, std::nullopt));
}

std::vector<ReportLogs::ReportLog> ReportLogs::Take() {
    const std::lock_guard guard(_waiting->lock);
    return std::exchange(_waiting->logs, {});
}

void ReportLogs::Waiting::OnMessageRecv(std::string_view text) {
    // What follows the first line tells where it happened.
    const std::size_t end = std::min(text.find('\n'), text.size());
    // Without a newline end is text.size(), and the clamp keeps substr in range and the stacktrace
    // empty. "Boom\nat X" gives "Boom" and "at X".
    const std::string_view stacktrace = text.substr(std::min(end + 1, text.size()));
    const std::lock_guard guard(lock);
    logs.push_back({std::string(text.substr(0, end)), std::string(stacktrace)});
}

}  // namespace OrvSdk
