#pragma once

#include <memory>

#include "ships/screens/shipyard/ShipInfoView.h"
#include "ui/binding/ViewContainer.h"

class RadarMap;
class ShipyardController;

/// Shows the ships of a shipyard's detail; when they are to be upgraded, as they will be afterwards.
class ShipDetailView : public ShipInfoView, public IViewShell<std::shared_ptr<ShipSetInfo>> {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;
    void RefreshRadar();
    void RefreshPower();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<ShipyardController> _controller{this, "_controller"};
    StringInvokeEvent _power{this, "_power"};  ///< of one ship
    StringInvokeEvent _shipTypeName{this, "_shipTypeName"};
    StringInvokeEvent _stateChanged{this, "_stateChanged"};  ///< "Normal" or "Lock"
    StringInvokeEvent _lockReason{this, "_lockReason"};
    StringInvokeEvent _manufactureLevel{this, "_manufactureLevel"};
    Engine::Field<RadarMap> _radarMap{this, "_radarMap", Engine::Unset::StaysEmpty};

    std::shared_ptr<ShipSetInfo> _shipInfo;
};
