#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Tavrin::Table {

/// The base of every row class, with the strict readings of a cell text. Each reads `value`, or `defaultValue` when
/// that is empty. A text of another kind throws std::invalid_argument, a number out of range std::out_of_range.
/// Numbers may have white space around them and a sign; the decimal point is a full stop on every device.
class TableRowParser {
public:
    virtual ~TableRowParser() = default;

    /// Refers to the text that was chosen.
    static std::string_view Get_string(std::string_view value, std::string_view defaultValue = {});

    // An empty text is 0.
    static std::int32_t Get_int(std::string_view value, std::string_view defaultValue = {});
    static std::uint32_t Get_uint(std::string_view value, std::string_view defaultValue = {});
    static std::int64_t Get_Int64(std::string_view value, std::string_view defaultValue = {});
    static float Get_float(std::string_view value, std::string_view defaultValue = {});
    static double Get_double(std::string_view value, std::string_view defaultValue = {});
    /// "true" or "false" in any letter case, else a whole number that is not 0.
    static bool Get_bool(std::string_view value, std::string_view defaultValue = {});

    // Lists are separated by commas; each comma begins an element.
    static std::vector<std::string> Get_string_array(std::string_view value, std::string_view defaultValue = {});
    /// An empty element, and so an empty text, is an error.
    static std::vector<int> Get_int_array(std::string_view value, std::string_view defaultValue = {});
    /// "gold:5,food:20"; of two entries with one key the later holds.
    static std::map<std::string, int> Get_Dictionary_string_int(std::string_view value,
                                                                std::string_view defaultValue = {});
};

/// The number that the text is, read like the strict readings above; false when it is none or does not fit.
bool TryParse(std::string_view text, std::int32_t& number);
bool TryParse(std::string_view text, std::int64_t& number);
bool TryParse(std::string_view text, float& number);
/// "true" or "false" in any letter case.
bool TryParse(std::string_view text, bool& value);

}  // namespace Tavrin::Table
