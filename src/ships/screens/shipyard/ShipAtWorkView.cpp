/*
 * Registers with the shipyard's controller for its progress. Null means idle: only the two state
 * events are raised, and the ship data shown last stays.
 */
#include "ships/screens/shipyard/ShipAtWorkView.h"

#include "ships/ShipProgressInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"

ENGINE_COMPONENT(ShipAtWorkView);

void ShipAtWorkView::OnCreated() {
    _controller->ProgressViewContainer().Register(this);
}

void ShipAtWorkView::Refresh(const std::shared_ptr<ShipProgressInfo>& info) {
    if (info) RefreshView(info->ShipId(), info->Amount());
    _isWorking.Raise(info != nullptr);
    _isIdle.Raise(info == nullptr);
}
