/*
 * Fills and searches the one event class that scene data sends, and lets a listener hear a single
 * name by adding a condition to an ordinary bus listener.
 */
#include "events/component/EditableEvent.h"

CommonUtility::EventSystem::Counted<EditableEvent> EditableEvent::Allocate(
    ::EditableEventName name, const Engine::FieldList<ParameterData>& arguments) {
    auto event = EventBase::Allocate();
    event->EditableEventName = name;
    event->Arguments = arguments;
    return event;
}

const ParameterData* EditableEvent::FindParameterByName(std::string_view name) const {
    // When two arguments share a name, the first one is found.
    for (const auto& argument : Arguments)
        if (argument->Name.Get() == name) return &*argument;
    return nullptr;
}

const ParameterData* EditableEvent::GetParameterAt(int index) const {
    // The sign is tested before the cast, which would turn -1 into a huge index.
    return index >= 0 && std::size_t(index) < Arguments.Size() ? &*Arguments[std::size_t(index)] : nullptr;
}

namespace EditableEventExtension {

Counted<EventListener> RegisterEditableEventWithTagAndObject(EventSystem& bus, EditableEventName editableEventName,
                                                             Callback callback, const Engine::Tracked* owner,
                                                             const EventTagData& tag) {
    auto listener = bus.RegisterListenerWithTagAndObject<EditableEvent>(std::move(callback), owner, tag);
    // All editable events have the same type on the bus, so without this condition the callback
    // would run for other names too.
    if (listener)
        listener->AddCondition<EditableEvent>(
            [editableEventName](const EditableEvent& event) { return event.EditableEventName == editableEventName; });
    return listener;
}

}  // namespace EditableEventExtension
