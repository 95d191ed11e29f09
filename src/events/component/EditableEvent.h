#pragma once

#include <functional>
#include <string_view>

#include "core/types/EnumNames.h"
#include "events/bus/EventSystem.h"
#include "events/component/ParameterData.h"

/// The events that scene data may send and receive. It names them by these texts.
NAMED_ENUM(EditableEventName, None = 0, TestEvent = 1, TestEvent2 = 2, LogoRun = 3, LogoRunningDone = 4);

/// What scene data sends: one class for all, told apart by the name.
class EditableEvent : public CommonUtility::EventSystem::EventBase<EditableEvent>, private Engine::Record {
public:
    ::EditableEventName EditableEventName{};
    Engine::FieldList<ParameterData> Arguments{this, "Arguments"};

    static CommonUtility::EventSystem::Counted<EditableEvent> Allocate(
        ::EditableEventName name, const Engine::FieldList<ParameterData>& arguments);

    // Null when there is none.
    const ParameterData* FindParameterByName(std::string_view name) const;
    const ParameterData* GetParameterAt(int index) const;
};

/// Listens on a bus to the editable events of one name. Owners and tags are those of the bus.
namespace EditableEventExtension {

using CommonUtility::EventSystem::Counted;
using CommonUtility::EventSystem::EventListener;
using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::EventTagData;
using Callback = std::function<void(EditableEvent&)>;

Counted<EventListener> RegisterEditableEventWithTagAndObject(EventSystem& bus, EditableEventName editableEventName,
                                                             Callback callback, const Engine::Tracked* owner,
                                                             const EventTagData& tag);
inline Counted<EventListener> RegisterEditableEventWithObject(EventSystem& bus, EditableEventName editableEventName,
                                                              Callback callback, const Engine::Tracked* owner) {
    return RegisterEditableEventWithTagAndObject(bus, editableEventName, std::move(callback), owner,
                                                 EventTagData::None);
}
inline Counted<EventListener> RegisterEditableEventWithTag(EventSystem& bus, EditableEventName editableEventName,
                                                           Callback callback, const EventTagData& tag) {
    return RegisterEditableEventWithTagAndObject(bus, editableEventName, std::move(callback), nullptr, tag);
}
inline Counted<EventListener> RegisterEditableEvent(EventSystem& bus, EditableEventName editableEventName,
                                                    Callback callback) {
    return RegisterEditableEventWithTag(bus, editableEventName, std::move(callback), EventTagData::None);
}

}  // namespace EditableEventExtension
