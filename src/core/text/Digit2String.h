#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ORVUtility {

/// The texts of the numbers from 0 to a range, made once.
class Digit2String {
public:
    /// The pattern is a composite format for the number, such as "{0}h".
    Digit2String(int range, std::string_view format);

    int Count() const { return int(_cacheDigitString.size()); }
    int Range() const { return Count() - 1; }
    const std::string& Format() const { return _format; }

    /// Outside the range an error is logged and the plain number is the answer.
    std::string operator[](std::int64_t index) const;

private:
    std::vector<std::string> _cacheDigitString;
    std::string _format;
};

// The tables that clocks and counters share.
extern const Digit2String DigiTable2;    ///< 00 to 99
extern const Digit2String HoursTable;    ///< 0h to 23h
extern const Digit2String MinutesTable;  ///< 0m to 59m
extern const Digit2String SecondsTable;  ///< 0s to 59s
extern const Digit2String DaysTable;     ///< 0d to 99d

}  // namespace ORVUtility
