#include "ui/effects/TraceEffect.h"

#include "engine/script/Hotfix.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(TraceEffect);

void TraceEffect::SetItemType(std::int32_t itemId) {
    HOTFIX(SetItemType, itemId);
    if (const auto* const item = TableManager::ItemSettings::Get(itemId))
        ImageLoader::LoadByIconResourceId(item->IconResources, _image);
}

void TraceEffect::SetIcon(int iconIndex) {
    HOTFIX(SetIcon, iconIndex);
    if (_spriteSwitcher) _spriteSwitcher->Switch(iconIndex);
}
