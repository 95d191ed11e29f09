#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/ViewContainer.h"

class ShipSetInfo;
class ShipyardController;

/// Follows, while it is enabled, the ships that a shipyard's screen shows in detail.
class ShownShipsView : public BaseComponent, public IViewShell<std::shared_ptr<ShipSetInfo>> {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override { _shipInfo = ship; }

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

    Engine::Field<ShipyardController> _controller{this, "_controller"};
    std::shared_ptr<ShipSetInfo> _shipInfo;
};
