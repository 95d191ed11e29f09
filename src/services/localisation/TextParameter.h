#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "core/types/Format.h"
#include "engine/template/Value.h"

namespace Localization {

/// What fills a placeholder of a translated text: a number, which the text may show in a pattern, or any other value as
/// its text, in which keys in braces are translated.
class TextParameter {
public:
    TextParameter() = default;
    template <class T>
    requires std::constructible_from<Core::Argument, const T&> TextParameter(const T& value) {
        if constexpr (std::same_as<T, bool> || std::same_as<T, char> || !std::is_arithmetic_v<T>)
            _value = Core::FormatValue(value);
        else if constexpr (std::floating_point<T>)
            _value = value;
        else
            _value = std::int64_t(value);
    }

    using Variant = std::variant<std::string, std::int64_t, float, double>;
    const Variant& Content() const { return _value; }
    /// Refers to this parameter.
    Core::Argument Argument() const {
        return std::visit([](const auto& value) { return Core::Argument(value); }, _value);
    }

private:
    Variant _value;
};
using TextParameters = std::vector<TextParameter>;

}  // namespace Localization

/// Scripts pass numbers and texts.
template <>
struct Engine::Convert<Localization::TextParameter> {
    static Value To(const Localization::TextParameter& parameter);
    static Localization::TextParameter From(const Value& value);
};
