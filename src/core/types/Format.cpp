/*
 * Writes single values as text and fills the placeholders of composite formats with them.
 * AppendFormat takes the format apart piece by piece and passes each placeholder's pattern to
 * Argument::AppendTo, which chooses a writer by the kind of value. Standard decides whether a
 * number's pattern is a letter with a precision or a picture. Fixed, grouped, percent, currency,
 * scientific and picture forms all work on a Decimal, so whole and broken numbers round alike
 * there. The writers append to the caller's string, so they must not assume that it starts empty.
 */
#include "core/types/Format.h"

#include <charconv>
#include <cmath>

namespace Core {

namespace {

/// The digits of a number: 0.d1d2d3... times ten to the power of `point`. Zero has no digits.
struct Decimal {
    bool negative = false;
    // Counts from the front of the digits: 123.45 has the digits 12345 and point 3, 0.05 has the
    // digit 5 and point -1.
    int point = 0;
    int count = 0;
    // Only the first `count` places are set; the rest is uninitialised.
    char digits[40];

    explicit Decimal(std::uint64_t value, bool isNegative = false) : negative(isNegative) {
        // A whole number has as many digits as whole places, so 1500 has count and point 4. Its
        // trailing zeros may stay.
        if (value != 0) count = point = int(std::to_chars(digits, std::end(digits), value).ptr - digits);
    }
    // Takes `precision` significant digits, already rounded by to_chars: 1234.5 prints as 1.2345
    // with zeros and e+03, which leaves the digits 12345 and point 4.
    Decimal(double value, int precision) : negative(std::signbit(value)) {
        if (value == 0) return;
        char text[64];  // d.ddddde+xx
        const auto end =
            std::to_chars(text, std::end(text), std::fabs(value), std::chars_format::scientific, precision - 1).ptr;
        const char* const exponent = std::find(text, end, 'e');
        for (const char* c = text; c != exponent; ++c)
            if (*c != '.') digits[count++] = *c;
        // from_chars reads a minus but no plus, so the plus is stepped over.
        std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, point);
        // The scientific form has one digit before its point, this one has none.
        ++point;
        DropZeros();
    }

    /// Keeps this many decimals; a half is rounded away from zero.
    void Round(int decimals) {
        // The number of leading digits that stay. It is negative when even the first dropped place
        // lies before the digits, as for 0.004 with one decimal; that rounds to zero.
        const int kept = point + decimals;
        if (kept >= count) return;
        // The first dropped digit alone decides.
        const bool up = kept >= 0 && digits[kept] >= '5';
        count = std::max(kept, 0);
        if (up) {
            // Nines at the end would turn into zeros, so the carry passes over them: 1.296 to two
            // decimals becomes 13 with point 1, which is 1.3.
            int last = count - 1;
            while (last >= 0 && digits[last] == '9') --last;
            if (last < 0) {
                // No digit is left to take the carry: 9.96 to one decimal becomes 10, and 0.05
                // becomes 0.1. Either way a single 1 remains, one place higher.
                digits[0] = '1';
                count = 1;
                ++point;
            } else {
                ++digits[last];
                count = last + 1;
            }
        }
        DropZeros();
    }
    /// The digit at a place: 0 for ones, 1 for tens, -1 for tenths.
    char At(int place) const {
        // Places outside the stored digits read as 0, which is how AppendFixed pads on both sides.
        const int index = point - 1 - place;
        return index >= 0 && index < count ? digits[index] : '0';
    }
    bool IsZero() const { return count == 0; }

private:
    void DropZeros() {
        while (count > 0 && digits[count - 1] == '0') --count;
        // Gives zero one form, whatever it was rounded from.
        if (count == 0) point = 0;
    }
};

// Writes no sign and does not round; callers do both first. With leastWhole 0 a number below one
// has nothing before its point, as in ".5".
void AppendFixed(std::string& out, const Decimal& number, int leastWhole, int decimals, bool grouped) {
    for (int place = std::max(number.point, leastWhole) - 1; place >= 0; --place) {
        out += number.At(place);
        // A comma follows each place divisible by three except the ones: 1234567 gets it after
        // places 6 and 3.
        if (grouped && place > 0 && place % 3 == 0) out += ',';
    }
    if (decimals > 0) out += '.';
    for (int place = -1; place >= -decimals; --place) out += number.At(place);
}

/// A picture such as "#,0.##": what the digit places ask for, gathered in a first pass.
struct Picture {
    int leastWhole = 0, mostDecimals = 0, leastDecimals = 0;
    bool grouped = false, percent = false;

    explicit Picture(std::string_view pattern) {
        bool whole = true, begun = false, comma = false;
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            const char c = pattern[i];
            if (c == '\\') {
                // The escaped character asks for nothing, even if it is a digit place.
                ++i;
            } else if (c == '.') {
                whole = false;
            } else if (c == '%') {
                percent = true;
            } else if (c == ',') {
                // Groups only if a digit place stands on both sides within the whole part: "#,0"
                // does, ",0" and "0," do not.
                comma = whole && begun;
            } else if (c == '0' || c == '#') {
                if (whole) {
                    grouped = grouped || comma;
                    // A # counts only behind a 0: "#,##0" demands one whole digit, "0##" three.
                    if (c == '0' || leastWhole > 0) ++leastWhole;
                } else {
                    ++mostDecimals;
                    // The last 0 sets the minimum, so "0.#0" demands two decimals and "0.0#" one.
                    if (c == '0') leastDecimals = mostDecimals;
                }
                begun = true;
            }
        }
    }
};

void AppendPicture(std::string& out, Decimal number, std::string_view pattern) {
    const Picture picture(pattern);
    // Times one hundred by moving the point; zero keeps its point at 0.
    if (picture.percent && !number.IsZero()) number.point += 2;
    number.Round(picture.mostDecimals);
    // Asked after rounding, so -0.4 in the picture "0" gives "0" without a sign.
    if (number.negative && !number.IsZero()) out += '-';
    // Decimals still present after rounding: 3.1 in "0.##" has two digits and point 1, so one
    // decimal is written.
    const int decimals = std::max(picture.leastDecimals, number.count - number.point);
    // The first digit place takes the whole number; the decimals follow their point.
    bool numberWritten = false;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (c == '\\') {
            if (++i < pattern.size()) out += pattern[i];
        } else if (c == '0' || c == '#' || c == '.') {
            // Later digit places write nothing more, but other characters among them still do.
            if (!std::exchange(numberWritten, true))
                AppendFixed(out, number, picture.leastWhole, number.IsZero() ? picture.leastDecimals : decimals,
                            picture.grouped);
        } else if (c != ',') {
            out += c;
        }
    }
}

/// "F2" and its kind: a letter and perhaps a count of digits. Other patterns are pictures.
struct Standard {
    // Stays 0 for a picture.
    char letter = 0;
    int precision = -1;

    explicit Standard(std::string_view pattern) {
        constexpr std::string_view letters = "CDEFGNPRXcdefgnprx";
        if (pattern.empty()) {
            // An empty pattern means the general form.
            letter = 'G';
        } else if (letters.find(pattern[0]) != letters.npos && pattern.size() <= 3) {
            const char* const end = pattern.data() + pattern.size();
            // All characters behind the letter must be digits of the precision, otherwise the
            // pattern stays a picture. At most two fit: "D10" is a standard form, "D100" a
            // picture.
            if (pattern.size() > 1 && std::from_chars(pattern.data() + 1, end, precision).ptr != end) return;
            letter = pattern[0];
        }
    }
    int PrecisionOr(int other) const { return precision < 0 ? other : precision; }
};

// The number must not be negative, as the cast would make it huge. It is padded but never cut: 7
// in two digits is "07", 2019 stays "2019".
void AppendPadded(std::string& out, int number, int digits) {
    AppendFixed(out, Decimal(std::uint64_t(number)), digits, 0, false);
}

/// "1.500000E+003"
void AppendScientific(std::string& out, Decimal number, const Standard& standard) {
    const int decimals = standard.PrecisionOr(6);
    int exponent = 0;
    if (!number.IsZero()) {
        exponent = number.point - 1;
        // With the point behind the first digit, Round counts decimals of the mantissa. For 9.96
        // with one decimal it yields 10 and point 2; the exchange below moves that surplus place
        // into the exponent, giving 1.0E+001.
        number.point = 1;
        number.Round(decimals);
        exponent += std::exchange(number.point, 1) - 1;  // 9.9 may have become 10
        if (number.negative) out += '-';
    }
    AppendFixed(out, number, 1, decimals, false);
    out += standard.letter;
    out += exponent < 0 ? '-' : '+';
    AppendPadded(out, std::abs(exponent), 3);
}

/// The forms that whole and broken numbers share.
void AppendNumber(std::string& out, Decimal number, const Standard& standard, std::string_view pattern) {
    const int decimals = standard.PrecisionOr(2);
    switch (standard.letter) {
        case 'E':
        case 'e':
            AppendScientific(out, number, standard);
            return;
        case 'C':
        case 'c':
        case 'F':
        case 'f':
        case 'N':
        case 'n':
        case 'P':
        case 'p':
            break;
        case 0:
            AppendPicture(out, number, pattern);
            return;
        default:
            // A double with D or X ends here, since AppendInteger alone writes those forms.
            throw FormatError("The pattern \"" + std::string(pattern) + "\" does not fit the number");
    }
    const bool percent = standard.letter == 'P' || standard.letter == 'p';
    const bool currency = standard.letter == 'C' || standard.letter == 'c';
    if (percent && !number.IsZero()) number.point += 2;
    number.Round(decimals);
    const bool negative = number.negative && !number.IsZero();
    // A negative amount stands in brackets instead of taking a minus: -5 as C2 is "(¤5.00)".
    if (negative) out += currency ? '(' : '-';
    if (currency) out += "¤";
    // F is the one form here that does not group by thousands.
    AppendFixed(out, number, 1, decimals, standard.letter != 'F' && standard.letter != 'f');
    if (percent) out += " %";
    if (currency && negative) out += ')';
}

void AppendInteger(std::string& out, std::uint64_t magnitude, bool negative, std::string_view pattern) {
    const Standard standard(pattern);
    char digits[24];
    const auto append = [&](std::uint64_t value, int base) {
        char* const end = std::to_chars(digits, std::end(digits), value, base).ptr;
        // The precision is a least number of digits and leaves out the sign: -7 as D3 is "-007".
        out.append(std::size_t(std::max<std::ptrdiff_t>(0, standard.PrecisionOr(0) - (end - digits))), '0');
        out.append(digits, end);
    };
    switch (standard.letter) {
        case 'D':
        case 'd':
        case 'G':
        case 'g':
        case 'R':
        case 'r':
            if (negative) out += '-';
            append(magnitude, 10);
            break;
        case 'X':
        case 'x': {
            // Marks where the new digits start, so that the change to capitals leaves earlier text
            // alone.
            const std::size_t begin = out.size();
            // Negative numbers show their 32 bits if they have no more.
            const std::uint64_t bits = negative ? 0 - magnitude : magnitude;
            // -1 gives ffffffff and -2147483648 gives 80000000; one less needs all 64 bits.
            append(negative && magnitude <= 0x8000'0000u ? std::uint32_t(bits) : bits, 16);
            if (standard.letter == 'X')
                std::transform(out.begin() + std::ptrdiff_t(begin), out.end(), out.begin() + std::ptrdiff_t(begin),
                               [](char c) { return c >= 'a' ? char(c - 'a' + 'A') : c; });
            break;
        }
        default:
            AppendNumber(out, Decimal(magnitude, negative), standard, pattern);
    }
}

// SinglePrecision also tells AppendDouble that its value was a float.
constexpr int SinglePrecision = 7, DoublePrecision = 15;

/// How many digits tell a number from all others of its type.
template <class Number>
int DigitsOf(Number value) {
    // Without a precision to_chars writes the shortest text that reads back as the same value, so
    // counting the digits before the exponent is enough: 0.1 has one.
    char text[32];
    char* const end = std::to_chars(text, std::end(text), value, std::chars_format::scientific).ptr;
    return int(std::count_if(text, std::find(text, end, 'e'), [](char c) { return c >= '0' && c <= '9'; }));
}

void AppendDouble(std::string& out, double value, int precision, std::string_view pattern) {
    // Must come first, as Decimal expects digits and an exponent.
    if (!std::isfinite(value)) {
        out += std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
        return;
    }
    const Standard standard(pattern);
    // 17 digits tell all doubles apart, and the limit keeps the text within its buffer. G0 counts
    // as no precision.
    int digits = standard.precision > 0 ? std::min(standard.precision, 17) : precision;
    if (standard.letter == 'R' || standard.letter == 'r') {
        // The value is measured as the type it came from: a float of 0.1 needs one digit, but
        // widened to double it would show 0.10000000149011612.
        digits = std::max(precision, precision == SinglePrecision ? DigitsOf(float(value)) : DigitsOf(value));
    } else if (standard.letter != 'G' && standard.letter != 'g') {
        // The value is first cut to 7 or 15 digits and then rounded to its decimals. So 2.675,
        // stored slightly below that, still gives 2.68 as F2.
        AppendNumber(out, Decimal(value, precision), standard, pattern);
        return;
    }
    char text[32];
    // Adding zero drops the sign of a negative zero.
    char* const end = std::to_chars(text, std::end(text), value + 0.0, std::chars_format::general, digits).ptr;
    std::transform(text, end, std::back_inserter(out), [](char c) { return c == 'e' ? 'E' : c; });
}

void AppendDate(std::string& out, const DateTime& date, std::string_view pattern) {
    if (pattern.empty()) pattern = "MM/dd/yyyy HH:mm:ss";
    for (std::size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        // A run of one letter forms a field and its length is the number of digits: "M" gives 3
        // for March, "MM" gives 03. There is no escape character, so these letters cannot appear
        // as plain text.
        const int length = int(std::min(pattern.find_first_not_of(c, i), pattern.size()) - i);
        i += std::size_t(length);
        switch (c) {
            case 'y':
                AppendPadded(out, length <= 2 ? date.Year() % 100 : date.Year(), length);
                break;
            case 'M':
                AppendPadded(out, date.Month(), length);
                break;
            case 'd':
                AppendPadded(out, date.Day(), length);
                break;
            case 'H':
                AppendPadded(out, date.Hour(), length);
                break;
            case 'h':
                // Maps 0 and 12 to 12, and 13 to 1.
                AppendPadded(out, (date.Hour() + 11) % 12 + 1, length);
                break;
            case 'm':
                AppendPadded(out, date.Minute(), length);
                break;
            case 's':
                AppendPadded(out, date.Second(), length);
                break;
            case 'f': {
                std::string fraction;
                AppendPadded(fraction, int(date.Ticks() % TimeSpan::TicksPerSecond), 7);
                // Cuts without rounding: a quarter second is 2500000 ticks, so "fff" gives 250.
                // More than seven letters still give seven digits.
                out += fraction.substr(0, std::size_t(length));
                break;
            }
            default:
                out.append(std::size_t(length), c);
        }
    }
}

void AppendSpan(std::string& out, TimeSpan span, std::string_view pattern) {
    if (!pattern.empty() && pattern != "c")
        throw FormatError("A duration has no pattern \"" + std::string(pattern) + "\"");
    // The sign is written once in front, and AppendPadded takes no negative numbers.
    const auto part = [](int signedPart) { return std::abs(signedPart); };
    if (span < TimeSpan()) out += '-';
    if (span.Days() != 0) {
        AppendPadded(out, part(span.Days()), 1);
        out += '.';
    }
    AppendPadded(out, part(span.Hours()), 2);
    out += ':';
    AppendPadded(out, part(span.Minutes()), 2);
    out += ':';
    AppendPadded(out, part(span.Seconds()), 2);
    // The remainder is negative for a negative span, hence part() again. A fraction has all seven
    // digits or is left out when zero.
    if (const int fraction = int(span.Count() % TimeSpan::TicksPerSecond)) {
        out += '.';
        AppendPadded(out, part(fraction), 7);
    }
}

std::size_t CharacterCount(std::string_view text) {
    // Counts UTF-8 characters by skipping continuation bytes, so "é" is one although it takes two
    // bytes.
    return std::size_t(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}

}  // namespace

void Argument::AppendTo(std::string& out, std::string_view pattern) const {
    const auto appendSigned = [&] {
        // Negates in unsigned arithmetic, because the lowest 64-bit number has no positive
        // counterpart.
        AppendInteger(out, _signed < 0 ? 0 - std::uint64_t(_signed) : std::uint64_t(_signed), _signed < 0, pattern);
    };
    switch (_kind) {
        case Kind::Text:
            // Texts, like objects with a ToString(), ignore the pattern.
            out += _text;
            break;
        case Kind::Signed:
            appendSigned();
            break;
        case Kind::Unsigned:
            AppendInteger(out, _unsigned, false, pattern);
            break;
        case Kind::Single:
            AppendDouble(out, _double, SinglePrecision, pattern);
            break;
        case Kind::Double:
            AppendDouble(out, _double, DoublePrecision, pattern);
            break;
        case Kind::Date:
            AppendDate(out, *static_cast<const DateTime*>(_object), pattern);
            break;
        case Kind::Span:
            AppendSpan(out, *static_cast<const TimeSpan*>(_object), pattern);
            break;
        case Kind::Object:
            out += _toString(_object);
            break;
        case Kind::Enumeration: {
            // Any other pattern asks for the number, and a value without a name falls back to it
            // too.
            const std::string_view name = pattern.empty() || pattern == "G" ? FindEnumName(_entries(), _signed) : "";
            if (name.empty())
                appendSigned();
            else
                out += name;
            break;
        }
    }
}

void AppendFormat(std::string& out, std::string_view format, std::span<const Argument> arguments) {
    const std::size_t before = out.size();
    const auto fail = [&](const std::string& reason) {
        // Takes back what this call has written before it reports its own errors.
        out.resize(before);
        throw FormatError(reason);
    };
    // TakePiece shortens `format`, so the messages need the full text kept here.
    const std::string_view whole = format;
    while (!format.empty()) {
        const FormatPiece piece = TakePiece(format);
        // A single brace is not taken off the format, so the loop would never end if this did not
        // throw.
        if (piece.error) fail(std::string(piece.error) + ": \"" + std::string(whole) + "\"");
        out += piece.literal;
        if (!piece.hasPlaceholder) continue;
        if (piece.index >= arguments.size())
            fail("The format names argument " + std::to_string(piece.index) + ", which was not given: \"" +
                 std::string(whole) + "\"");
        const std::size_t begin = out.size();
        arguments[piece.index].AppendTo(out, piece.pattern);
        if (piece.width == 0) continue;
        const std::size_t width = std::size_t(std::abs(piece.width));
        const std::size_t length = CharacterCount(std::string_view(out).substr(begin));
        // The width is a minimum; longer text is not cut. "abc" gets two spaces in front for width
        // 5 and two behind for -5.
        if (length < width) out.insert(piece.width < 0 ? out.size() : begin, width - length, ' ');
    }
}

}  // namespace Core
