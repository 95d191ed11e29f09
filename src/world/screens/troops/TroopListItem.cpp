/*
 * Shows a stack of ships in a list; the count is written on each call, the rest just when the kind
 * of ship changes.
 */
#include "world/screens/troops/TroopListItem.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(TroopListItem);

void TroopListItem::Set(const Wire::ShipInfo& ships) {
    HOTFIX(Set, ships);
    TroopCount->SetText(Core::Format("{0:#,0}", ships.nCount.Value()));
    // The exchange stores the new id and returns the old one, so a changed count alone loads no
    // picture again.
    if (std::exchange(_shipId, ships.nShipId) == ships.nShipId) return;
    const auto* const ship = TableManager::ShipSettings::Get(_shipId);
    if (!ship) return Icon->SetEnabled(false);
    ImageLoader::Load(ship->IconPath(), Icon);
    // The name is optional, and the field may stay empty in a layout without it.
    if (TroopName) TroopName->SetStringKey(ship->Name);
    Type->Switch(ship->Type - 1);
    TroopLevel->SetText(LocalizationManager::LevelString(ship->Level));
}
