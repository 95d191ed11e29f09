/*
 * Fills one heading row by handing its label a string key.
 */
#include "world/screens/search/WorldMapSearchTitleItem.h"

#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(WorldMapSearchTitleItem);

void WorldMapSearchTitleItem::SetTitle(const std::string& key) {
    HOTFIX(SetTitle, key);
    titleText->SetStringKey(key);
}
