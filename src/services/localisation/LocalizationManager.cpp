/*
 * Looks up texts by key and keeps track of the language they are shown in. The public methods work
 * on one Library service, which holds the current language, the texts by language and the handlers
 * to call for a new translation. A key goes to Translate, which tries the current language and
 * then English; a key without a text is searched for keys in braces. Texts come in when a language
 * is first asked for, and later through LoadCustomResource, which adds them, chooses the language,
 * tells its caller and then runs the handlers.
 */
#include "services/localisation/LocalizationManager.h"

#include <map>
#include <set>

#include "core/text/TextSources.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"
#include "resources/loading/LoadManager.h"
#include "tables/player/LanguageSettings.h"

namespace Localization {

using TableManager::LanguageSetting;
using TableManager::LanguageSettings;

namespace {

constexpr std::string_view DefaultLanguage = "English", DefaultLanguageCode = "en";

// The column is a pointer to a member, so one search leads from the name or from the code to the
// row. The first matching row wins; null means that there is none.
template <class Value>
const LanguageSetting* FindLanguage(Value LanguageSetting::*column, std::string_view value) {
    for (const LanguageSetting& row : LanguageSettings::GetAll())
        if (row.*column == value) return &row;
    return nullptr;
}

std::string ResourcePath(std::string_view language) {
    // The name serves for both folder and file: English gives
    // Assets/PublicAssets/Localization/English/English.template.
    return Core::Format("{0}{1}/{1}.template", LocalizationManager::ResourceFolder, language);
}

std::string FirstLanguage() {
    // A stored name wins without a look at the table. The device's language counts only if it has
    // a row that is marked for display.
    const std::string stored = Engine::Service<Engine::StoredSettings>().Text(LocalizationManager::StoredLanguageKey);
    if (!stored.empty()) return stored;
    const std::string& ofDevice = Engine::Service<Engine::Device>().facts.language;
    const LanguageSetting* const offered = FindLanguage(&LanguageSetting::Key, ofDevice);
    return std::string(offered && offered->Display ? ofDevice : DefaultLanguage);
}

/// What the process knows of languages; a service of the runtime.
struct Library {
    Library() {
        // The members below have their first values before this body runs, so the language is
        // already known here.
        TermsOf(language);  // read at the start and not with the first text
        auto& sources = Engine::Service<ORVUtility::TextSources>();
        // The parameters are copied into a temporary list, because GetTextValue overwrites its
        // list with the translations.
        sources.getTextValue = [](std::string_view key, std::span<const std::string> parameters) {
            return LocalizationManager::GetTextValue(key, {parameters.begin(), parameters.end()});
        };
        sources.currentLanguageCode = &LocalizationManager::CurrentLanguageCode;
    }

    /// Remembers the language across runs.
    void Choose(const std::string& newLanguage) {
        language = newLanguage;
        Engine::Service<Engine::StoredSettings>().Set(LocalizationManager::StoredLanguageKey, newLanguage);
    }

    void Add(const Engine::SceneObject* resource) {
        const LanguageSource* const source = resource ? resource->Get<LanguageSource>() : nullptr;
        if (!source) return;
        // Reading comes first, so a resource that throws leaves the known texts untouched. The
        // resource itself names the language that its texts go to.
        const Terms added = source->ReadTerms();
        Terms& known = TermsOf(source->language);
        for (const auto& [key, text] : added) known.insert_or_assign(key, text);
    }

    /// To begin with, these are the texts that come with the application.
    Terms& TermsOf(const std::string& name) {
        // The empty entry must exist before the load: Add calls this method again for the same
        // language and has to find it, or the load would start over without end. It also stays
        // when the load fails, so that is not repeated. Map entries keep their place, so the
        // reference holds while others are inserted.
        const auto [place, isNew] = terms.try_emplace(name);
        if (!isNew) return place->second;
        const auto builtIn = Engine::Service<Engine::Assets>().LoadNow<Engine::Template>(ResourcePath(name));
        if (builtIn) Engine::Runtime::Current().Guard("the built-in texts", [&] { Add(&builtIn->Prototype()); });
        return place->second;
    }

    /// In English where the current language lacks the text. Null when nobody has one.
    const std::string* Translate(std::string_view key) {
        // The result points into the stored texts, so copy what must outlast a change to them.
        const std::string* const own = Find(TermsOf(language), key);
        return own || language == DefaultLanguage ? own : Find(TermsOf(std::string(DefaultLanguage)), key);
    }
    static const std::string* Find(const Terms& terms, std::string_view key) {
        // An empty text counts as missing, which lets English step in.
        const auto term = terms.find(key);
        return term == terms.end() || term->second.empty() ? nullptr : &term->second;
    }

    std::string language = FirstLanguage();
    std::map<std::string, Terms, std::less<>> terms;  ///< by language
    bool isLoadFinished = true;
    std::map<std::uint64_t, LocalizationManager::RelocalizeHandler> relocalizeHandlers;
    std::uint64_t lastHandler = 0;
};

Library& TheLibrary() {
    return Engine::Service<Library>();
}

/// The first key in braces. Empty when there is none.
std::string_view FirstKey(std::string_view text) {
    // "{A}: {B}" gives A. The first closing brace of the whole text counts, so "a} {B}" gives
    // nothing, and neither does "{}". The result is a view into the argument.
    const std::size_t open = text.find('{'), close = text.find('}');
    return open == text.npos || close == text.npos || close < open ? std::string_view()
                                                                   : text.substr(open + 1, close - open - 1);
}

/// Whether replacing the keys in a text would bring up this one.
bool LeadsTo(std::string_view text, std::string_view key, std::set<std::string_view>& seen) {
    // Follows the keys depth first. If A is "{B}" and B is "{A}", the search from A's text meets
    // B, enters its text and finds A. Each key is entered once, so circles that do not contain the
    // key end as well.
    for (std::size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        const std::string_view next = FirstKey(text.substr(open));
        if (next == key) return true;
        const std::string* const translation = seen.insert(next).second ? TheLibrary().Translate(next) : nullptr;
        if (translation && LeadsTo(*translation, key, seen)) return true;
    }
    return false;
}

}  // namespace

std::string LocalizationManager::GetTextValue(std::string_view key) {
    // A text that is found keeps its braces, which leaves placeholders such as {0} for FormatText.
    const std::string* const translation = TheLibrary().Translate(key);
    return translation ? *translation : GetTextValueWithCurlyBrackets(key);
}

std::string LocalizationManager::GetTextValue(std::string_view key, std::vector<std::string>& paramArray) {
    if (paramArray.empty()) return GetTextValue(key);
    // A parameter without a text, such as "12", comes back unchanged.
    for (std::string& parameter : paramArray) parameter = GetTextValue(parameter);
    return FormatText(GetTextValue(key), std::vector<Core::Argument>(paramArray.begin(), paramArray.end()));
}

bool LocalizationManager::GetTextValue(std::string_view key, std::string& value) {
    std::string text = GetTextValue(key);
    // The comparison comes before value is written, since key may be a view of that same string. A
    // text equal to its key counts as untranslated.
    const bool isTranslated = !text.empty() && text != key;
    value = std::move(text);
    return isTranslated;
}

std::string LocalizationManager::GetTextValueWithCurlyBrackets(std::string_view value) {
    std::string text(value);
    // Each round replaces one key wherever it occurs. If A is "{B} x" and B is "y", "{A}" becomes
    // "{B} x" and then "y x". The check with LeadsTo is what makes the rounds end. The key is a
    // copy because the text changes under it.
    for (std::string key; !(key = FirstKey(text)).empty();) {
        const std::string* const translation = TheLibrary().Translate(key);
        std::set<std::string_view> seen;
        if (!translation || LeadsTo(*translation, key, seen)) break;
        const std::string tag = "{" + key + "}";
        // Goes on behind the inserted text; keys in that are left to the next round.
        for (std::size_t place = 0; (place = text.find(tag, place)) != text.npos; place += translation->size())
            text.replace(place, tag.size(), *translation);
    }
    return text;
}

std::string LocalizationManager::FormatText(std::string text, std::span<const Core::Argument> arguments) {
    try {
        // Filled apart from the text, so a failure halfway through does not leave a half-filled
        // result.
        std::string filled;
        Core::AppendFormat(filled, text, arguments);
        return filled;
    } catch (const Core::FormatError&) {
        return text;
    }
}

std::string LocalizationManager::LevelString(int level) {
    return LevelString(std::to_string(level));
}

std::string LocalizationManager::LevelString(std::string_view content) {
    const Core::Argument argument(content);
    // Without a text for this key, the key itself is shown and the level does not appear.
    return FormatText(GetTextValue("Attribute_LevelDisplay"), {&argument, 1});
}

std::string LocalizationManager::LevelString(int level, std::string_view content) {
    return Core::Format("{0} {1}", LevelString(level), content);
}

std::string LocalizationManager::LevelString(std::string_view content, int level) {
    return Core::Format("{0} {1}", content, LevelString(level));
}

std::string LocalizationManager::UTCPrefix(std::string_view content) {
    return Core::Format("{0} {1}", GetTextValue("{MainUI_UTC}"), content);
}

const std::string& LocalizationManager::CurrentLanguage() {
    return TheLibrary().language;
}

std::string LocalizationManager::CurrentLanguageCode() {
    // A current language that the table lacks is reported as "en", though its name stays as it is.
    const LanguageSetting* const row = FindLanguage(&LanguageSetting::Key, CurrentLanguage());
    return std::string(row ? row->LanguageCode : DefaultLanguageCode);
}

void LocalizationManager::SetCurrentLanguageCode(std::string_view code) {
    if (code == CurrentLanguageCode()) return;
    // Changes and stores the name only. Its built-in texts are read with the next lookup, and
    // handlers are not called until ReLocalize.
    if (const LanguageSetting* const row = FindLanguage(&LanguageSetting::LanguageCode, code))
        TheLibrary().Choose(row->Key);
}

std::int32_t LocalizationManager::GetLanguageIdFromCode(std::string_view code) {
    return LanguageSettings::GetLanguageIDByCode(code);
}

void LocalizationManager::LoadCustomResource(const std::string& language, LoadCallback loadCallback) {
    using Utility::Resource::AssetRequestBase;
    using Utility::Resource::LoadManager;
    // Set before the request, so that a load which ends within the call still leaves true behind.
    TheLibrary().isLoadFinished = false;
    // Language and callback are captured by value, since this may run after the function has
    // returned.
    const auto finish = [language, loadCallback](AssetRequestBase<Engine::Template>& request) {
        Engine::Runtime& runtime = Engine::Runtime::Current();
        bool isSuccess = false;
        runtime.Guard("the texts of a language", [&] {
            const auto resource = request.LoadedAsset();
            if (!resource) return;
            // Broken texts throw here, before the choice, so the old language stays and isSuccess
            // remains false.
            AddToLocalizationResource(&resource->Prototype());
            TheLibrary().Choose(language);
            isSuccess = true;
        });
        // The game waits for the end of the load, whatever becomes of the one who hears of it.
        runtime.Guard("a loaded language", [&] { loadCallback(isSuccess, language); });
        if (isSuccess) ReLocalize();
        // Comes last, so the load still counts as running while the callback and the handlers are
        // called.
        TheLibrary().isLoadFinished = true;
    };
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Template>(
        ResourcePath(language), AssetRequestBase<Engine::Template>::FinishEventHandler::Unowned(finish));
}

bool LocalizationManager::IsLoadFinished() {
    return TheLibrary().isLoadFinished;
}

void LocalizationManager::AddToLocalizationResource(const Engine::SceneObject* resource) {
    TheLibrary().Add(resource);
}

const Terms& LocalizationManager::CurrentTerms() {
    return TheLibrary().TermsOf(CurrentLanguage());
}

std::uint64_t LocalizationManager::AddRelocalizeHandler(RelocalizeHandler handler) {
    Library& library = TheLibrary();
    // Ids only grow, so the order of the map is the order of adding.
    library.relocalizeHandlers.emplace(++library.lastHandler, std::move(handler));
    return library.lastHandler;
}

void LocalizationManager::RemoveRelocalizeHandler(std::uint64_t id) {
    TheLibrary().relocalizeHandlers.erase(id);
}

void LocalizationManager::ReLocalize() {
    const auto& handlers = TheLibrary().relocalizeHandlers;
    // With handlers 1, 2 and 3, let 1 remove itself and 2 and add 4: the next is 3, and 4 lies
    // beyond the limit.
    const std::uint64_t last = TheLibrary().lastHandler;
    // Handlers may come and go meanwhile; new ones know the texts already.
    for (auto next = handlers.begin(); next != handlers.end() && next->first <= last;) {
        // A copy, because the handler may remove itself. For the same reason the next one is
        // searched by id and not reached through the old iterator.
        const auto [id, handler] = *next;
        Engine::Runtime::Current().Guard("a new translation", handler);
        next = handlers.upper_bound(id);
    }
}

}  // namespace Localization
