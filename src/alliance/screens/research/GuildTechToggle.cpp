/*
 * Looks up the tab's group once, on creation, and captions the tab with its name; an unknown group
 * leaves the caption untouched.
 */
#include "alliance/screens/research/GuildTechToggle.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildTechSettings.h"

ENGINE_COMPONENT(GuildTechToggle);

void GuildTechToggle::OnCreated() {
    HOTFIX(OnCreated);
    _setting = TableManager::GuildTechGroupSettings::Get(_groupId);
    if (_setting) _caption->SetStringKey(_setting->Name);
}
