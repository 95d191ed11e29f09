/*
 * Turns cell texts into numbers, flags, lists and dictionaries. The strict readings choose between
 * value and default with Get_string and then go through ParseStrictly, which throws; the TryParse
 * functions for numbers share the same Parse but answer false instead. Lists and dictionaries are
 * cut by ForEachPiece, and their numbers follow the strict rules.
 */
#include "tables/TableRowParser.h"

#include <charconv>
#include <stdexcept>

namespace Tavrin::Table {

namespace {

std::string_view TrimWhiteSpace(std::string_view text) {
    constexpr std::string_view WhiteSpace = " \t\n\v\f\r";
    const std::size_t begin = text.find_first_not_of(WhiteSpace);
    // Blank text has to leave here, since the substr below would throw on a start of npos.
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(WhiteSpace) + 1 - begin);
}

// Reads the whole text as one number and writes it only on success, which TryParse callers rely on
// to keep their preset value.
template <class Number>
std::errc Parse(std::string_view text, Number& number) {
    text = TrimWhiteSpace(text);
    // from_chars knows no plus sign, but takes "inf" and "nan".
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        // With the plus gone, "+-5" would otherwise read as -5.
        if (text.starts_with('-')) return std::errc::invalid_argument;
    }
    const std::string_view unsignedText = text.substr(text.starts_with('-'));
    // Letters lie above '9' in ASCII, which turns away "inf" and "nan" with or without a minus,
    // while ".5" still passes for floats. A lone sign leaves nothing and fails too.
    if (unsignedText.empty() || unsignedText[0] > '9') return std::errc::invalid_argument;
    Number parsed{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    // Anything left over makes the text no number, such as "12x", or "1.5" for an int. When a
    // number is too large from_chars still passes all its digits, so "99999999999" gets by here
    // and is answered as out of range below.
    if (end != text.data() + text.size()) return std::errc::invalid_argument;
    if (error == std::errc()) number = parsed;
    return error;
}

template <class Number>
Number ParseStrictly(std::string_view text) {
    Number number{};
    const std::errc error = Parse(text, number);
    if (error == std::errc::result_out_of_range)
        throw std::out_of_range("The number " + std::string(text) + " is out of range");
    if (error != std::errc()) throw std::invalid_argument("\"" + std::string(text) + "\" is not a number");
    return number;
}

template <class Number>
Number ParseChosen(std::string_view value, std::string_view defaultValue) {
    const std::string_view text = TableRowParser::Get_string(value, defaultValue);
    // Only a text of no length is 0. One of blanks goes on to ParseStrictly and throws.
    return text.empty() ? Number{} : ParseStrictly<Number>(text);
}

/// Calls the function for each piece between separators, empty ones included.
template <class Function>
void ForEachPiece(std::string_view text, char separator, Function function) {
    // "1,,2" gives "1", "" and "2", and an empty text gives one empty piece. The piece is handed
    // over before remove_prefix moves on.
    for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
        function(text.substr(0, end));
    function(text);
}

bool IsWord(std::string_view text, std::string_view lowerCaseWord) {
    // Passing both ends makes texts of different length unequal, so "tru" is not "true". Only
    // ASCII letters are folded.
    return std::equal(text.begin(), text.end(), lowerCaseWord.begin(), lowerCaseWord.end(),
                      [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a - 'A' + 'a' : a) == b; });
}

}  // namespace

std::string_view TableRowParser::Get_string(std::string_view value, std::string_view defaultValue) {
    return value.empty() ? defaultValue : value;
}

std::int32_t TableRowParser::Get_int(std::string_view value, std::string_view defaultValue) {
    return ParseChosen<std::int32_t>(value, defaultValue);
}

std::uint32_t TableRowParser::Get_uint(std::string_view value, std::string_view defaultValue) {
    return ParseChosen<std::uint32_t>(value, defaultValue);
}

std::int64_t TableRowParser::Get_Int64(std::string_view value, std::string_view defaultValue) {
    return ParseChosen<std::int64_t>(value, defaultValue);
}

float TableRowParser::Get_float(std::string_view value, std::string_view defaultValue) {
    return ParseChosen<float>(value, defaultValue);
}

double TableRowParser::Get_double(std::string_view value, std::string_view defaultValue) {
    return ParseChosen<double>(value, defaultValue);
}

bool TableRowParser::Get_bool(std::string_view value, std::string_view defaultValue) {
    bool word = false;
    // A text that is neither word is read as an integer: "2" is true, an empty text false, and
    // "yes" throws.
    return TryParse(Get_string(value, defaultValue), word) ? word : Get_int(value, defaultValue) != 0;
}

std::vector<std::string> TableRowParser::Get_string_array(std::string_view value, std::string_view defaultValue) {
    std::vector<std::string> pieces;
    // Pieces keep their white space, so "a, b" gives "a" and " b"; an empty text gives one empty
    // string.
    ForEachPiece(Get_string(value, defaultValue), ',', [&](std::string_view piece) { pieces.emplace_back(piece); });
    return pieces;
}

std::vector<int> TableRowParser::Get_int_array(std::string_view value, std::string_view defaultValue) {
    std::vector<int> numbers;
    // White space around a number is accepted, as in "1, 2", but "1," throws because of its empty
    // last piece.
    ForEachPiece(Get_string(value, defaultValue), ',',
                 [&](std::string_view piece) { numbers.push_back(ParseStrictly<int>(piece)); });
    return numbers;
}

std::map<std::string, int> TableRowParser::Get_Dictionary_string_int(std::string_view value,
                                                                     std::string_view defaultValue) {
    std::map<std::string, int> entries;
    ForEachPiece(Get_string(value, defaultValue), ',', [&](std::string_view entry) {
        // Empty entries are passed over, so "a:1,,b:2" holds two entries and an empty text gives
        // an empty map, where Get_int_array would throw.
        if (entry.empty()) return;
        std::vector<std::string_view> parts;
        ForEachPiece(entry, ':', [&](std::string_view part) {
            if (!part.empty()) parts.push_back(part);
        });
        // Empty parts were left out before, so "a:" fails here while "a::5" reads as a = 5. Parts
        // after the second are ignored.
        if (parts.size() < 2) throw std::invalid_argument("\"" + std::string(entry) + "\" has no value");
        entries.insert_or_assign(std::string(parts[0]), ParseStrictly<int>(parts[1]));
    });
    return entries;
}

bool TryParse(std::string_view text, std::int32_t& number) {
    return Parse(text, number) == std::errc();
}
bool TryParse(std::string_view text, std::int64_t& number) {
    return Parse(text, number) == std::errc();
}
bool TryParse(std::string_view text, float& number) {
    return Parse(text, number) == std::errc();
}

bool TryParse(std::string_view text, bool& value) {
    text = TrimWhiteSpace(text);
    const bool isTrue = IsWord(text, "true");
    // Neither word was found, so `value` keeps what the caller put there.
    if (!isTrue && !IsWord(text, "false")) return false;
    value = isTrue;
    return true;
}

}  // namespace Tavrin::Table
