/*
 * Lets the player choose how many of the shown ships to dismiss, and passes the number to the
 * shipyard's controller. OnEnabled forgets the former ships, so the first Refresh afterwards
 * starts at 0, while later ones for the same ships keep the choice.
 */
#include "ships/screens/shipyard/ShipDissmissView.h"

#include "engine/template/Operations.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "tables/ships/ShipSettings.h"
#include "ui/numbers/KeyboardSlider.h"

ENGINE_COMPONENT(ShipDissmissView);
ENGINE_OPERATION(ShipDissmissView, DismissShip);

void ShipDissmissView::OnEnabled() {
    _shipInfo = nullptr;  // each time it asks anew
    ShownShipsView::OnEnabled();
}

void ShipDissmissView::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    // News of the ships that it asks about must not undo what the player chose.
    const bool isSameShip = _shipInfo && _shipInfo->ShipId == ship->ShipId;
    ShownShipsView::Refresh(ship);
    // A kept choice is cut to what is left: 8 becomes 5 when the count drops to 5.
    _keyboardSlider->Init(isSameShip ? std::min(_keyboardSlider->value(), ship->Count()) : 0, 0, ship->Count());
    if (const auto* const setting = TableManager::ShipSettings::Get(ship->ShipId)) _onCaption.Raise(setting->Name);
}

void ShipDissmissView::DismissShip() {
    if (_shipInfo) _controller->RequestDismissShip(_shipInfo->ShipId, _keyboardSlider->value());
    GetObject().SetActive(false);
}
