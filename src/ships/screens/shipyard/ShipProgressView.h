#pragma once

#include "tables/ships/ShipTypes.h"
#include "ui/binding/ViewContainer.h"
#include "views/progress/ProductProgressView.h"

class ShipProgressInfo;
class ShipyardController;

/// Shows what the shipyard is working on if that belongs to the screen and to the chosen type of ship; otherwise only
/// that it is busy. While it is idle the view's object is off.
class ShipProgressView : public ProductProgressView,
                         public IViewShell<EShipType>,
                         public IViewShell<std::shared_ptr<ShipProgressInfo>> {
public:
    void Refresh(const EShipType& shipType) override;
    void Refresh(const std::shared_ptr<ShipProgressInfo>& info) override;

    void OnCreated() override;

private:
    void RefreshContent();

    Engine::Field<ShipyardController> _controller{this, "_controller"};
    BoolInvokeEvent _viewGo{this, "_viewGo"};
    BoolInvokeEvent _busyHintGo{this, "_busyHintGo"};

    EShipType _focusType = EShipType::EAll;
    std::shared_ptr<ShipProgressInfo> _progressInfo;  ///< the last job; it may be over
};
