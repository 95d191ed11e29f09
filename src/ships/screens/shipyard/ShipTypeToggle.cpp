/*
 * Drives a tab's lock, its colours and its progress mark. The lock follows from what the player
 * can build, the mark from the controller's job news.
 */
#include "ships/screens/shipyard/ShipTypeToggle.h"

#include "engine/ui/Image.h"
#include "ships/ShipProgressInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ShipTypeToggle);

bool ShipTypeToggle::CanSelect() const {
    // An id of 0 means that no ship of this type can be built.
    return ShipyardTools::GetMaxProducibleShipId(_shipType, false) != 0;
}

void ShipTypeToggle::OnRegistered() {
    if (_controller)
        _controller->ProgressViewContainer().Register(this);
    else
        _progressGo->SetActive(false);
    RefreshView();
}

void ShipTypeToggle::OnUnregistered() {
    if (_controller) _controller->ProgressViewContainer().Unregister(this);
}

void ShipTypeToggle::RefreshView() {
    if (_stateChanger) _stateChanger->Change(CanSelect() ? "Normal" : "Locked");
}

void ShipTypeToggle::OnRefreshGraphic() {
    const Engine::Color color = IsOn() ? _selected : _deselected;
    _caption->SetColor(color);
    _typeIcon->SetColor(color);
    // A tab being turned off stays silent, so listeners hear only the new type.
    if (IsOn()) _shipTypeInvoke.Raise(_shipType);
}

void ShipTypeToggle::Refresh(const std::shared_ptr<ShipProgressInfo>& info) {
    _progressGo->SetActive(info && info->ShipType() == _shipType &&
                           info->ManufactureType == _controller->ManufactureType());
}
