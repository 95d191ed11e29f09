/*
 * Filters an event by class and conditions before the handler runs, and controls when a
 * registration may return to its pool.
 */
#include "events/bus/EventListener.h"

#include <stdexcept>

#include "engine/object/Data.h"
#include "events/bus/EventSystem.h"

namespace CommonUtility::EventSystem {

void EventListener::Invoke(IEvent& event) {
    // The conditions cast the event without a check of their own, so this comparison must come
    // first.
    if (event.EvnetType() != *_eventType) return;
    for (std::size_t i = 0; i < _conditions.size(); ++i)
        if (!_conditions[i](event)) return;
    _listener(event);
    if (IsOnce) Unregister();
}

void EventListener::Unregister() {
    // The bus is forgotten before Remove gives back its count, because OnRelease throws if the
    // last count goes while a bus is set.
    if (_bus) std::exchange(_bus, nullptr)->Remove(*this);
}

std::string EventListener::CacheName() const {
    return _ownerType ? Engine::ClassName(*_ownerType) : std::string();
}

void EventListener::OnRelease() {
    if (UseCount() == 0) {
        if (_bus) {
            Retain();  // the bus still needs it
            throw std::logic_error("should not call Release() before call Unregister() !!!");
        }
        // What the handler has captured should not live on in the pool.
        _listener = nullptr;
        _conditions.clear();
        _attachObject = nullptr;
    }
    RefCountedObject::OnRelease();
}

void EventListener::CheckEventType(const std::type_info& type) const {
    if (type != *_eventType)
        throw std::logic_error("A listener for " + Engine::ClassName(*_eventType) + " has no conditions on " +
                               Engine::ClassName(type));
}

}  // namespace CommonUtility::EventSystem
