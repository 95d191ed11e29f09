/*
 * A component that passes one limit on through two events, so that views taking either number type
 * can be bound to it.
 */
#pragma once

#include "engine/object/Component.h"
#include "events/bus/EventListener.h"
#include "ui/binding/InvokeEvents.h"

/// Tells how many ships the player may have built at once.
class ShipMaxProduceHint : public Engine::Component {
public:
    using ShipProduceMaxInt = IntInvokeEvent;
    using ShipProduceMaxFloat = FloatInvokeEvent;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    ShipProduceMaxInt _onShipProduceMaxInt{this, "_onShipProduceMaxInt"};
    ShipProduceMaxFloat _onShipProduceMaxFloat{this, "_onShipProduceMaxFloat"};

    // Held from OnCreated to OnDestroyed, so changes are heard while disabled too.
    Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener> _listener;
};
