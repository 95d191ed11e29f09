#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/Format.h"
#include "engine/object/Callback.h"
#include "services/localisation/LanguageSource.h"

namespace Localization {

/// The texts of the game in the player's language, process-wide. Main thread only.
///
/// Texts are named by keys. What the player's language lacks appears in English. A key without a text is shown as it
/// is, except that keys in braces inside it are replaced by their texts: "{UI_Build}: {Item_Coal}".
///
/// The language is known by its name and its code, as the table of languages pairs them. It is remembered across runs;
/// the first time it is that of the device if the game offers it, otherwise English.
class LocalizationManager {
public:
    static constexpr std::string_view ResourceFolder = "Assets/PublicAssets/Localization/";
    /// Under this key the stored settings remember the language's name. It is read on the first use of this class.
    static constexpr std::string_view StoredLanguageKey = "CurrentLanguage";

    static std::string GetTextValue(std::string_view key);
    /// Fills the parameters in, each of which may itself be a key; the list holds their texts afterwards. When they do
    /// not fit the text, it stays as it is.
    static std::string GetTextValue(std::string_view key, std::vector<std::string>& paramArray);
    static std::string GetTextValue(std::string_view key, std::vector<std::string>&& paramArray) {
        return GetTextValue(key, paramArray);
    }
    /// Answers whether there was anything to translate.
    static bool GetTextValue(std::string_view key, std::string& value);
    /// Replaces the keys in braces, also those in the texts that take their places. It ends at the first that has no
    /// text, or whose text would lead back to it.
    static std::string GetTextValueWithCurlyBrackets(std::string_view value);
    /// A text with its placeholders filled in, or as it is when the arguments do not fit.
    static std::string FormatText(std::string text, std::span<const Core::Argument> arguments);

    /// "Lv. 5".
    static std::string LevelString(int level);
    static std::string LevelString(std::string_view content);
    /// "Lv. 5 Shipyard" and "Shipyard Lv. 5".
    static std::string LevelString(int level, std::string_view content);
    static std::string LevelString(std::string_view content, int level);
    /// "UTC 12:30".
    static std::string UTCPrefix(std::string_view content);

    static const std::string& CurrentLanguage();
    static std::string CurrentLanguageCode();
    /// An unknown code changes nothing.
    static void SetCurrentLanguageCode(std::string_view code);
    // Ids of the table of languages; 0 for a language that it lacks.
    static std::int32_t CurrentLanguageId() { return GetLanguageIdFromCode(CurrentLanguageCode()); }
    static std::int32_t GetLanguageIdFromCode(std::string_view code);

    using LoadCallback = Engine::Callback<void(bool isSuccess, const std::string& language)>;
    /// Loads the texts of a language, makes it the current one and has all texts on the screen translated anew. When
    /// that fails, everything stays as it was.
    static void LoadCustomResource(const std::string& language, LoadCallback loadCallback);
    /// False while a language is on its way.
    static bool IsLoadFinished();
    /// Adds the texts of a language's resource; a newer text replaces the one of the same key. Throws when they are
    /// broken. A template without a language source changes nothing.
    static void AddToLocalizationResource(const Engine::SceneObject* resource);
    /// All texts of the current language.
    static const Terms& CurrentTerms();

    /// Called whenever texts should be translated anew, in the order in which they were added. Every label on the
    /// screen has one, so they are removed by the id that they are given, without a search.
    using RelocalizeHandler = Engine::Callback<void()>;
    static std::uint64_t AddRelocalizeHandler(RelocalizeHandler handler);
    static void RemoveRelocalizeHandler(std::uint64_t id);
    static void ReLocalize();
};

}  // namespace Localization
