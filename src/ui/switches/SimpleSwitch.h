#pragma once

#include <cstdint>

#include "engine/template/Event.h"

/// Raises the event that belongs to a state.
class SimpleSwitch : public Engine::Component {
public:
    struct SwitchData : Engine::Record {
        Engine::Event<> Event{this, "Event"};
        Engine::Field<std::int32_t> State{this, "State"};
    };

    Engine::Field<std::int32_t> State{this, "State"};  ///< the last one that was asked for
    Engine::FieldList<SwitchData> SwitchList{this, "SwitchList"};

    void Switch(int state);
};
