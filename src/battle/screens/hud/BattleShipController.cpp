/*
 * Builds the row of fleet cards, from plain ship ids before the battle or from the army's fleets
 * for the battle itself. Both ways pass through AddShip, which adds a card with its data to the
 * row, and ShowShip, which fills the card's object.
 */
#include "battle/screens/hud/BattleShipController.h"

#include <algorithm>

#include "battle/screens/hud/BattleShipView.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(BattleShipController);

void BattleShipController::Refresh(const TableManager::PVEStageSetting& setting, std::span<const int> fleets) {
    HOTFIX(Refresh, setting, fleets);
    for (std::size_t i = 0; i < fleets.size(); ++i) AddShip(setting, int(i), fleets[i], setting.ArmySizeBase);
    _cards.Show();
}

void BattleShipController::Refresh(const TableManager::PVEStageSetting& setting, const Wire::Army& army) {
    HOTFIX(Refresh, setting, army);
    constexpr std::size_t MostFleets = 4;
    // Set before the cards are filled, because CanSelect on a card asks for it and no card could
    // be preselected otherwise.
    _canSpawn = true;
    for (std::size_t i = 0; i < std::min(army.fleets.size(), MostFleets); ++i)
        AddShip(setting, int(i), army.fleets[i]->shipId, army.fleets[i]->fleetSize);
    _cards.Show();
}

void BattleShipController::AddShip(const TableManager::PVEStageSetting& setting, int slot, int shipId, int count) {
    HOTFIX(AddShip, setting, slot, shipId, count);
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    if (!ship) return;
    // The slot is the index in the source list, so skipped ids leave gaps: if the second of three
    // ids is unknown, the cards have slots 0 and 2.
    const StageShipSetInfo info{!setting.AllowsShipType(EShipType(ship->Type)), shipId, count, slot};
    _cards.Add(*_itemGo, [this, info](Engine::SceneObject& card) { ShowShip(card, info); });
}

void BattleShipController::ShowShip(Engine::SceneObject& object, const StageShipSetInfo& ship) {
    HOTFIX(ShowShip, object, ship);
    auto& card = *object.Get<BattleShipView>();
    card.InitView(*this, ship.shipId, ship.count, ship.isLocked);
    card.SetShipIndex(ship.slot);
    card.SetIsOn(false);
    // CanSelect relies on the lock and controller that InitView has just stored. If slot 0 is
    // locked, slot 1 is tried next.
    if (_hasSelected || !card.CanSelect()) return;
    card.Select();
    _hasSelected = true;
}
