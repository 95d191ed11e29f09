/*
 * Passes each line, made printable, to the error stream and to the listeners, whose list is shared
 * between threads under one lock.
 */
#include "engine/loop/Log.h"

#include <cstdio>

#include "engine/loop/LogLine.h"
#include "engine/object/Data.h"
#include "engine/ui/Utf8.h"

namespace Engine {

void Log::Write(LogLevel level, std::string_view written) {
    const std::string text = Printable(written);
    std::vector<std::pair<Id, std::shared_ptr<Listener>>> listeners;
    {
        const std::lock_guard guard(_lock);
        // Copied so that listeners are called without the lock and may themselves write, add or
        // remove. One removed meanwhile can still hear this line.
        listeners = _listeners;
        if (_echo) std::fputs(LogLine(level, text).c_str(), stderr);
    }
    for (const auto& [id, listener] : listeners) (*listener)(level, text);
}

Log::Id Log::AddListener(Listener listener) {
    const std::lock_guard guard(_lock);
    _listeners.emplace_back(++_lastId, std::make_shared<Listener>(std::move(listener)));
    return _lastId;
}

void Log::RemoveListener(Id id) {
    const std::lock_guard guard(_lock);
    std::erase_if(_listeners, [id](const auto& entry) { return entry.first == id; });
}

std::string ExceptionText() {
    try {
        // Throws the current exception again to learn its type, so this may only be called while
        // one is being handled; otherwise the process terminates.
        throw;
    } catch (const std::exception& error) {
        return ClassName(typeid(error)) + ": " + error.what();
    } catch (...) {
        return "an unknown exception";
    }
}

void Log::SetEcho(bool echo) {
    const std::lock_guard guard(_lock);
    _echo = echo;
}

}  // namespace Engine
