/*
 * Fills one line of a scout report. InitText and InitKey differ only in how the name is set, and
 * both pass value and icon on to Init. InitValue changes the value alone.
 */
#include "social/screens/mail/ScoutMailText.h"

#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(ScoutMailText);

void ScoutMailText::InitText(const std::string& name, const std::string& value, int icon) {
    HOTFIX(InitText, name, value, icon);
    NameText->SetText(name);
    Init(value, icon);
}

void ScoutMailText::InitKey(const std::string& nameKey, const std::string& value, int icon) {
    HOTFIX(InitKey, nameKey, value, icon);
    NameText->SetStringKey(nameKey);
    Init(value, icon);
}

void ScoutMailText::InitValue(const std::string& value) {
    HOTFIX(InitValue, value);
    ValueText->SetStringKey(value);
}

void ScoutMailText::Init(const std::string& value, int icon) {
    HOTFIX(Init, value, icon);
    InitValue(value);
    // Lines without an icon switcher stop here. Otherwise 0 or less hides the switcher's parent,
    // and 1 or more selects an image first.
    if (!IconSwitch) return;
    if (icon > NoIcon) IconSwitch->Switch(icon);
    IconSwitch->GetObject().Parent()->SetActive(icon > NoIcon);
}
