#pragma once

#include "engine/object/Component.h"
#include "ui/binding/InvokeEvents.h"

/// Tells how many ships the player may have built at once.
class ShipMaxProduceHint : public Engine::Component {
public:
    using ShipProduceMaxInt = IntInvokeEvent;
    using ShipProduceMaxFloat = FloatInvokeEvent;

    void OnCreated() override;
    void OnEnabled() override;

private:
    ShipProduceMaxInt _onShipProduceMaxInt{this, "_onShipProduceMaxInt"};
    ShipProduceMaxFloat _onShipProduceMaxFloat{this, "_onShipProduceMaxFloat"};
};
