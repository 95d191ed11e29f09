/*
 * Fills one result of the map search from an alien, a resource field or an alliance building. Each
 * setter first calls SetPlace, which stores the position and size and shows the matching section,
 * and then sets name, icon, details and distance. OnGoClick later hands the stored place to the
 * search window.
 */
#include "world/screens/search/WorldMapSearchItem.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/numbers/AmountText.h"
#include "views/tiles/DistanceFromPort.h"
#include "world/map/AlienTileInfo.h"
#include "world/map/GuildBuildingTileInfo.h"
#include "world/map/ResourceTileInfo.h"
#include "world/screens/search/WorldMapSearchUI.h"

ENGINE_COMPONENT(WorldMapSearchItem);

void WorldMapSearchItem::SetAlienInfo(const WorldMapPosition& position, const AlienTileInfo& info) {
    HOTFIX(SetAlienInfo, position, info);
    const TableManager::AliensSetting& alien = *info.Setting;
    // Comes before ShowDistance, which measures from the position stored here.
    SetPlace(position, alien.Area, *hpRoot);
    ShowName(alien.Name, LocalizationManager::LevelString(alien.Level));
    ShowIcon(alienIconCollection, alien.IconResources);
    // A share from 0 for none left up to 1 for full health: 250 of 1000 gives 0.25, for the slider
    // and the text alike. A maximum of 0 gives 0 instead of a division by zero.
    const float health = alien.MaxHP > 0 ? float(info.RestHp) / float(alien.MaxHP) : 0;
    hpSlider->SetValue(health);
    hpText->SetAmount(health);
    ShowDistance(alien.Area);
}

void WorldMapSearchItem::SetResourceInfo(const WorldMapPosition& position, const ResourceTileInfo& info) {
    HOTFIX(SetResourceInfo, position, info);
    const TableManager::ResourceFieldSetting& field = *info.Setting();
    SetPlace(position, field.Area, *rssRoot);
    ShowName(field.Name, LocalizationManager::LevelString(field.Level));
    // The same icon id is looked up in a different collection when IsSupper is set.
    ShowIcon(info.IsSupper ? superResourceTileIconCollections : resourceTileIconCollections, field.IconResources1);
    rssAmountText->SetAmount(info.CurrentRestAmount());
    ShowDistance(field.Area);
}

void WorldMapSearchItem::SetSpaceInfo(const WorldMapPosition& position, const GuildBuildingTileInfo& info) {
    HOTFIX(SetSpaceInfo, position, info);
    SetPlace(position, info.SpaceSetting->Size, *posRoot);
    ShowName(info.SpaceSetting->Name, {});
    // Without a row for the level there is no icon id, and the image stays as it was.
    if (info.SpaceLevelSetting) ShowIcon(worldBuildingIconCollection, info.SpaceLevelSetting->IconResource);
    // Column and row only, without the kingdom: (120,45).
    positionText->SetText(Core::Format("({0},{1})", position.x, position.y));
    // The distance uses the size of the building, while the size kept for OnGoClick is that of
    // SpaceSetting.
    ShowDistance(info.BuildingSetting->Size);
}

void WorldMapSearchItem::SetPlace(const WorldMapPosition& position, int size, const Engine::SceneObject& section) {
    HOTFIX(SetPlace, position, size, section);
    _position = position;
    _areaSize = size;
    // Compares addresses, so the section must be one of these three objects themselves; with
    // another one all three would be hidden.
    for (const auto* const root : {&posRoot, &rssRoot, &hpRoot}) (*root)->SetActive(root->Get() == &section);
}

void WorldMapSearchItem::ShowName(const std::string& key, const std::string& postfix) {
    HOTFIX(ShowName, key, postfix);
    nameText->SetStringKey(key);
    // The space parts the postfix from the name. An empty one is still set, which clears what an
    // earlier result left there.
    nameText->SetPostfix(postfix.empty() ? postfix : " " + postfix);
}

void WorldMapSearchItem::ShowIcon(const Icons& icons, int iconId) {
    HOTFIX(ShowIcon, icons, iconId);
    // A collection that is not set leaves the image unchanged.
    if (icons.Get()) icon->SetSprite(icons.Get()->GetSprite(iconId));
}

void WorldMapSearchItem::ShowDistance(int size) {
    HOTFIX(ShowDistance, size);
    distanceText->SetText(DistanceFromPort(_position, size));
}

void WorldMapSearchItem::OnGoClick() {
    HOTFIX(OnGoClick);
    // Both values come from the latest SetPlace, so a setter must have run before the click means
    // anything.
    searchUi->OnGotoClick(_position, _areaSize);
}
