/*
 * Registers the view with the controller's container while it is enabled, and removes it when
 * disabled.
 */
#include "ships/shipyard/screen/ShownShipsView.h"

#include "ships/shipyard/ShipyardController.h"

ENGINE_COMPONENT(ShownShipsView);

void ShownShipsView::OnEnabled() {
    _controller->ShipInfoContainer().Register(this);
}

void ShownShipsView::OnDisableFromBase() {
    if (_controller) _controller->ShipInfoContainer().Unregister(this);
}
