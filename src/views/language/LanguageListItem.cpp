/*
 * Shows languages two to a line, each with a toggle. A line only hands its calls on to its two
 * items. An item reports a toggle that was switched on through the callback from Create, and the
 * owner is expected to answer with SetToggle on the lines, which marks the new choice and releases
 * the old one.
 */
#include "views/language/LanguageListItem.h"

#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"

ENGINE_COMPONENT(LanguageToggleItem);
ENGINE_COMPONENT(LanguageListItem);

void LanguageToggleItem::Create(const LanguageSetting* languageSetting, ValueChange invokeValueChange) {
    HOTFIX(Create, languageSetting, invokeValueChange);
    _languageSetting = languageSetting;
    _invokeValueChange = std::move(invokeValueChange);
    Toggle->GetObject().SetActive(languageSetting != nullptr);
    if (languageSetting) LanguageText->SetText(Localization::LocalizationManager::GetTextValue(languageSetting->Key));
}

void LanguageToggleItem::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    if (isOn && _languageSetting) _invokeValueChange(*_languageSetting);
    if (!isOn && _isChosen) Toggle->SetOn(true);  // the player can only choose another one
}

void LanguageToggleItem::SetToggle(const LanguageSetting* chosen) {
    HOTFIX(SetToggle, chosen);
    // Rows are compared by address, so both must come from the same table. The flag is set before
    // the toggle moves: if it were still true when a switch-off is reported, OnValueChange would
    // turn the old choice on again.
    _isChosen = _languageSetting && _languageSetting == chosen;
    Toggle->SetOn(_isChosen);
}

void LanguageListItem::Create(const LanguageSetting* first, const LanguageSetting* second,
                              const LanguageToggleItem::ValueChange& onToggleValueChange) {
    HOTFIX(Create, first, second, onToggleValueChange);
    LanguageToggleItem1->Create(first, onToggleValueChange);
    LanguageToggleItem2->Create(second, onToggleValueChange);
}

void LanguageListItem::SetToggle(const LanguageSetting* chosen) {
    HOTFIX(SetToggle, chosen);
    LanguageToggleItem1->SetToggle(chosen);
    LanguageToggleItem2->SetToggle(chosen);
}
