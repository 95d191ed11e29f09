/*
 * Lists one player's ships at a scouted place, a line for each stack under the player's name.
 * ShowShips is static so that other lists can draw their stacks the same way.
 */
#include "social/screens/mail/ScoutMailTroopUI.h"

#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "social/screens/mail/ScoutMailText.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ScoutMailTroopUI);

void ScoutMailTroopUI::Init(const Wire::ArmyReport& army) {
    HOTFIX(Init, army);
    NameText->SetText(Core::AsWritten(army.playerName));
    _contentList.Show(*ContentText, army.fleet, [](ScoutMailText& row, const auto& ships) { ShowShips(row, *ships); });
}

void ScoutMailTroopUI::ShowShips(ScoutMailText& row, const Wire::FleetReport& ships) {
    HOTFIX_STATIC(ScoutMailTroopUI, ShowShips, row, ships);
    if (const auto* const ship = TableManager::ShipSettings::Get(ships.id))
        row.InitKey(ship->Name, ships.size, ship->Type);
    else
        row.InitText(ScoutMailText::Unknown, ships.size);
}
