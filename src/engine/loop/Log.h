#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class LogLevel { Info, Warning, Error, Exception };

/// The engine's own log. Any thread may write; a listener hears each line on the thread that wrote it.
class Log {
public:
    using Listener = std::function<void(LogLevel level, std::string_view text)>;
    using Id = int;

    void Write(LogLevel level, std::string_view text);

    Id AddListener(Listener listener);
    void RemoveListener(Id id);
    /// Lines also go to the standard error stream unless this is switched off.
    void SetEcho(bool echo);

private:
    std::mutex _lock;
    std::vector<std::pair<Id, std::shared_ptr<Listener>>> _listeners;
    Id _lastId = 0;
    bool _echo = true;
};

/// The class and the text of the exception being handled.
std::string ExceptionText();

}  // namespace Engine
