/*
 * Filters log lines by severity and tag, lays them out and passes them to the engine's log. With a
 * runtime, lines and settings alike go through WithLog, which finds that runtime's ConsoleDebugLog
 * and holds its lock, so threads take turns. Without one, lines skip the filters and layouts and
 * go to a separate log, and changes of settings are dropped.
 */
#include "core/log/Debug.h"

#include <mutex>
#include <unordered_map>

#include "engine/loop/Runtime.h"

namespace CommonUtility {

bool VisiblePack::GetVisibility(Severity severity) const {
    switch (severity) {
        case Severity::Info:
            return Info;
        case Severity::Warning:
            return Warning;
        case Severity::Error:
            return Error;
        case Severity::Exception:
            return Exception;
    }
    return false;
}

namespace {

/// Filters and lays out lines for the engine's log.
class ConsoleDebugLog {
public:
    explicit ConsoleDebugLog(Engine::Runtime& runtime) : _console(runtime.GetLog()) {}

    /// Held for every call. It may be taken again, since writing out an argument may itself log.
    std::recursive_mutex lock;

    // The pack must not be null, since IsVisible reads through it without a test.
    void SetLogVisible(VisiblePackPtr pack) { _isLogVisible = std::move(pack); }
    void SetTagVisible(const Debug::TagPacks& packs) {
        _tagVisible.clear();
        for (const auto& [tag, pack] : packs) Add(_tagVisible, tag, pack);
    }
    void SetTagColor(std::shared_ptr<const Debug::TagColors> colors) {
        _preTagColors = std::move(colors);
        RebuildFormats();
    }
    void SetTimeVisible(bool visible) {
        _isTimeVisible = visible;
        RebuildFormats();
    }
    void SetTagStringVisible(bool visible) {
        _isTagStringVisible = visible;
        RebuildFormats();
    }

    bool IsVisible(const LogTag& tag, VisiblePack::Severity severity) const {
        if (!_isLogVisible->GetVisibility(severity)) return false;
        // The tables are keyed by TextHash of the tag's name, so GetHashCode has to give the same
        // number. A tag without a pack follows the common one alone.
        const auto pack = _tagVisible.find(tag.GetHashCode());
        return pack == _tagVisible.end() || pack->second->GetVisibility(severity);
    }

    void Write(VisiblePack::Severity severity, const LogTag& tag, const Core::Argument& message) {
        struct TimeText {
            std::string ToString() const { return Core::DateTime::Now().ToString("yyyy-MM-dd HH:mm:ss"); }
        };
        const auto colored = _tagColors.find(tag.GetHashCode());
        // Taking the buffer out allows nested logging: an argument that logs while it is written
        // out finds an empty buffer, not this half-made line. The buffer is put back at the end so
        // that its memory serves the next line.
        std::string line = std::exchange(_stringBuilder, {});
        line.clear();
        // The order fixes what the layouts mean: {0} is the time, {1} the tag, {2} the message.
        const Core::Argument arguments[] = {TimeText(), tag, message};
        Core::AppendFormat(line, colored == _tagColors.end() ? _formatString : colored->second, arguments);
        // The cast needs LogLevel to number its values as Severity does.
        _console.Write(Engine::LogLevel(severity), line);
        _stringBuilder = std::move(line);
    }

private:
    template <class Value>
    static void Add(std::unordered_map<std::int32_t, Value>& table, const std::string& tag, Value value) {
        // Only the hash is kept, so two tags with one hash would share an entry; that is refused
        // here.
        if (!table.try_emplace(Core::TextHash(tag), std::move(value)).second)
            throw std::invalid_argument("The log tag \"" + tag + "\" has the hash of another tag");
    }

    // Builds the plain layout, then wraps it for each coloured tag. With time off and tags on the
    // plain one is {1,-15}{2}; a tag with the parts 255, 128, 0, 255 gets the same between colour
    // marks with #FF8000FF. The inner placeholders come in as mere text and are filled only in
    // Write.
    void RebuildFormats() {
        _formatString = _isTimeVisible ? "{0,-25}" : "";
        if (_isTagStringVisible) _formatString += "{1,-15}";
        _formatString += "{2}";
        // Without a table the coloured layouts stay as they were last built.
        if (!_preTagColors) return;
        _tagColors.clear();
        for (const auto& [tag, color] : *_preTagColors)
            Add(_tagColors, tag,
                Core::Format("<color=#{0:X2}{1:X2}{2:X2}{3:X2}>{4}</color>", color.R, color.G, color.B, color.A,
                             _formatString));
    }

    Engine::Log& _console;
    VisiblePackPtr _isLogVisible = VisiblePack::All();
    std::unordered_map<std::int32_t, VisiblePackPtr> _tagVisible;
    std::unordered_map<std::int32_t, std::string> _tagColors;
    std::shared_ptr<const Debug::TagColors> _preTagColors;
    // Until the first rebuild lines show all, although neither flag is set.
    std::string _formatString = "{0,-25}{1,-15}{2}";
    // The first rebuild goes by these flags: if SetTimeVisible(true) comes first, the tag drops
    // out of the lines until SetTagStringVisible(true).
    bool _isTimeVisible = false;
    bool _isTagStringVisible = false;
    std::string _stringBuilder;
};

template <class Use>
void WithLog(const Use& use) {
    Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
    if (!runtime) return;
    auto& log = runtime->Service<ConsoleDebugLog>();
    const std::lock_guard guard(log.lock);
    use(log);
}

/// Where no engine runs, as in a battle computer, nobody must miss an error.
void WriteWithoutEngine(VisiblePack::Severity severity, const LogTag& tag, const Core::Argument& message) {
    // Made on first use and shared by all threads; no filter is asked, so every line is handed on.
    static Engine::Log console;
    console.Write(Engine::LogLevel(severity), Core::Format("{0}: {1}", tag, message));
}

void WriteMessage(VisiblePack::Severity severity, const Core::Argument& msg, const LogTag& tag) {
    if (!Engine::Runtime::CurrentOrNull()) return WriteWithoutEngine(severity, tag, msg);
    WithLog([&](ConsoleDebugLog& log) {
        if (log.IsVisible(tag, severity)) log.Write(severity, tag, msg);
    });
}

}  // namespace

void Debug::Log(const Message& msg, const LogTag& tag) {
    WriteMessage(VisiblePack::Severity::Info, msg, tag);
}
void Debug::LogWarning(const Message& msg, const LogTag& tag) {
    WriteMessage(VisiblePack::Severity::Warning, msg, tag);
}
void Debug::LogError(const Message& msg, const LogTag& tag) {
    WriteMessage(VisiblePack::Severity::Error, msg, tag);
}

void Debug::WriteFormat(VisiblePack::Severity severity, std::string_view format,
                        std::span<const Core::Argument> arguments, const LogTag& tag) {
    if (!Engine::Runtime::CurrentOrNull()) {
        std::string message;
        Core::AppendFormat(message, format, arguments);
        return WriteWithoutEngine(severity, tag, message);
    }
    WithLog([&](ConsoleDebugLog& log) {
        if (!log.IsVisible(tag, severity)) return;
        // Formatted under the lock, so a line that an argument logs meanwhile comes out before
        // this one.
        std::string message;
        Core::AppendFormat(message, format, arguments);
        // The finished text goes in as an argument, not as a format, so braces in it are not read
        // as placeholders.
        log.Write(severity, tag, message);
    });
}

void Debug::SetAllLogVisible(VisiblePackPtr pack) {
    WithLog([&](ConsoleDebugLog& log) { log.SetLogVisible(std::move(pack)); });
}
void Debug::SetTagVisible(const TagPacks& packs) {
    WithLog([&](ConsoleDebugLog& log) { log.SetTagVisible(packs); });
}
void Debug::SetTagColor(std::shared_ptr<const TagColors> colors) {
    WithLog([&](ConsoleDebugLog& log) { log.SetTagColor(std::move(colors)); });
}
void Debug::SetTimeVisible(bool visible) {
    WithLog([&](ConsoleDebugLog& log) { log.SetTimeVisible(visible); });
}
void Debug::SetTagStringVisible(bool visible) {
    WithLog([&](ConsoleDebugLog& log) { log.SetTagStringVisible(visible); });
}

}  // namespace CommonUtility
