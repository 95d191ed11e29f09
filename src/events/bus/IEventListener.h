#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "core/memory/RefCountedObject.h"
#include "engine/object/Tracked.h"
#include "events/bus/EventBase.h"

namespace CommonUtility::EventSystem {

class EventSystem;

template <class T = void>
class IEventListener;

/// A handler's registration at a bus, whatever its event class.
template <>
class IEventListener<void> : public Utility::MemoryManagement::IRefCountedObject {
public:
    /// Unregister after the first call.
    bool IsOnce = false;

    /// Calls the handler if the event is of the listened class and all conditions hold.
    virtual void Invoke(IEvent& event) = 0;
    /// Ends the registration at the bus that holds it. Doing so again does nothing.
    void Unregister();

    const std::type_info& GetEventType() const { return *_eventType; }
    /// The owner, or null when there is none or it is gone.
    const Engine::Tracked* AttachObject() const { return _attachObject; }
    const EventTagData& EventTag() const { return _eventTag; }
    /// The class of the owner, also when it is gone; empty without an owner.
    std::string CacheName() const;

protected:
    bool IsRegistered() const { return _bus != nullptr; }

private:
    friend class EventSystem;

    bool IsOwnerGone() const { return _attachObject.WasSet() && !_attachObject; }

    EventSystem* _bus = nullptr;  ///< that it is registered at; the bus outlives the registration
    const std::type_info* _eventType = nullptr;
    const std::type_info* _ownerType = nullptr;
    Engine::Ref<const Engine::Tracked> _attachObject;
    const Engine::Life* _ownerKey = nullptr;
    EventTagData _eventTag;
};

template <class T>
class IEventListener : public IEventListener<> {
public:
    /// All conditions must hold for a call; they are asked in the order of adding.
    void AddCondition(std::function<bool(const T&)> condition) { _conditions.push_back(std::move(condition)); }

    void Invoke(IEvent& event) override {
        if (event.EvnetType() != typeid(T)) return;
        T& own = static_cast<T&>(event);
        for (std::size_t i = 0; i < _conditions.size(); ++i)
            if (!_conditions[i](own)) return;
        _listener(own);
        if (IsOnce) Unregister();
    }

protected:
    friend class EventSystem;

    std::vector<std::function<bool(const T&)>> _conditions;
    std::function<void(T&)> _listener;
};

/// The pooled form in which the bus makes its listeners.
template <class T>
class EventListener final : public Utility::MemoryManagement::RefCountedObject<EventListener<T>, IEventListener<T>> {
public:
    static constexpr int ReserveSize = 50;

    using EventListener::RefCountedObject::Allocate;

protected:
    void OnRelease() override {
        if (this->UseCount() == 0) {
            if (this->IsRegistered()) {
                this->Retain();  // the bus still needs it
                throw std::logic_error("should not call Release() before call Unregister() !!!");
            }
            // What the handler has captured should not live on in the pool.
            this->_listener = nullptr;
            this->_conditions.clear();
        }
        EventListener::RefCountedObject::OnRelease();
    }
};

}  // namespace CommonUtility::EventSystem
