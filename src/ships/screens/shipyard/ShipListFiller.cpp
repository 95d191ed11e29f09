/*
 * Builds the list of ships and shows each record as a row. News from the controller's three
 * containers or from the two events ends in Refresh(), which rebuilds _allShips and then hands it
 * to _rows. The controller's manufacture type picks one of two builders, and both write
 * UnlockCondition into records that ShipSystem hands out.
 */
#include "ships/screens/shipyard/ShipListFiller.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/Transform.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/TechEvents.h"
#include "ships/ShipProgressInfo.h"
#include "ships/ShipSystem.h"
#include "ships/screens/shipyard/ShipListCell.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ShipListFiller);

void ShipListFiller::OnCreated() {
    _controller->ShipTypeViewContainer().Register(this);
    _controller->ProgressViewContainer().Register(this);
    _controller->ShipInfoContainer().Register(this);
}

void ShipListFiller::OnEnabled() {
    // Both events are heard only while enabled; the containers joined in OnCreated are not left on
    // disabling.
    RegisterListener<NotifyShipRefreshEvent>([this] { Refresh(); });
    RegisterListener<NotifyTechRefresh>([this] { Refresh(); });
}

void ShipListFiller::OnDisableFromBase() {
    // The records are shared, and another window may say what they need.
    UnregisterAllEvent();
}

void ShipListFiller::Refresh(const std::shared_ptr<ShipProgressInfo>& info) {
    _progressInfo = info;
    Refresh();
}

void ShipListFiller::Refresh(const EShipType& shipType) {
    _shipType = shipType;
    Refresh();
}

void ShipListFiller::Refresh() {
    RefreshList();
    _rows.Show(*_shipItemGo, _allShips, [this](Engine::SceneObject& row, const std::shared_ptr<ShipSetInfo>& stack) {
        ShowShip(*row.Get<ShipListCell>(), stack);
    });
}

void ShipListFiller::RefreshList() {
    if (_controller->ManufactureType() == ShipManufactureType::Upgrade)
        GetUpgradeList();
    else
        GetProduceList();
    _nothingGo->SetActive(_allShips.empty());
}

void ShipListFiller::GetProduceList() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    // Until a type is chosen there is no id to compute, so the list stays as it was.
    if (!ships || _shipType == EShipType::EAll) return;
    _allShips.clear();
    for (int level = 1; level <= ShipyardTools::MaxShipLevel; ++level) {
        // The id holds type and level: a type of value 2 at level 3 gives 2 * 100 + 3 = 203.
        const int shipId = int(_shipType) * 100 + level;
        auto stack = ships->ShipSet().GetShipSetInfo(shipId);
        // A level without a record gets one with a count of 0, so that it still has a row.
        if (!stack) stack = std::make_shared<ShipSetInfo>(shipId, 0);
        const auto* const setting = TableManager::ShipSettings::Get(shipId);
        stack->UnlockCondition = setting ? setting->GetProduceCondition() : 0;
        _allShips.push_back(std::move(stack));
    }
}

void ShipListFiller::GetUpgradeList() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    _allShips.clear();
    for (int level = 1; level <= ShipyardTools::MaxShipLevel; ++level) {
        const auto stack = ships->ShipSet().GetShipSetInfo(_shipType, level);
        const auto* const setting = stack ? TableManager::ShipSettings::Get(stack->ShipId) : nullptr;
        if (!setting) continue;
        // Cleared first, so that a condition left from elsewhere cannot decide the test below,
        // which writes into the same field.
        stack->UnlockCondition = 0;
        if (setting->TryGetUpgradeCondition(stack->UnlockCondition) && stack->UnlockCondition == 0)
            _allShips.push_back(stack);
    }
}

void ShipListFiller::ShowShip(ShipListCell& cell, const std::shared_ptr<ShipSetInfo>& stack) const {
    // A row gets the schedule's id only if the job is for its own ship; the others get -1, the
    // unknown id.
    const bool isWorkedOn = _progressInfo && _progressInfo->ShipId() == stack->ShipId;
    cell.RefreshView(stack, isWorkedOn ? _progressInfo->ScheduleId() : -1);
    const auto& shown = _controller->ShipInfoContainer().value();
    cell.SetChosen(_controller->CurrentState() == ShipyardController::ShipyardState::Detail && shown &&
                   shown->ShipId == stack->ShipId);
}
