#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Event.h"

// Events with one argument that data can bind to operations.
using BoolInvokeEvent = Engine::Event<bool>;
using IntInvokeEvent = Engine::Event<std::int32_t>;
using LongInvokeEvent = Engine::Event<std::int64_t>;
using FloatInvokeEvent = Engine::Event<float>;
using StringInvokeEvent = Engine::Event<std::string>;
using Vector3InvokeEvent = Engine::Event<Engine::Vector3>;

/// An event as the entry of a list.
template <class... Args>
struct ListedEvent : Engine::Record {
    Engine::Event<Args...> event{this, "event"};
};
template <class... Args>
using InvokeEventList = Engine::FieldList<ListedEvent<Args...>>;

/// Does nothing past the end of the list.
template <class... Args>
void RaiseAt(InvokeEventList<Args...>& events, std::size_t index, const std::type_identity_t<Args>&... values) {
    if (index < events.Size()) events[index]->event.Raise(values...);
}
