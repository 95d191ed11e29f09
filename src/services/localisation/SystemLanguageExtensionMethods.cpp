/*
 * Turns a device language into a country code and a country code into a culture name, through two
 * constant tables. The first is read by position, so its entries must keep the order and number of
 * the SystemLanguage values; the second is searched by its country column. German leads to "DE"
 * and from there to "de-DE". Both methods fall back to the entry for Unknown, and neither keeps
 * any state.
 */
#include "services/localisation/SystemLanguageExtensionMethods.h"

#include <algorithm>
#include <utility>

namespace {

/// In the order of SystemLanguage.
constexpr std::string_view CountryCodes[] = {"ZA", "SA", "US", "BY", "BJ", "ES", "CN", "HK", "DK", "BE", "US",
                                             "EE", "FU", "FI", "FR", "DE", "JR", "IL", "HU", "IS", "ID", "IT",
                                             "JP", "KR", "LV", "LT", "NO", "PL", "PT", "RO", "RU", "SP", "SK",
                                             "SI", "ES", "SE", "TH", "TR", "UA", "VN", "CN", "TW", "US"};

/// By country; the empty name is the culture of no country.
constexpr std::pair<std::string_view, std::string_view> Cultures[] = {
    {"029", "en-029"},    {"AE", "ar-AE"},      {"AF", "prs-AF"},     {"AL", "sq-AL"},      {"AM", "hy-AM"},
    {"AR", "es-AR"},      {"AT", "de-AT"},      {"AU", "en-AU"},      {"AZ", "az-Cyrl-AZ"}, {"BA", "bs-Latn-BA"},
    {"BD", "bn-BD"},      {"BE", "nl-BE"},      {"BG", "bg-BG"},      {"BH", "ar-BH"},      {"BN", "ms-BN"},
    {"BO", "es-BO"},      {"BR", "pt-BR"},      {"BY", "be-BY"},      {"BZ", "en-BZ"},      {"CA", "en-CA"},
    {"CH", "it-CH"},      {"CL", "es-CL"},      {"CN", "zh-CN"},      {"CO", "es-CO"},      {"CR", "es-CR"},
    {"CS", "sr-Cyrl-CS"}, {"CZ", "cs-CZ"},      {"DE", "de-DE"},      {"DK", "da-DK"},      {"DO", "es-DO"},
    {"DZ", "ar-DZ"},      {"EC", "es-EC"},      {"EE", "et-EE"},      {"EG", "ar-EG"},      {"ES", "es-ES"},
    {"ET", "am-ET"},      {"FI", "fi-FI"},      {"FO", "fo-FO"},      {"FR", "fr-FR"},      {"GB", "en-GB"},
    {"GE", "ka-GE"},      {"GL", "kl-GL"},      {"GR", "el-GR"},      {"GT", "es-GT"},      {"HK", "zh-HK"},
    {"HN", "es-HN"},      {"HR", "hr-HR"},      {"HU", "hu-HU"},      {"ID", "id-ID"},      {"IE", "en-IE"},
    {"IL", "he-IL"},      {"IN", "hi-IN"},      {"IQ", "ar-IQ"},      {"IR", "fa-IR"},      {"IS", "is-IS"},
    {"IT", "it-IT"},      {"IV", ""},           {"JM", "en-JM"},      {"JO", "ar-JO"},      {"JP", "ja-JP"},
    {"KE", "sw-KE"},      {"KG", "ky-KG"},      {"KH", "km-KH"},      {"KR", "ko-KR"},      {"KW", "ar-KW"},
    {"KZ", "kk-KZ"},      {"LA", "lo-LA"},      {"LB", "ar-LB"},      {"LI", "de-LI"},      {"LK", "si-LK"},
    {"LT", "lt-LT"},      {"LU", "lb-LU"},      {"LV", "lv-LV"},      {"LY", "ar-LY"},      {"MA", "ar-MA"},
    {"MC", "fr-MC"},      {"ME", "sr-Latn-ME"}, {"MK", "mk-MK"},      {"MN", "mn-MN"},      {"MO", "zh-MO"},
    {"MT", "mt-MT"},      {"MV", "dv-MV"},      {"MX", "es-MX"},      {"MY", "ms-MY"},      {"NG", "ig-NG"},
    {"NI", "es-NI"},      {"NL", "nl-NL"},      {"NO", "nn-NO"},      {"NP", "ne-NP"},      {"NZ", "en-NZ"},
    {"OM", "ar-OM"},      {"PA", "es-PA"},      {"PE", "es-PE"},      {"PH", "en-PH"},      {"PK", "ur-PK"},
    {"PL", "pl-PL"},      {"PR", "es-PR"},      {"PT", "pt-PT"},      {"PY", "es-PY"},      {"QA", "ar-QA"},
    {"RO", "ro-RO"},      {"RS", "sr-Latn-RS"}, {"RU", "ru-RU"},      {"RW", "rw-RW"},      {"SA", "ar-SA"},
    {"SE", "sv-SE"},      {"SG", "zh-SG"},      {"SI", "sl-SI"},      {"SK", "sk-SK"},      {"SN", "wo-SN"},
    {"SV", "es-SV"},      {"SY", "ar-SY"},      {"TH", "th-TH"},      {"TJ", "tg-Cyrl-TJ"}, {"TM", "tk-TM"},
    {"TN", "ar-TN"},      {"TR", "tr-TR"},      {"TT", "en-TT"},      {"TW", "zh-TW"},      {"UA", "uk-UA"},
    {"US", "en-US"},      {"UY", "es-UY"},      {"UZ", "uz-Cyrl-UZ"}, {"VE", "es-VE"},      {"VN", "vi-VN"},
    {"YE", "ar-YE"},      {"ZA", "af-ZA"},      {"ZW", "en-ZW"}};

}  // namespace

std::string_view SystemLanguageExtensionMethods::ToCountryCode(SystemLanguage language) {
    // The value serves directly as an index: Danish is 8 and gives "DK". A negative value turns
    // into a very large index here, so one upper bound is enough for both ends.
    const auto index = std::size_t(language);
    // Whatever lies past the table gets its last entry, "US", which is also that of Unknown. A new
    // language must therefore be entered at the same position in both the enum and the table.
    return CountryCodes[std::min(index, std::size(CountryCodes) - 1)];
}

// The views returned point to string literals and stay valid for the whole run.
std::string_view SystemLanguageExtensionMethods::GetCurrentCultureInfo(std::string_view country) {
    // A plain search from the front, so the rows need no order. The comparison is exact: "us" is
    // not found and ends in the fallback.
    const auto found = std::ranges::find(Cultures, country, &std::pair<std::string_view, std::string_view>::first);
    // Codes without a row, such as the "JR" that Greek gives, are looked up again as "US". That
    // row must stay in the table, since without it this call would repeat itself without end.
    return found == std::end(Cultures) ? GetCurrentCultureInfo(ToCountryCode(SystemLanguage::Unknown)) : found->second;
}
