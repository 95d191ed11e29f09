/*
 * Fills a card with a player's name, ship total, ships by kind and captains. There are two
 * sources: SetPlayerInfo takes a reinforcement packet, and SetFleetInfo a troop of the player's
 * own. Both go through ShowPlayer and ShowShips and hide the views and icons they have no data
 * for, so the same card can be filled again and again. Only SetPlayerInfo stores its packet, which
 * OnClick depends on.
 */
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

#include <algorithm>
#include <vector>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/ShipSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/UITextHandler.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/fleets/Troop.h"

ENGINE_COMPONENT(WorldBuildingReinforcePlayerItem);

void WorldBuildingReinforcePlayerItem::SetPlayerInfo(const std::shared_ptr<Wire::ReinforcementPacket>& packet) {
    HOTFIX(SetPlayerInfo, packet);
    _info = packet;
    std::vector<std::shared_ptr<Wire::Fleet>> fleets;
    std::int64_t shipCount = 0;
    if (packet->army)
        for (const auto& fleet : packet->army->fleets) {
            // Empty fleets are dropped and the rest close up: sizes 100, 0 and 40 fill the first
            // two views and give a total of 140.
            if (!fleet || fleet->fleetSize <= 0) continue;
            shipCount += fleet->fleetSize;
            fleets.push_back(fleet);
        }
    ShowPlayer(packet->playerName, shipCount);
    // Runs over the views and not the fleets, so spare views are hidden. Fleets beyond the last
    // view are not drawn, though the total includes them.
    for (std::size_t i = 0; i < shipTypeAmountViews.Size(); ++i) {
        const bool isUsed = i < fleets.size();
        ShowShips(*shipTypeAmountViews[i], isUsed ? int(fleets[i]->shipId) : 0, isUsed ? int(fleets[i]->fleetSize) : 0);
    }

    using Captains = std::vector<std::shared_ptr<Wire::CaptainInfo>>;
    const Captains captains = packet->army ? Captains(packet->army->captain) : Captains();
    captainRoot->SetActive(!captains.empty());
    for (std::size_t i = 0; i < captainIcons.Size(); ++i) {
        CaptainIconUI& icon = *captainIcons[i];
        // A null entry hides its own icon; the captains after it keep their places.
        const bool isUsed = i < captains.size() && captains[i];
        icon.GetObject().SetActive(isUsed);
        if (isUsed)
            icon.Refresh(captains[i]->id, captains[i]->level, captains[i]->quality, false,
                         CaptainIconUI::IconType::Head);
    }
}

void WorldBuildingReinforcePlayerItem::SetFleetInfo(const std::string& playerName, const Troop& troop) {
    HOTFIX(SetFleetInfo, playerName, troop);
    const Fleet& fleet = troop.FleetInst;
    ShowPlayer(playerName, fleet.GetShipCount());
    for (std::size_t i = 0; i < shipTypeAmountViews.Size(); ++i) {
        // Places are not closed up as in SetPlayerInfo: view i stands for entry i of ShipList.
        const FleetShip ships = i < fleet.ShipList.size() ? fleet.ShipList[i] : FleetShip();
        ShowShips(*shipTypeAmountViews[i], ships.ShipID, ships.ShipCount);
    }

    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const captains = GetSubsystem<CaptainSystem>();
    // An id of 0 marks an empty place, so a list of zeros counts as having no captains.
    const bool hasCaptains = std::ranges::any_of(fleet.CaptainList, [](int id) { return id != 0; });
    // The troop holds only captain ids, which are looked up in the player's own CaptainSystem, so
    // they are used only when the troop is his.
    const bool isOwn = player && player->PlayerName().Value() == playerName;
    if (hasCaptains && !isOwn) Debug::LogError("can't show others troop");
    captainRoot->SetActive(hasCaptains && isOwn && captains);
    // Beyond this point captains is not null, because the root was made active only with it
    // present.
    if (!captainRoot->IsActiveSelf()) return;
    for (std::size_t i = 0; i < captainIcons.Size(); ++i) {
        CaptainIconUI& icon = *captainIcons[i];
        const int id = i < fleet.CaptainList.size() ? fleet.CaptainList[i] : 0;
        icon.GetObject().SetActive(id != 0);
        if (id != 0) icon.Refresh(captains->GetCaptain(id), CaptainIconUI::IconType::Head);
    }
}

void WorldBuildingReinforcePlayerItem::ShowPlayer(const std::string& name, std::int64_t shipCount) {
    HOTFIX(ShowPlayer, name, shipCount);
    playerNameText->SetText(Core::AsWritten(name));
    nameDisplay.Raise(Core::AsWritten(name));
    totalAmountText->SetAmount(shipCount);
    // The portrait is optional, and a card may come without one.
    if (playerPhoto) playerPhoto->ShowOtherPlayer(name);
}

void WorldBuildingReinforcePlayerItem::ShowShips(ShipTypeAmountView& view, int shipId, int count) {
    // The count is tested first, so an empty place needs no table lookup. A ship id that the table
    // does not know hides the view too.
    const auto* const ship = count > 0 ? TableManager::ShipSettings::Get(shipId) : nullptr;
    view.root->SetActive(ship != nullptr);
    if (!ship) return;
    if (const auto& icons = shipTypeIcons.Get()) view.shipTypeIcon->SetSprite(icons->GetSprite(EShipType(ship->Type)));
    view.levelText->SetText(LocalizationManager::LevelString(ship->Level));
    view.amountText->SetAmount(count);
}

void WorldBuildingReinforcePlayerItem::OnClick() {
    HOTFIX(OnClick);
    // A card filled only by SetFleetInfo has no packet, and a click on it does nothing.
    if (_info) onClick(_info->playerName);
}
