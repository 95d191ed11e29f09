/*
 * Converts text parameters to script values by their active alternative, and back by trying
 * integer, then floating point, then text, so whole numbers stay integers.
 */
#include "services/localisation/TextParameter.h"

namespace Engine {

using Localization::TextParameter;

Value Convert<TextParameter>::To(const TextParameter& parameter) {
    return std::visit([](const auto& value) { return ToValue(value); }, parameter.Content());
}

TextParameter Convert<TextParameter>::From(const Value& value) {
    if (const auto* const number = value.As<std::int64_t>()) return *number;
    if (const auto* const number = value.As<double>()) return *number;
    return FromValue<std::string>(value);
}

}  // namespace Engine
