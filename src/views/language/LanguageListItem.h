#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "events/component/BaseComponent.h"
#include "tables/player/LanguageSettings.h"

/// One language in the list.
class LanguageToggleItem : public BaseComponent {
public:
    using LanguageSetting = TableManager::LanguageSetting;
    using ValueChange = Engine::Callback<void(const LanguageSetting&)>;

    /// Hidden without a language. The callback hears when the player chooses it.
    void Create(const LanguageSetting* languageSetting, ValueChange invokeValueChange);
    /// Shows whether this is the chosen language.
    void SetToggle(const LanguageSetting* chosen);

private:
    void OnValueChange(bool isOn);

    Engine::Field<Engine::Text> LanguageText{this, "LanguageText"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &LanguageToggleItem::OnValueChange};
    const LanguageSetting* _languageSetting = nullptr;
    bool _isChosen = false;
    ValueChange _invokeValueChange;
};

/// A line of the list: two languages side by side.
class LanguageListItem : public BaseComponent {
public:
    using LanguageSetting = TableManager::LanguageSetting;

    void Create(const LanguageSetting* first, const LanguageSetting* second,
                const LanguageToggleItem::ValueChange& onToggleValueChange);
    void SetToggle(const LanguageSetting* chosen);

private:
    Engine::Field<LanguageToggleItem> LanguageToggleItem1{this, "LanguageToggleItem1"};
    Engine::Field<LanguageToggleItem> LanguageToggleItem2{this, "LanguageToggleItem2"};
};
