#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/types/OrderedMap.h"
#include "events/bus/EventBase.h"
#include "events/bus/EventListener.h"

namespace CommonUtility::EventSystem {

/// Asks a bus's driver to drain the queue in a later frame.
class IEventExecuteEntry {
public:
    virtual void StartProcessEvent() = 0;

protected:
    ~IEventExecuteEntry() = default;
};

/// The publish and subscribe bus through which nearly all areas talk. Main thread only.
///
/// An event that is sent in one frame arrives in the next; what handlers send meanwhile arrives in the same drain,
/// behind what waits already. Sent with ForceNow it arrives inside the call.
///
/// An event without a tag reaches all listeners of its class; one with a tag only those with an equal tag.
///
/// Handlers may send, register and unregister. Each event goes to the listeners that are registered when its delivery
/// begins: one that unregisters meanwhile still gets it, unless its owner is gone; a new one gets later events only.
/// An exception that leaves a handler is logged, and the others are called all the same.
///
/// Owners are held weakly: a listener whose owner is gone is never called again and drops out by itself.
class EventSystem : public std::enable_shared_from_this<EventSystem> {
    struct Private {};

public:
    static constexpr bool ForceNow = true;

    explicit EventSystem(Private) {}
    ~EventSystem();
    EventSystem(const EventSystem&) = delete;
    EventSystem& operator=(const EventSystem&) = delete;

    /// The process-wide bus.
    static EventSystem& Instance();
    /// A separate bus without a driver. It lasts until its present drain is over even if everybody drops it.
    static std::shared_ptr<EventSystem> Allocate() { return std::make_shared<EventSystem>(Private()); }

    void SendEvent(Counted<IEvent> evt, bool forceNow = false);

    /// A handler takes the event or nothing. An owner's member function that takes the event names its class by itself:
    ///
    ///     bus.RegisterListenerWithObject(&MainUi::OnPassDay, this);
    ///     bus.RegisterListener<PassDayEvent>([] { ... });
    ///
    /// The bus keeps the listener; the handle serves to change or end it. No handler gives no listener.
    template <class T, class Handler>
    Counted<EventListener> RegisterListener(Handler callback) {
        return Register(typeid(T), Bind<T>(std::move(callback)), nullptr, EventTagData::None);
    }
    template <class T, class Handler>
    Counted<EventListener> RegisterListenerWithTag(Handler callback, const EventTagData& tag) {
        return Register(typeid(T), Bind<T>(std::move(callback)), nullptr, tag);
    }
    template <class T, class Handler, class Owner>
    Counted<EventListener> RegisterListenerWithObject(Handler callback, Owner* owner) {
        return Register(typeid(T), Bind<T>(std::move(callback), owner), owner, EventTagData::None);
    }
    template <class T, class Handler, class Owner>
    Counted<EventListener> RegisterListenerWithTagAndObject(Handler callback, Owner* owner, const EventTagData& tag) {
        return Register(typeid(T), Bind<T>(std::move(callback), owner), owner, tag);
    }
    template <class Owner, class Class, class Event>
    Counted<EventListener> RegisterListenerWithObject(void (Class::*method)(Event&), Owner* owner) {
        return RegisterListenerWithTagAndObject(method, owner, EventTagData::None);
    }
    template <class Owner, class Class, class Event>
    Counted<EventListener> RegisterListenerWithTagAndObject(void (Class::*method)(Event&), Owner* owner,
                                                            const EventTagData& tag) {
        return Register(typeid(Event), Bind<std::remove_const_t<Event>>(method, owner), owner, tag);
    }
    /// Registers a listener that was unregistered once more, or takes it over from another bus.
    void RegisterListener(EventListener& listener);

    void UnregisterAll(const Engine::Tracked* owner);

    /// Installs the driver, or none. Events that wait are delivered after its next call of ExecuteProcess.
    void SetExecuteEntry(IEventExecuteEntry* entry);
    /// Delivers everything that waits, if the driver was asked to; called by the driver.
    void ExecuteProcess();

    /// For developers: the listeners that look as if their owner had forgotten them. Only the first of each owner and
    /// of each event class is examined.
    void DumpInvalidListener(std::vector<Counted<EventListener>>& found) const;

private:
    friend class EventListener;

    using Listeners = Core::OrderedSet<EventListener*>;
    struct ClassListeners {
        Listeners all;  ///< tagged ones included
        std::unordered_map<std::int32_t, Listeners> tagged;
    };

    using Callback = std::function<void(IEvent&)>;

    template <class T, class Handler, class Owner = void>
    static Callback Bind(Handler handler, [[maybe_unused]] Owner* owner = nullptr) {
        if constexpr (requires { handler == nullptr; })
            if (handler == nullptr) return nullptr;
        if constexpr (std::is_member_function_pointer_v<Handler>) {
            if constexpr (std::is_invocable_v<Handler, Owner*, T&>)
                return [handler, owner](IEvent& event) { (owner->*handler)(static_cast<T&>(event)); };
            else
                return [handler, owner](IEvent&) { (owner->*handler)(); };
        } else if constexpr (std::is_invocable_v<Handler&, T&>) {
            return [handler = std::move(handler)](IEvent& event) mutable { handler(static_cast<T&>(event)); };
        } else {
            return [handler = std::move(handler)](IEvent&) mutable { handler(); };
        }
    }

    Counted<EventListener> Register(const std::type_info& eventType, Callback callback, const Engine::Tracked* owner,
                                    const EventTagData& tag);
    void Remove(EventListener& listener);
    void DropOrphans();

    const Listeners* TargetOf(const IEvent& event) const;
    void Dispatch(Counted<IEvent> event);
    void RequestProcess();

    IEventExecuteEntry* _entry = nullptr;
    std::vector<Counted<IEvent>> _eventQueue;
    std::size_t _queueFront = 0;
    bool _isProcessing = false;  ///< a drain is pending or running
    std::unordered_map<const std::type_info*, ClassListeners> _listenersMap;
    std::unordered_map<const Engine::Life*, Listeners> _objectToListeners;
    std::size_t _dropOrphansAt = 64;  ///< as many owners
    /// The receivers of the events being delivered, those of the innermost one last.
    std::vector<Counted<EventListener>> _receivers;
};

}  // namespace CommonUtility::EventSystem
