/*
 * Registers the view with the controller's container when it is enabled and takes it out when it
 * is disabled.
 */
#include "ships/screens/shipyard/ShownShipsView.h"

#include "ships/screens/shipyard/ShipyardController.h"

ENGINE_COMPONENT(ShownShipsView);

void ShownShipsView::OnEnabled() {
    _controller->ShipInfoContainer().Register(this);
}

void ShownShipsView::OnDisableFromBase() {
    if (_controller) _controller->ShipInfoContainer().Unregister(this);
}
