#pragma once

#include <string_view>

#include "core/types/EnumNames.h"

/// The languages that a device can be set to.
NAMED_ENUM(SystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch,
           English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian,
           Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian,
           SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified,
           ChineseTraditional, Unknown);

struct SystemLanguageExtensionMethods {
    /// The country for which a device in this language is taken ("US"). Some are not the obvious ones, and others rely
    /// on that: Czech gives "HK".
    static std::string_view ToCountryCode(SystemLanguage language);
    /// The name of the country's culture ("en-US"), "en-US" for an unknown country.
    static std::string_view GetCurrentCultureInfo(std::string_view country);
};
