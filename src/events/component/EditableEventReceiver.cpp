/*
 * Turns the entries of the scene list into bus listeners at creation, each of which raises its
 * entry's operations when a matching event arrives.
 */
#include "events/component/EditableEventReceiver.h"

#include "core/text/ORVUtility.h"

ENGINE_COMPONENT(EditableEventReceiver);

void EditableEventReceiver::OnCreated() {
    for (std::size_t i = 0; i < _list.Size(); ++i) {
        const RecvEventData& data = *_list[i];
        const auto name = ORVUtility::GetCurrentEnumValueFromString<EditableEventName>(data.eventName.Get());
        if (name == EditableEventName::None) continue;
        // By place, since developer tools may write the list anew.
        const auto raise = [this, i](EditableEvent& event) {
            _list[i]->onRecvEventHandle.Raise(Counted<EditableEvent>(&event));
        };
        // A tag of 0 or less registers without a tag; a tag of 3 goes to the bus as 3.
        if (data.tag < 1)
            RegisterEditableEventListener(name, raise);
        else
            RegisterEditableEventListenerWithTag(name, raise, data.tag.Get());
    }
}
