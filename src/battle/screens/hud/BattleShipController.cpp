#include "battle/screens/hud/BattleShipController.h"

#include <algorithm>

#include "battle/screens/hud/BattleShipView.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/lists/LayoutItemBuilder.h"

ENGINE_COMPONENT(BattleShipController);

void BattleShipController::OnCreated() {
    HOTFIX(OnCreated);
    _itemGo->SetActive(false);
}

void BattleShipController::Refresh(const TableManager::PVEStageSetting& setting, std::span<const int> fleets) {
    HOTFIX(Refresh, setting, fleets);
    _ships.clear();
    for (std::size_t i = 0; i < fleets.size(); ++i) AddShip(setting, int(i), fleets[i], setting.ArmySizeBase);
    _builder->Refresh();
}

void BattleShipController::Refresh(const TableManager::PVEStageSetting& setting, const Wire::Army& army) {
    HOTFIX(Refresh, setting, army);
    constexpr std::size_t MostFleets = 4;
    _canSpawn = true;
    _ships.clear();
    for (std::size_t i = 0; i < std::min(army.fleets.size(), MostFleets); ++i)
        AddShip(setting, int(i), army.fleets[i]->shipId, army.fleets[i]->fleetSize);
    _builder->Refresh();
}

void BattleShipController::AddShip(const TableManager::PVEStageSetting& setting, int slot, int shipId, int count) {
    HOTFIX(AddShip, setting, slot, shipId, count);
    if (const auto* const ship = TableManager::ShipSettings::Get(shipId))
        _ships.push_back({!setting.AllowsShipType(EShipType(ship->Type)), shipId, count, slot});
}

int BattleShipController::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_ships.size());
}

Engine::SceneObject* BattleShipController::GetItemGo() {
    HOTFIX(GetItemGo);
    return &_itemGo->Clone(&_content->GetObject());
}

void BattleShipController::RefreshItemView(int index, Engine::SceneObject* itemGo) {
    HOTFIX(RefreshItemView, index, itemGo);
    const StageShipSetInfo& ship = _ships.at(std::size_t(index));
    auto& card = *itemGo->Get<BattleShipView>();
    card.InitView(*this, ship.shipId, ship.count, ship.isLocked);
    card.SetShipIndex(ship.slot);
    card.SetIsOn(false);
    if (_hasSelected || !card.CanSelect()) return;
    card.Select();
    _hasSelected = true;
}
