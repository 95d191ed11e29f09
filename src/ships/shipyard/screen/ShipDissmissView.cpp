/*
 * Lets the player choose how many of the shown ship to dismiss, and passes the number to the
 * controller.
 */
#include "ships/shipyard/screen/ShipDissmissView.h"

#include "engine/template/Operations.h"
#include "ships/ShipSetInfo.h"
#include "ships/shipyard/ShipyardController.h"
#include "tables/ships/ShipSettings.h"
#include "ui/numbers/KeyboardSlider.h"

ENGINE_COMPONENT(ShipDissmissView);
ENGINE_OPERATION(ShipDissmissView, DismissShip);

// The ship must not be null here, whereas DismissShip copes with none and then merely closes the
// view.
void ShipDissmissView::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    ShownShipsView::Refresh(ship);
    _keyboardSlider->Init(0, ship->Count());
    if (const auto* const setting = TableManager::ShipSettings::Get(ship->ShipId)) _onCaption.Raise(setting->Name);
}

void ShipDissmissView::DismissShip() {
    if (_shipInfo) _controller->RequestDismissShip(_shipInfo->ShipId, _keyboardSlider->value());
    GetObject().SetActive(false);
}
