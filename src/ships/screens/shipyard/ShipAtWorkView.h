#pragma once

#include "ships/screens/shipyard/ShipInfoView.h"
#include "ui/binding/ViewContainer.h"

class ShipProgressInfo;
class ShipyardController;

/// Shows which ships the shipyard is working on, for as long as the player looks at no other.
class ShipAtWorkView : public ShipInfoView, public IViewShell<std::shared_ptr<ShipProgressInfo>> {
public:
    void Refresh(const std::shared_ptr<ShipProgressInfo>& info) override;

    void OnCreated() override;

private:
    Engine::Field<ShipyardController> _controller{this, "_controller"};
    BoolInvokeEvent _isWorking{this, "_isWorking"};
    BoolInvokeEvent _isIdle{this, "_isIdle"};
};
