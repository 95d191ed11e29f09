#pragma once

#include <typeinfo>

#include "core/memory/RefCountedObject.h"
#include "events/bus/EventTagData.h"

namespace CommonUtility::EventSystem {

using Utility::MemoryManagement::Counted;

/// What the bus carries.
class IEvent : public Utility::MemoryManagement::IRefCountedObject {
public:
    virtual const EventTagData& EventTag() const = 0;
    /// The class under which listeners register.
    virtual const std::type_info& EvnetType() const = 0;
};

/// Base of every event class, most of which are declared in one line (DeclareEvent.h). T is the event class itself,
/// which carries its data in public fields and offers a static Allocate that takes and writes all of them:
///
///     class OnUIVisibleChangeEvent : public EventBase<OnUIVisibleChangeEvent> {
///     public:
///         ::UIName UIName{};
///         bool Visibility = false;
///         static Counted<OnUIVisibleChangeEvent> Allocate(::UIName name, bool visibility) {
///             auto event = EventBase::Allocate();
///             event->UIName = name;
///             event->Visibility = visibility;
///             return event;
///         }
///     };
///
/// Events wait for a frame and lie in their pool afterwards: they hold what they carry by value, std::shared_ptr or
/// Engine::Ref, never by a plain pointer.
template <class T>
class EventBase : public Utility::MemoryManagement::RefCountedObject<T, IEvent> {
public:
    const EventTagData& EventTag() const override { return _eventTag; }
    void SetEventTag(const EventTagData& tag) { _eventTag = tag; }
    const std::type_info& EvnetType() const final { return typeid(T); }

protected:
    /// An event without a tag.
    static Counted<T> Allocate() {
        auto event = EventBase::RefCountedObject::Allocate();
        event->_eventTag = EventTagData::None;
        return event;
    }

private:
    EventTagData _eventTag;
};

}  // namespace CommonUtility::EventSystem
