#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/log/LogTag.h"
#include "core/types/Format.h"
#include "core/types/OrderedMap.h"

namespace CommonUtility {

/// Which severities are shown. The log keeps the pack that it is given: a later change of a flag acts at once.
struct VisiblePack {
    NESTED_NAMED_ENUM(Severity, Info = 0, Warning = 1, Error = 2, Exception = 3);

    VisiblePack(bool info, bool warning, bool error, bool exception)
        : Info(info), Warning(warning), Error(error), Exception(exception) {}

    // Other threads log while somebody changes them.
    std::atomic<bool> Info, Warning, Error, Exception;

    /// A new pack that shows everything.
    static std::shared_ptr<VisiblePack> All() { return std::make_shared<VisiblePack>(true, true, true, true); }
    /// False for a value that is no severity.
    bool GetVisibility(Severity severity) const;
};
using VisiblePackPtr = std::shared_ptr<const VisiblePack>;

/// The colour of a tag's lines; each part from 0 to 255.
struct LogColor {
    std::int16_t R = 0, G = 0, B = 0, A = 0;
};

/// The one way to write diagnostic lines; any thread may. A line bears a tag. The formatted forms take it as their last
/// argument, which the format may name like the others:
///
///     Debug::LogWarningFormat("No row {0} in {1}", id, table, LogTag::Designer);
///
/// For a hidden line no text is made. The lines go to the engine's log, or without a runtime all of them to the
/// standard error stream.
class Debug {
public:
    using Message = Core::Argument;
    template <class... Args>
    using FormatFor = Core::FormatText<std::type_identity_t<Args>...>;

    static void Log(const Message& msg, const LogTag& tag = LogTag::Default);
    static void LogWarning(const Message& msg, const LogTag& tag = LogTag::Default);
    static void LogError(const Message& msg, const LogTag& tag = LogTag::Default);

    template <class... Args>
    static void LogFormat(FormatFor<Args...> msg, const Args&... args) {
        Write(VisiblePack::Severity::Info, msg.text, args...);
    }
    template <class... Args>
    static void LogWarningFormat(FormatFor<Args...> msg, const Args&... args) {
        Write(VisiblePack::Severity::Warning, msg.text, args...);
    }
    template <class... Args>
    static void LogErrorFormat(FormatFor<Args...> msg, const Args&... args) {
        Write(VisiblePack::Severity::Error, msg.text, args...);
    }

    // What is shown, and how. A pack for a tag can hide what the common pack shows, not show what it hides.
    using TagPacks = Core::OrderedMap<std::string, VisiblePackPtr>;
    using TagColors = Core::OrderedMap<std::string, LogColor>;
    static void SetAllLogVisible(VisiblePackPtr pack);
    static void SetTagVisible(const TagPacks& packs);
    /// No table leaves the colours as they are.
    static void SetTagColor(std::shared_ptr<const TagColors> colors);
    static void SetTimeVisible(bool visible);
    static void SetTagStringVisible(bool visible);

private:
    template <class... Args>
    static void Write(VisiblePack::Severity severity, std::string_view format, const Args&... args) {
        const LogTag* tag = &LogTag::Default;
        ((tag = TagOr(args)), ...);  // the last argument decides
        const std::array<Core::Argument, sizeof...(Args)> arguments{Core::Argument(args)...};
        WriteFormat(severity, format, arguments, *tag);
    }
    static const LogTag* TagOr(const LogTag& tag) { return &tag; }
    template <class Other>
    static const LogTag* TagOr(const Other&) {
        return &LogTag::Default;
    }
    static void WriteFormat(VisiblePack::Severity severity, std::string_view format,
                            std::span<const Core::Argument> arguments, const LogTag& tag);
};

}  // namespace CommonUtility
