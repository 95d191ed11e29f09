#pragma once

#include "engine/template/Event.h"

/// Raises one of several events by its key, for animations and others that can only tell a text.
class EngineEventTriggerMapping : public Engine::Component {
public:
    struct EventTriggerData : Engine::Record {
        Engine::Field<std::string> key{this, "key"};
        Engine::Event<> trigger{this, "trigger"};
    };
    /// Of two entries with one key the first counts. One without a key is never raised.
    Engine::FieldList<EventTriggerData> events{this, "events"};

    void Trigger(const std::string& value);
};
