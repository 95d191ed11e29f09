#pragma once

#include "engine/template/Event.h"

/// Lets an animation raise an event: it sets `doNext`.
class SimpleEventTrigger : public Engine::Component {
public:
    Engine::Field<bool> doNext{this, "doNext"};
    Engine::Event<> sendEvent{this, "sendEvent"};

    /// Cleans up memory for data that asks for it. Assets end with their last user, so there is nothing left to do.
    void GC() {}

    void OnFrame() override;
};
