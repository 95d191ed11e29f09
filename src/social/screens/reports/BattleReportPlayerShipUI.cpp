/*
 * Builds a list of ships by cloning a template row for each record and filling the clone. Init
 * goes through the records in their order, and CreateItem adds one row under this object.
 */
#include "social/screens/reports/BattleReportPlayerShipUI.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportPlayerShipItemUI.h"

ENGINE_COMPONENT(BattleReportPlayerShipUI);

void BattleReportPlayerShipUI::Init(const std::vector<MailExtraData::FleetInformation>& ships) {
    HOTFIX(Init, ships);
    for (const auto& ship : ships) CreateItem(ship.ShipID, ship);
}

void BattleReportPlayerShipUI::CreateItem(int troopID, const MailExtraData::FleetInformation& ship) {
    HOTFIX(CreateItem, troopID, ship);
    Engine::SceneObject& row = ItemUI->GetObject().Clone(&GetObject());
    row.GetTransform().SetLocalPosition({});
    row.GetTransform().SetLocalScale({1, 1, 1});
    // A clone takes over the active state of its template, so a row copied from a hidden one has
    // to be switched on.
    row.SetActive(true);
    row.Get<BattleReportPlayerShipItemUI>()->Init(troopID, ship);
}
