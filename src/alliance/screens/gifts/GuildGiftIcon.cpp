/*
 * Shows an item's picture and quality by its id and opens the item's hint on a click, for which
 * Set keeps the id.
 */
#include "alliance/screens/gifts/GuildGiftIcon.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/ColorSwitcher.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(GuildGiftIcon);

void GuildGiftIcon::Set(int itemId) {
    HOTFIX(Set, itemId);
    _itemId = itemId;
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    // Also switches the object on again, so an icon hidden by an unknown id comes back with a
    // known one.
    GetObject().SetActive(item != nullptr);
    if (!item) return;
    ImageLoader::Load(item->IconResourcesPath(), Icon);
    QualitySwitcher->Switch(item->Quality);
}

void GuildGiftIcon::OnClick() {
    HOTFIX(OnClick);
    ItemActions::ShowHint(_itemId, GetObject().Get<Engine::RectTransform>());
}
