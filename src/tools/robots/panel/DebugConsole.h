#pragma once

#include <deque>
#include <filesystem>
#include <mutex>
#include <ostream>
#include <string>
#include <utility>
#include <vector>

#include "engine/loop/Runtime.h"

/// Collects the lines of the log, from any thread, until somebody writes them out; a service of the runtime.
class DebugConsole {
public:
    using Entry = std::pair<Engine::LogLevel, std::string>;

    /// Beyond these the oldest are lost.
    static constexpr std::size_t MostEntries = 100'000;

    explicit DebugConsole(Engine::Runtime& runtime);
    ~DebugConsole();

    int Count() const;
    /// At most so many, the newest first.
    std::vector<Entry> Latest(std::size_t most) const;
    /// One numbered line for each entry; then there are none.
    void WriteAndClear(std::ostream& file);
    /// Writes them to a new file, and keeps them.
    void SaveLog() const;

    /// In the data folder, named after the prefix, or else the product, and the present time.
    static std::filesystem::path NewLogPath(const std::string& prefix = {});

private:
    using Entries = std::deque<Entry>;

    static void Write(const Entries& entries, std::ostream& file);

    Engine::Log& _log;
    mutable std::mutex _lock;
    Entries _entries;
    const Engine::Log::Id _listener;
};
