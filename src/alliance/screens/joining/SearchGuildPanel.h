/*
 * Declares a search form whose only state of its own is the language id; the keyword is read from
 * its field at the moment of searching.
 */
#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

class LanguageSwitcher;

namespace Engine {
class InputField;
}

/// Searches alliances by name and language. The answer comes as a SearchGuildEvent.
class SearchGuildPanel : public BaseComponent {
public:
    void OnStart() override;

    void OnClickSelectLanguage();
    void OnSelectedLanguage(std::int32_t languageId);
    void SearchGuild();

private:
    void ShowLanguage();

    Engine::Field<Engine::InputField> keywordInput{this, "keywordInput"};
    Engine::Field<LanguageSwitcher> languageText{this, "languageText"};
    // Bound here, so a press runs the same search that follows a newly picked language.
    Engine::Field<Engine::Button> confirmButton{this, "confirmButton", &SearchGuildPanel::SearchGuild};

    int _languageId = 0;
};
