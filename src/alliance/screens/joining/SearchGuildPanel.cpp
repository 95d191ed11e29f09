/*
 * Runs a search form: the keyword field and the chosen language feed one request to the
 * GuildSystem. A language picked in the selection window comes back through a callback, which
 * stores it, renews the label and searches at once; the confirm button searches with the language
 * already held.
 */
#include "alliance/screens/joining/SearchGuildPanel.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/LanguageSettings.h"
#include "tables/player/WordSettings.h"
#include "ui/windows/UIManager.h"
#include "views/language/LanguageSelectionListView.h"

ENGINE_COMPONENT(SearchGuildPanel);

void SearchGuildPanel::OnStart() {
    HOTFIX(OnStart);
    // Must be set before ShowLanguage, which reads it. Until the player picks a language, searches
    // go out with this id.
    _languageId = ConstantDefine::AllLanguageId;
    ShowLanguage();
    keywordInput->SetValidator(this, &TableManager::EmojiFilterSettings::OnValidateInput);
}

void SearchGuildPanel::ShowLanguage() {
    HOTFIX(ShowLanguage);
    // An id without a row in the table leaves the label as it was.
    if (const auto* const language = TableManager::LanguageSettings::Get(_languageId))
        languageText->SetStringKey(language->Key);
}

void SearchGuildPanel::OnClickSelectLanguage() {
    HOTFIX(OnClickSelectLanguage);
    const auto data = std::make_shared<LanguageInitData>();
    data->SelectResult = {this, [this](std::int32_t languageId) { OnSelectedLanguage(languageId); }};
    // Lets the selection window start from the present choice.
    data->DefaultLanguageId = _languageId;
    data->OpenType = OpenLanguageUIType::ChangeUILanguage;
    UIManager::Instance()->Show(UIName::LanguageSelectionUI, data);
}

void SearchGuildPanel::OnSelectedLanguage(std::int32_t languageId) {
    HOTFIX(OnSelectedLanguage, languageId);
    _languageId = languageId;
    ShowLanguage();
    SearchGuild();
}

void SearchGuildPanel::SearchGuild() {
    HOTFIX(SearchGuild);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doest not ready!");
    guilds->RequestSearchGuilds(keywordInput->GetText(), _languageId);
}
