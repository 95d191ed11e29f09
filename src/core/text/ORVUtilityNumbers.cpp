/*
 * Turns numbers into short display texts: with commas, with K, M or B, as rough brackets, Roman
 * numerals, ranks and rounded decimals. The K, M and B functions share one table of forms and
 * differ in the part of it they hand to Shorten and in what they write when it returns an empty
 * text. Two functions append to a string of the caller instead of returning a new one.
 */
#include <charconv>
#include <cmath>

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"

namespace ORVUtility {

namespace {

constexpr std::uint64_t Kilo = 1'000, TenKilo = 10'000;
constexpr std::uint64_t Million = 1'000'000, TenMillion = 10'000'000;
constexpr std::uint64_t Billion = 1'000'000'000, TenBillion = 10'000'000'000;

struct ShortForm {
    std::uint64_t atLeast;
    std::string_view format;
    std::uint64_t unit;
    std::uint64_t parts;  ///< into which the decimals cut the unit
};
// Must stay sorted from large to small, because Shorten takes the first form that fits. The two
// forms of a letter stand together, B first and K last; ConvertToK and ConvertToBOrAddCommas cut
// out their forms by that position.
constexpr ShortForm ShortForms[] = {
    {TenBillion, "{0:##.#}B", Billion, 10}, {Billion, "{0:#.##}B", Billion, 100},
    {TenMillion, "{0:##.#}M", Million, 10}, {Million, "{0:#.##}M", Million, 100},
    {TenKilo, "{0:##.#}K", Kilo, 10},       {Kilo, "{0:#.##}K", Kilo, 100},
};
constexpr std::span<const ShortForm> AllForms = ShortForms;

/// Empty when the value is too small for all of the forms.
std::string Shorten(WholeNumber value, std::span<const ShortForm> forms) {
    // Negative numbers have no short form; the callers then write them in full.
    if (value.negative) return {};
    for (const ShortForm& form : forms) {
        if (value.magnitude < form.atLeast) continue;
        // The whole-number division cuts surplus decimals off before the formatting could round
        // them up: 1,999 becomes 199 hundredths and reads "1.99K", and 999,999 becomes 9,999
        // tenths and reads "999.9K", not "1000K".
        const std::uint64_t parts = value.magnitude / (form.unit / form.parts);
        return Core::Format(Core::RuntimeFormat{form.format}, double(parts) / double(form.parts));
    }
    return {};
}

std::string Plain(WholeNumber value) {
    return (value.negative ? "-" : "") + std::to_string(value.magnitude);
}

const Digit2String vipTable(99, "VIP {0}");

}  // namespace

std::string ConvertIntToStringWithCommas(WholeNumber value) {
    return (value.negative ? "-" : "") + Core::FormatValue(value.magnitude, "#,0");
}

std::string ConvertToKmb(WholeNumber value) {
    const std::string text = Shorten(value, AllForms);
    return text.empty() ? Plain(value) : text;
}

std::string ConvertToK(std::int64_t value) {
    // Only the K forms take part, so millions stay in thousands: 2,500,000 gives "2500K".
    const std::string text = Shorten(value, AllForms.last(2));
    return text.empty() ? Plain(value) : text;
}

std::string ConvertToBOrAddCommas(WholeNumber value) {
    // Only the B forms take part; anything below a billion is written in full with commas.
    const std::string text = Shorten(value, AllForms.first(2));
    return text.empty() ? ConvertIntToStringWithCommas(value) : text;
}

std::string BigNumberExpress(std::int64_t num) {
    // Each text names the upper end of its bracket, and a limit itself belongs to the next one:
    // 4,999 gives "<5K", 5,000 gives "~10K" and 1,000,000 gives ">1M".
    if (num < 5'000) return "<5K";
    if (num < 10'000) return "~10K";
    if (num < 50'000) return "~50K";
    if (num < 100'000) return "~100K";
    if (num < 500'000) return "~500K";
    if (num < 1'000'000) return "~1M";
    return ">1M";
}

std::string QueryDigiTableString(std::int64_t value) {
    return std::to_string(value);  // as short as this, a text takes no memory of its own
}

std::string QueryTimeTableString(std::int64_t value, const Digit2String& table) {
    // Values beyond the table are formatted with the table's own format. Only the upper end is
    // compared here; the callers for times rule out negative values beforehand.
    return value <= table.Range() ? table[value] : Core::Format(Core::RuntimeFormat{table.Format()}, value);
}

void Digits(std::string& builder, std::int32_t number) {
    // The longest 32-bit number, -2147483648, has 11 characters, so the conversion cannot run out
    // of room.
    char digits[12];
    builder.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

void RoundDigits(std::string& builder, float number, int digits) {
    const double places = std::pow(10.0, digits);
    // Halves go to the even neighbour.
    const float rounded = float(std::nearbyint(double(number) * places) / places);
    // The short way below handles up to three decimals and values from 0 to 10,000, which keeps
    // the scaled value within an int. The range test is negated so that NaN, for which every
    // comparison fails, also takes the general formatting.
    if (digits > 3 || !(rounded >= 0 && rounded <= 10'000)) {
        builder += Core::FormatValue(rounded);
        return;
    }
    const int scale = digits > 0 ? int(places) : 1;
    const int fraction = int(rounded * float(scale)) % scale;
    Digits(builder, int(rounded));
    // A whole number gets no decimal point, but other values keep their closing zeros: 2.5 with
    // two digits gives "2.50".
    if (fraction < 1) return;
    builder += '.';
    // Starts at the highest decimal place, so zeros after the point survive: a fraction of 5
    // hundredths is written as "05".
    for (int place = scale / 10; place >= 1; place /= 10) builder += char('0' + fraction / place % 10);
}

std::string RomanNumerals(std::int32_t number) {
    struct Numeral {
        std::int32_t value;
        std::string_view letters;
    };
    // Descending order, with the subtractive pairs as entries of their own, lets the loop simply
    // take the largest value that fits: 1994 becomes M, CM, XC, IV. Zero and negative numbers give
    // an empty text.
    static constexpr Numeral _romanDict[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"},
                                             {90, "XC"},  {50, "L"},   {40, "XL"}, {10, "X"},   {9, "IX"},
                                             {5, "V"},    {4, "IV"},   {1, "I"}};
    std::string text;
    for (const Numeral& numeral : _romanDict)
        for (; number >= numeral.value; number -= numeral.value) text += numeral.letters;
    return text;
}

std::string RankString(std::int32_t rank, std::int32_t max) {
    if (rank == 0) return "-";
    // The limit itself already counts as beyond: with a limit of 100, rank 99 gives "99" and rank
    // 100 gives "100+".
    return rank < max ? std::to_string(rank) : std::to_string(max) + "+";
}

std::string VIPString(std::int32_t vip) {
    return QueryTimeTableString(vip, vipTable);
}

}  // namespace ORVUtility
