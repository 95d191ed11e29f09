#pragma once

#include <cstdint>
#include <string>

#include "events/component/ParameterData.h"

/// Lets scene data send events: widgets and animations call its operations, a list in scene data says what they send.
class EditableEventSender : public Engine::Component {
public:
    struct EventData : Engine::Record {
        Engine::Field<std::string> EventName{this, "_eventNameStr"};  ///< of an EditableEventName
        Engine::Field<std::string> Id{this, "_id"};                   ///< to pick entries by
        Engine::FieldList<ParameterData> Parameters{this, "_parameters"};
        Engine::Field<std::int32_t> Tag{this, "_tag"};  ///< above 0 the event bears it
    };
    Engine::FieldList<EventData> eventDatas{this, "eventDatas"};

    /// The first entry.
    void SendEventSingle();
    /// Nothing where there is no such entry.
    void SendEventByIndex(int index);
    void SendEvent(const EventData& data);
    /// The first entry of this id.
    void SendEventById(const std::string& id);
    void SendEventAllById(const std::string& id);
    void SendEventAll();
};
