#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Event.h"
#include "events/component/BaseComponent.h"
#include "events/component/EditableEvent.h"

/// Lets scene data hear events: a list in scene data names them and the operations that they call.
class EditableEventReceiver : public BaseComponent {
public:
    /// The operations take the event or nothing.
    using EditableEventHandle = Engine::Event<Counted<EditableEvent>>;

    struct RecvEventData : Engine::Record {
        Engine::Field<std::string> eventName{this, "eventName"};  ///< of an EditableEventName
        Engine::Field<std::int32_t> tag{this, "tag"};             ///< above 0 only events with this tag are heard
        EditableEventHandle onRecvEventHandle{this, "onRecvEventHandle"};
    };

    void OnCreated() override;

private:
    Engine::FieldList<RecvEventData> _list{this, "_list"};
};
