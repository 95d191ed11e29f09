/*
 * Fills one ship slot from two sources: the count comes from the message, type and level from the
 * ship table.
 */
#include "world/screens/troops/TroopDetailShipUI.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(TroopDetailShipUI);

void TroopDetailShipUI::Init(const Wire::ShipInfo& ships) {
    HOTFIX(Init, ships);
    if (const auto* const ship = TableManager::ShipSettings::Get(ships.nShipId)) {
        // Types count from 1 and pictures from 0, so type 3 takes picture 2.
        IconSwitcher->Switch(ship->Type - 1);
        LevelText->SetText(LocalizationManager::LevelString(ship->Level));
    }
    AmountText->SetText(Core::Format("{0:#,0}", ships.nCount.Value()));
}
