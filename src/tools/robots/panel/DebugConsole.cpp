/*
 * Gathers log lines in a bounded queue and writes them out as numbered, tab-separated text. Lines
 * may come from any thread, so each access to the queue holds the lock, while slow file work is
 * done outside it.
 */
#include "tools/robots/panel/DebugConsole.h"

#include <sstream>

#include "core/types/DateTime.h"
#include "core/types/Format.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"

DebugConsole::DebugConsole(Engine::Runtime& runtime)
    : _log(runtime.GetLog()), _listener(_log.AddListener([this](Engine::LogLevel level, std::string_view text) {
          // Registered while the last member is built, so the lock and the queue already exist
          // when the first line arrives.
          const std::lock_guard guard(_lock);
          if (_entries.size() == MostEntries) _entries.pop_front();
          _entries.emplace_back(level, text);
      })) {}

DebugConsole::~DebugConsole() {
    // The listener holds a pointer to this object and must not outlive it.
    _log.RemoveListener(_listener);
}

int DebugConsole::Count() const {
    const std::lock_guard guard(_lock);
    return int(_entries.size());
}

std::vector<DebugConsole::Entry> DebugConsole::Latest(std::size_t most) const {
    const std::lock_guard guard(_lock);
    // Asking for 50 of 20 entries gives 20.
    const auto count = std::ptrdiff_t(std::min(most, _entries.size()));
    return {_entries.rbegin(), _entries.rbegin() + count};
}

void DebugConsole::WriteAndClear(std::ostream& file) {
    std::unique_lock guard(_lock);
    // Taking the entries out under the lock lets logging go on during the write. Lines that arrive
    // meanwhile stay for the next one.
    const Entries entries = std::exchange(_entries, {});
    guard.unlock();
    Write(entries, file);
}

void DebugConsole::SaveLog() const {
    std::ostringstream text;
    {
        const std::lock_guard guard(_lock);
        Write(_entries, text);
    }
    // Outside the lock, so that a line logged while saving cannot wait for a lock its own thread
    // holds.
    Engine::ReplaceFile(NewLogPath(), text.str());
}

void DebugConsole::Write(const Entries& entries, std::ostream& file) {
    // Indexed by the level's number, so the order must match that of LogLevel.
    static constexpr const char* levelNames[] = {"Log", "Warning", "Error", "Exception"};
    int position = 0;
    for (const auto& [level, text] : entries)
        file << Core::Format("{0}\t{1}\t{2}\n", ++position, levelNames[int(level)], text);
    file.flush();
}

std::filesystem::path DebugConsole::NewLogPath(const std::string& prefix) {
    const Core::DateTime now = Core::DateTime::Now();
    const std::string name =
        Core::Format("{0}_{1:D4}{2:D2}{3:D2}_{4:D2}{5:D2}{6:D2}.log", prefix.empty() ? "Bowsprit" : prefix, now.Year(),
                     now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second());
    // Appending an absolute path would replace the data folder. Without its root, the prefix
    // "/logs/run" ends up in "logs" below it.
    return Engine::Service<Engine::Folders>().data / std::filesystem::path(name).relative_path();
}
