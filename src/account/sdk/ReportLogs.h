#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/loop/Log.h"

namespace OrvSdk {

/// Collects the exceptions that the engine logs, on whatever thread, until somebody reports them.
class ReportLogs {
public:
    struct ReportLog {
        std::string condition;
        std::string stacktrace;
    };

    explicit ReportLogs(Engine::Log& log) : _log(log) {}
    ~ReportLogs() { Stop(); }
    ReportLogs(const ReportLogs&) = delete;
    ReportLogs& operator=(const ReportLogs&) = delete;

    /// Doing so again changes nothing.
    void Start();
    void Stop();
    /// What came since the last call, in its order.
    std::vector<ReportLog> Take();

private:
    /// Outlives this object while a thread is still writing a line.
    struct Waiting {
        void OnMessageRecv(std::string_view text);

        std::mutex lock;
        std::vector<ReportLog> logs;
    };

    Engine::Log& _log;
    std::optional<Engine::Log::Id> _listener;
    const std::shared_ptr<Waiting> _waiting = std::make_shared<Waiting>();
};

}  // namespace OrvSdk
