#pragma once

#include "ui/binding/InvokeEvents.h"

/// Passes the state of a toggle on, also turned over and as events of its own.
class SubSingleToggleView : public Engine::Component {
public:
    BoolInvokeEvent positiveEvent{this, "positiveEvent"};
    BoolInvokeEvent negativeEvent{this, "negativeEvent"};  ///< with the opposite
    Engine::Event<> positiveNormalEvent{this, "positiveNormalEvent"};
    Engine::Event<> negativeNormalEvent{this, "negativeNormalEvent"};
    Engine::Event<> activateEvent{this, "activateEvent"};
    Engine::Event<> deactivateEvent{this, "deactivateEvent"};

    void OnToggleChange(bool active);
    void Activate();
    void Deactivate();
};
