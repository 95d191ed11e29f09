#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/scroll/RationGroup.h"

class ShipInfoView;
struct FleetShip;
namespace TableManager {
class ShipSetting;
}

/// A row in which the player shares out the ships of a fleet: one kind of ship, and how many of them there are to be.
class StageShipView : public Engine::Component, public IRationObject {
public:
    /// Changes the stack in place from now on.
    void Init(std::shared_ptr<FleetShip> fleetShip);
    int ShipID() const;
    /// Takes so many more, or fewer, if the group has them.
    void Add(int value);
    /// The power of one ship, and among equals the type.
    static int GetOrder(const TableManager::ShipSetting& ship);

    int Order() const override { return _order; }
    int Amount() const override;
    void SetAmount(int amount) override;
    void OnRationRemainChanged() override;

private:
    Engine::Field<ShipInfoView> _ship{this, "_ship"};
    Engine::Field<RationGroup> _rationGroup{this, "_rationGroup"};
    BoolInvokeEvent _canPlus{this, "_canPlus"};
    BoolInvokeEvent _canMinus{this, "_canMinus"};

    std::shared_ptr<FleetShip> _fleetShip;
    int _order = 0;
};
