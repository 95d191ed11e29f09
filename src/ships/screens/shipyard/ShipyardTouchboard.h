#pragma once

#include "engine/template/Event.h"
#include "engine/ui/PointerEvents.h"

/// Tells how far a finger moves across it to the right, as it turns a ship.
class ShipyardTouchboard : public Engine::Component, public Engine::DragHandler {
public:
    using TouchboardDragEvent = Engine::Event<float>;

    void OnDrag(Engine::PointerEvent& event) override { _onDrag.Raise(event.delta.x * _forceTime); }

private:
    Engine::Field<float> _forceTime{this, "_forceTime", 1};
    TouchboardDragEvent _onDrag{this, "_onDrag"};
};
