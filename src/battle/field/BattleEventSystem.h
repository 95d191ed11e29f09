#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

#include "battle/module/BattleContext.h"

namespace BattleEvent {

using GameLogic::Handle;

/// Narrows an event to the listeners with the same tag. Tags are the same when their hash codes are.
struct EventTagData {
    enum class Type { None = 0, Value = 1, Object = 2 };

    static const EventTagData None;
    static EventTagData Tag(int value) { return {Type::Value, nullptr, value, value}; }
    /// None for no object.
    static EventTagData Tag(const void* object);
    static EventTagData Tag(std::string_view text);
    static EventTagData Tag(const char* text) { return Tag(std::string_view(text)); }

    Type type = Type::None;
    const void* tagObject = nullptr;
    int tagValue = 0;
    int hashCode = 0;
};
inline constexpr EventTagData EventTagData::None;

/// Tells the classes of events apart.
using EventType = const void*;
template <class T>
EventType TypeOfEvent() {
    static char mark;
    return &mark;
}

class IEvent : public GameLogic::Pooled {
public:
    EventTagData EventTag;

    virtual EventType EvnetType() const = 0;
};

/// Base of the events of a battle. T is the deriving class, whose constructors Allocate calls.
template <class T>
class EventBase : public IEvent {
public:
    template <class... Args>
    static Handle<T> Allocate(GameLogic::BattleContext& context, Args&&... args) {
        return context.Make<T>(std::forward<Args>(args)...);
    }

    EventType EvnetType() const final { return TypeOfEvent<T>(); }
};

/// Whose listeners are removed together: any object, by whichever of its classes it is named. The listeners of a pooled
/// owner hold it.
struct Owner {
    Owner(std::nullptr_t = nullptr) {}
    template <class T>
    Owner(T* object) : key(object) {
        if constexpr (std::is_polymorphic_v<T>) key = dynamic_cast<const void*>(object);
        if constexpr (std::convertible_to<T*, GameLogic::Pooled*>) pooled = object;
    }

    const void* key = nullptr;
    GameLogic::Pooled* pooled = nullptr;
};

class EventSystem;

class IEventListener : public GameLogic::Pooled {
public:
    bool IsOnce = false;  ///< it unregisters itself after its first event

    /// The listener ends with it, unless a handle holds it. A second call does nothing.
    void Unregister();
    bool IsRegistered() const { return _bus != nullptr; }
    EventType GetEventType() const { return _eventType; }
    const void* AttachObject() const { return _attachObject; }
    const EventTagData& EventTag() const { return _eventTag; }

protected:
    IEventListener(EventType eventType, Owner owner, const EventTagData& tag)
        : _eventType(eventType), _attachObject(owner.key), _heldOwner(owner.pooled), _eventTag(tag) {}

private:
    friend class EventSystem;

    virtual void Invoke(IEvent& event) = 0;

    EventSystem* _bus = nullptr;
    EventType _eventType;
    const void* _attachObject;
    Handle<GameLogic::Pooled> _heldOwner;
    EventTagData _eventTag;
};

template <class T>
class EventListener final : public IEventListener {
public:
    using Callback = std::function<void(T&)>;

    EventListener(Callback listener, Owner owner, const EventTagData& tag)
        : IEventListener(TypeOfEvent<T>(), owner, tag), _listener(std::move(listener)) {}

    /// The listener passes over events for which a condition is false.
    void AddCondition(std::function<bool(const T&)> condition) { _conditions.push_back(std::move(condition)); }

private:
    void Invoke(IEvent& event) override {
        for (const auto& condition : _conditions)
            if (!condition(static_cast<T&>(event))) return;
        _listener(static_cast<T&>(event));
        if (IsOnce) Unregister();
    }

    Callback _listener;
    GameLogic::BattleList<std::function<bool(const T&)>> _conditions{Memory()};
};

/// The bus of one battle. It catches nothing and takes no lock.
///
///     bus.RegisterListenerWithObject<OnUnitDeadEvent>([this](auto& event) { OnUnitDead(event); }, this);
///
/// Who hears an event, and in which order, decides battles, and the server does just the same:
/// - Listeners stand in the order of an OrderedSet: a new one takes the place that was vacated last.
/// - A delivery copies them into a buffer that all deliveries share. An event that is sent at once from inside a
///   listener overwrites its first entries, and the listeners that stood there miss the outer event.
/// - A delivery makes no more steps than there are listeners at that moment. So when one is unregistered meanwhile, it
///   may still hear the event, and the last one does not.
class EventSystem {
public:
    explicit EventSystem(GameLogic::BattleContext& context);
    EventSystem(const EventSystem&) = delete;
    EventSystem& operator=(const EventSystem&) = delete;
    ~EventSystem();

    /// The bus holds the listener until it is unregistered. Null for an empty callback.
    template <class T>
    EventListener<T>* RegisterListener(typename EventListener<T>::Callback callback, Owner owner = {},
                                       const EventTagData& tag = {}) {
        if (!callback) return nullptr;
        const auto listener = _context.Make<EventListener<T>>(std::move(callback), owner, tag);
        RegisterListener(*listener);
        return listener.Get();
    }
    template <class T>
    EventListener<T>* RegisterListenerWithObject(typename EventListener<T>::Callback callback, Owner owner) {
        return RegisterListener<T>(std::move(callback), owner);
    }
    template <class T>
    EventListener<T>* RegisterListenerWithTag(typename EventListener<T>::Callback callback, const EventTagData& tag) {
        return RegisterListener<T>(std::move(callback), {}, tag);
    }
    template <class T>
    EventListener<T>* RegisterListenerWithTagAndObject(typename EventListener<T>::Callback callback, Owner owner,
                                                       const EventTagData& tag) {
        return RegisterListener<T>(std::move(callback), owner, tag);
    }
    /// Files a listener that was made elsewhere, unless it is registered.
    void RegisterListener(IEventListener& listener);
    void UnregisterAll(Owner owner);
    /// Answers the listeners that there were.
    GameLogic::BattleList<Handle<IEventListener>> UnregisterEverybody();

    /// Delivers the event inside the call, or else queues it. An event without a tag reaches all listeners of its
    /// class.
    void SendEvent(Handle<IEvent> event, bool forceNow = false);
    /// Delivers what is queued, also what is queued meanwhile. If a listener throws, the later events stay queued.
    void ExecuteProcess();
    /// Discards what is queued.
    void Clear();
    /// Between battles: forgets the vacated places and the buffer, on which the next battle's order would depend.
    void ForgetHistory();

private:
    friend class IEventListener;
    /// Pooled, so that it stays where it is while listeners are filed during its walk.
    struct HashSetEventListener : GameLogic::Pooled {
        GameLogic::BattleSet<IEventListener*> members{Memory()};
    };
    template <class Key>
    using SetsBy = GameLogic::BattleMap<Key, Handle<HashSetEventListener>>;
    class Delivery;

    template <class Key>
    void File(IEventListener& listener, SetsBy<Key>& sets, Key key);
    void Unregister(IEventListener& listener);
    void Deliver(IEvent& event);
    Handle<HashSetEventListener> ListenersOf(const IEvent& event) const;

    GameLogic::BattleContext& _context;
    SetsBy<EventType> _listenersMap;  ///< holds the listeners
    SetsBy<const void*> _objectToListeners;
    GameLogic::BattleMap<EventType, SetsBy<int>> _typeToTagListeners;
    GameLogic::BattleList<Handle<IEvent>> _eventQueue;
    std::size_t _nextEvent = 0;
    GameLogic::BattleList<IEventListener*> s_buffer;
    int _deliveries = 0;                                          ///< under way, one inside the other
    GameLogic::BattleList<Handle<IEventListener>> _unregistered;  ///< the buffer may name them until all have ended
};
using IEventSystem = EventSystem;

}  // namespace BattleEvent
