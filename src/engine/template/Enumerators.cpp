#include "engine/template/Enumerators.h"
#include "engine/text/Trimmed.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <stdexcept>

namespace Engine {

namespace {

/// Cuts off and returns what stands before the separator.
std::string_view TakeUntil(std::string_view& text, std::string_view separator) {
    const std::size_t end = text.find(separator);
    const std::string_view part = text.substr(0, end);
    text = end == text.npos ? std::string_view() : text.substr(end + separator.size());
    return Trimmed(part);
}

std::int64_t Evaluate(std::string_view expression, const std::vector<EnumEntry>& earlier) {
    for (const std::string_view joint : {"|", "<<"}) {
        if (expression.find(joint) == expression.npos) continue;
        std::int64_t result = Evaluate(TakeUntil(expression, joint), earlier);
        while (!expression.empty()) {
            const std::int64_t next = Evaluate(TakeUntil(expression, joint), earlier);
            result = joint == "|" ? result | next : result << next;
        }
        return result;
    }
    for (const EnumEntry& entry : earlier)
        if (entry.name == expression) return entry.value;
    const bool isHex = expression.starts_with("0x");
    std::int64_t number = 0;
    const char* const end = expression.data() + expression.size();
    const auto read = std::from_chars(expression.data() + (isHex ? 2 : 0), end, number, isHex ? 16 : 10);
    if (read.ec != std::errc() || read.ptr != end)
        throw std::logic_error("A named enumeration cannot read the value \"" + std::string(expression) + "\"");
    return number;
}

}  // namespace

std::vector<EnumEntry> ReadEnumDeclaration(std::string_view declaration) {
    std::vector<EnumEntry> entries;
    std::int64_t next = 0;
    while (!declaration.empty()) {
        std::string_view expression = TakeUntil(declaration, ",");
        if (expression.empty()) continue;  // behind a final comma
        const std::string_view name = TakeUntil(expression, "=");
        if (!expression.empty()) next = Evaluate(Trimmed(expression), entries);
        entries.push_back({name, next++});
    }
    std::ranges::stable_sort(entries, {}, &EnumEntry::value);
    return entries;
}

std::vector<EnumEntry> ReadEnumValues(std::string_view function) {
    // "... {Mode::First, Mode::Second, (Mode)2, ...}]": values without a name stand as numbers.
    function.remove_prefix(function.find("= ") + 2);
    std::vector<EnumEntry> entries;
    for (std::int64_t value = 0; !function.empty(); ++value) {
        const auto isInName = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
        std::string_view name = TakeUntil(function, ",");
        while (!isInName(name.back())) name.remove_suffix(1);
        name = {std::find_if_not(name.rbegin(), name.rend(), isInName).base(), name.end()};
        if (!std::isdigit(static_cast<unsigned char>(name.front()))) entries.push_back({name, value});
    }
    return entries;
}

}  // namespace Engine
