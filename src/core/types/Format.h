#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"

/// Composite formats: "{0}" is the first argument, "{1,-25}" the second, padded on the right to 25 characters,
/// "{0:#,0}" the first in a pattern; "{{" and "}}" are single braces. All output has one form on every device.
///
///     Core::Format("{0:#,0}/{1:#,0}", owned, needed)
///
/// Patterns of numbers: D4, X2, F1, N0, P2, C2, E3, G or R (exact), or a picture: 0 is a digit, # one or none, a comma
/// between them groups by thousands, a point begins the decimals, % shows hundredths, \ takes the next character as
/// it is. Halves are rounded away from zero. Without a pattern a float shows at most 7 digits and a double 15.
///
/// Patterns of dates: yyyy yy MM M dd d HH H hh h mm m ss s fff, everything else stands for itself.
namespace Core {

/// A format that cannot be read, or one that names an argument that was not given.
class FormatError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

template <class T>
concept HasToString = requires(const T& value) {
    { value.ToString() } -> std::convertible_to<std::string>;
};

/// One value to be written, of any type that has a text: numbers, texts, enumerations, dates, and classes with a
/// ToString(). It refers to the value and lives no longer than the call that takes it.
class Argument {
public:
    constexpr Argument(std::nullptr_t = nullptr) : _kind(Kind::Text), _text() {}
    constexpr Argument(std::string_view text) : _kind(Kind::Text), _text(text) {}
    Argument(const std::string& text) : _kind(Kind::Text), _text(text) {}
    constexpr Argument(const char* text)
        : _kind(Kind::Text), _text(text ? std::string_view(text) : std::string_view()) {}
    constexpr Argument(bool value) : _kind(Kind::Text), _text(value ? "True" : "False") {}
    constexpr Argument(const char& character) : _kind(Kind::Text), _text(&character, 1) {}
    template <std::signed_integral T>
    constexpr Argument(T value) : _kind(Kind::Signed), _signed(value) {}
    template <std::unsigned_integral T>
    constexpr Argument(T value) : _kind(Kind::Unsigned), _unsigned(value) {}
    constexpr Argument(float value) : _kind(Kind::Single), _double(value) {}
    constexpr Argument(double value) : _kind(Kind::Double), _double(value) {}
    constexpr Argument(const DateTime& value) : _kind(Kind::Date), _object(&value) {}
    constexpr Argument(const TimeSpan& value) : _kind(Kind::Span), _object(&value) {}
    /// By name; in a number pattern by value.
    template <NamedEnum T>
    constexpr Argument(T value)
        : _kind(Kind::Enumeration), _signed(std::int64_t(value)), _entries(&Core::EnumEntries<T>) {}
    template <class T>
    requires(std::is_enum_v<T> && !NamedEnum<T>) constexpr Argument(T value)
        : _kind(Kind::Signed), _signed(std::int64_t(value)) {}
    template <HasToString T>
    requires(!std::same_as<T, DateTime> && !std::same_as<T, TimeSpan>) constexpr Argument(const T& value)
        : _kind(Kind::Object),
          _object(&value),
          _toString([](const void* object) -> std::string { return static_cast<const T*>(object)->ToString(); }) {}

    void AppendTo(std::string& out, std::string_view pattern) const;

private:
    enum class Kind : std::uint8_t { Text, Signed, Unsigned, Single, Double, Date, Span, Enumeration, Object };

    Kind _kind;
    union {
        std::string_view _text;
        std::int64_t _signed;
        std::uint64_t _unsigned;
        double _double;
        const void* _object;
    };
    union {
        std::span<const EnumEntry> (*_entries)();
        std::string (*_toString)(const void*) = nullptr;
    };
};

/// The next piece of a composite format.
struct FormatPiece {
    std::string_view literal;  ///< stands before the placeholder
    bool hasPlaceholder = false;
    std::size_t index = 0;
    int width = 0;  ///< negative to pad on the right
    std::string_view pattern;
    const char* error = nullptr;
};

/// Takes the next piece off the front of the format.
constexpr FormatPiece TakePiece(std::string_view& format) {
    FormatPiece piece;
    const std::size_t brace = format.find_first_of("{}");
    if (brace == format.npos) {
        piece.literal = std::exchange(format, {});
        return piece;
    }
    if (brace + 1 < format.size() && format[brace + 1] == format[brace]) {
        piece.literal = format.substr(0, brace + 1);
        format.remove_prefix(brace + 2);
        return piece;
    }
    piece.literal = format.substr(0, brace);
    const std::size_t end = format.find('}', brace);
    if (format[brace] == '}' || end == format.npos) {
        piece.error = "A format has a single brace";
        return piece;
    }
    std::string_view inside = format.substr(brace + 1, end - brace - 1);
    format.remove_prefix(end + 1);
    piece.hasPlaceholder = true;
    const auto takeNumber = [&inside] {
        std::size_t number = 0, digits = 0;
        for (; digits < inside.size() && inside[digits] >= '0' && inside[digits] <= '9' && number < 10'000; ++digits)
            number = number * 10 + std::size_t(inside[digits] - '0');
        inside.remove_prefix(digits);
        while (inside.starts_with(' ')) inside.remove_prefix(1);
        return digits == 0 ? std::string_view::npos : number;
    };
    piece.index = takeNumber();
    if (inside.starts_with(',')) {
        inside.remove_prefix(1);
        while (inside.starts_with(' ')) inside.remove_prefix(1);
        const bool padRight = inside.starts_with('-');
        if (padRight) inside.remove_prefix(1);
        const std::size_t width = takeNumber();
        if (width == std::string_view::npos)
            piece.error = "A format has a placeholder without a width behind its comma";
        piece.width = padRight ? -int(width) : int(width);
    }
    if (inside.starts_with(':'))
        piece.pattern = inside.substr(1);
    else if (!inside.empty() || piece.index == std::string_view::npos)
        piece.error = "A format has a placeholder that is no number";
    return piece;
}

/// A format that is not known before the program runs, such as a translated text.
struct RuntimeFormat {
    std::string_view text;
};

/// A format for these arguments. The compiler refuses a literal that is broken or names a missing argument.
template <class... Args>
class FormatText {
public:
    template <std::convertible_to<std::string_view> Literal>
    consteval FormatText(const Literal& literal) : text(literal) {
        for (std::string_view rest = text; !rest.empty();) {
            const FormatPiece piece = TakePiece(rest);
            if (piece.error) throw piece.error;
            if (piece.hasPlaceholder && piece.index >= sizeof...(Args))
                throw "The format names an argument that is not given";
        }
    }
    FormatText(RuntimeFormat format) : text(format.text) {}

    std::string_view text;
};

/// Throws FormatError when the format is broken or names a missing argument.
void AppendFormat(std::string& out, std::string_view format, std::span<const Argument> arguments);

template <class... Args>
std::string Format(FormatText<std::type_identity_t<Args>...> format, const Args&... args) {
    std::string out;
    if constexpr (sizeof...(Args) == 0) {
        AppendFormat(out, format.text, {});
    } else {
        const Argument arguments[] = {Argument(args)...};
        AppendFormat(out, format.text, arguments);
    }
    return out;
}

/// One value in a pattern: FormatValue(0.25, "p0") is "25 %".
inline std::string FormatValue(const Argument& value, std::string_view pattern = {}) {
    std::string out;
    value.AppendTo(out, pattern);
    return out;
}

}  // namespace Core
