/*
 * Reads the key and text rows of one language into a map and resolves texts against it. A text is
 * tried as a key in itself first, and the keys in its braces matter when that fails; MissingKey
 * and Translate both keep this order, so what the one accepts the other can fill in.
 */
#include "tools/tables/Texts.h"

#include <optional>
#include <stdexcept>

#include "tables/ReadFile.h"
#include "tables/TableFile.h"

Texts LoadTexts(const std::filesystem::path& file) {
    Texts texts;
    Tavrin::Table::TableFile rows(Tavrin::ReadFile(file));
    // A key that comes a second time throws, so no row silently wins over another.
    for (const Tavrin::Table::TableRow& row : rows)
        if (!texts.emplace(row.Get("Key"), row.Get("Text")).second)
            throw std::runtime_error(std::string(row.Get("Key")) + " comes twice");
    return texts;
}

std::string_view MissingKey(std::string_view text, const Texts& texts) {
    if (texts.contains(text)) return {};
    std::string_view rest = text;
    // Goes from brace to brace behind the last one opened: with only "a" known, "{a} {b}" passes
    // "a" and answers "b".
    for (std::size_t open; (open = rest.find('{')) != rest.npos;) {
        rest.remove_prefix(open + 1);
        const std::string_view key = rest.substr(0, rest.find('}'));
        if (!texts.contains(key)) return key;
    }
    // An unchanged size means that no brace was found, so the text itself is the unknown key. An
    // empty text comes back empty and so counts as nothing missing.
    return rest.size() == text.size() ? text : std::string_view();
}

namespace {

/// Puts something else in place of each {key}; `replace` answers null to leave it as it is.
template <class Replace>
std::string ReplaceKeys(std::string_view text, const Replace& replace) {
    std::string replaced;
    // What was put in is not searched again, since the search goes on behind the closing brace.
    // From a brace that never closes, the rest is kept as it is.
    for (std::size_t open; (open = text.find('{')) != text.npos;) {
        const std::size_t close = text.find('}', open);
        if (close == text.npos) break;
        const std::optional<std::string> value = replace(text.substr(open + 1, close - open - 1));
        replaced += text.substr(0, open);
        replaced += value ? *value : text.substr(open, close + 1 - open);
        text.remove_prefix(close + 1);
    }
    return replaced += text;
}

}  // namespace

std::string Translate(std::string_view text, std::span<const std::string> parameters, const Texts& texts) {
    const auto ofKey = [&](std::string_view key) {
        const auto found = texts.find(key);
        return found == texts.end() ? std::nullopt : std::optional(found->second);
    };
    const std::string translated = ofKey(text).value_or(ReplaceKeys(text, ofKey));
    // The second pass runs over the looked-up text, because the {0} usually stands there and not
    // in the key.
    return ReplaceKeys(translated, [&](std::string_view key) -> std::optional<std::string> {
        // Takes one digit: with two parameters {1} gives the second, while {7} and {10} stay as
        // written. A character below '0' wraps to a huge number and fails the range check.
        const std::size_t number = key.size() == 1 ? std::size_t(key[0] - '0') : parameters.size();
        if (number >= parameters.size()) return std::nullopt;
        // Parameters are translated without parameters of their own, so a {0} inside one stays and
        // the recursion ends there.
        return Translate(parameters[number], {}, texts);
    });
}
