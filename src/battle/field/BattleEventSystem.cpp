/*
 * Carries events to listeners, either inside SendEvent or later from a queue that ExecuteProcess
 * empties. A registered listener is filed by event class and, where it has them, also by tag and
 * by owner; the sets hold plain pointers, and the bus keeps one reference for all of them. Deliver
 * picks one set, copies it into the shared buffer and calls the listeners from there, so they may
 * register, unregister and send during a delivery.
 */
#include "battle/field/BattleEventSystem.h"

#include <algorithm>

namespace BattleEvent {

namespace {

// Answers a handle of its own, so the set outlives the removal of its map entry while a caller
// still walks it.
template <class Sets, class Key>
typename Sets::mapped_type FindSet(const Sets& sets, Key key) {
    const auto found = sets.find(key);
    return found == sets.end() ? nullptr : found->second;
}

bool HasTag(const IEventListener& listener) {
    return listener.EventTag().type != EventTagData::Type::None;
}

}  // namespace

EventTagData EventTagData::Tag(const void* object) {
    return object ? EventTagData{Type::Object, object, 0, int(std::hash<const void*>()(object))} : None;
}

EventTagData EventTagData::Tag(std::string_view text) {
    // Only the address of the text is kept, not a copy. Filing and lookup go by the hash code
    // alone.
    return {Type::Object, text.data(), 0, int(std::hash<std::string_view>()(text))};
}

void IEventListener::Unregister() {
    if (_bus) _bus->Unregister(*this);
}

/// Keeps the listeners that are unregistered until the outermost delivery has ended, however it ends.
class EventSystem::Delivery {
public:
    explicit Delivery(EventSystem& bus) : _bus(bus) { ++_bus._deliveries; }
    Delivery(const Delivery&) = delete;
    ~Delivery() {
        if (--_bus._deliveries == 0) _bus._unregistered.clear();
    }

private:
    EventSystem& _bus;
};

EventSystem::EventSystem(GameLogic::BattleContext& context)
    : _context(context),
      _listenersMap(context.Memory()),
      _objectToListeners(context.Memory()),
      _typeToTagListeners(context.Memory()),
      _eventQueue(context.Memory()),
      s_buffer(context.Memory()),
      _unregistered(context.Memory()) {}

EventSystem::~EventSystem() {
    // This also resets the bus pointer of listeners that are still held elsewhere, so a later
    // Unregister on them does nothing.
    UnregisterEverybody();
}

template <class Key>
void EventSystem::File(IEventListener& listener, SetsBy<Key>& sets, Key key) {
    Handle<HashSetEventListener>& set = sets[key];
    if (!set) set = _context.Make<HashSetEventListener>();
    set->members.insert(&listener);
}

void EventSystem::RegisterListener(IEventListener& listener) {
    if (listener.IsRegistered()) return;
    listener._bus = this;
    listener.Retain();
    // Tagged listeners are filed here as well, which is how an event without a tag reaches them. A
    // tagged event does not reach listeners without a tag.
    File(listener, _listenersMap, listener.GetEventType());
    if (HasTag(listener)) {
        SetsBy<int>& byTag = _typeToTagListeners.try_emplace(listener.GetEventType(), _context.Memory()).first->second;
        File(listener, byTag, listener.EventTag().hashCode);
    }
    if (listener.AttachObject()) File(listener, _objectToListeners, listener.AttachObject());
}

void EventSystem::Unregister(IEventListener& listener) {
    listener._bus = nullptr;
    _listenersMap.at(listener.GetEventType())->members.erase(&listener);
    // The set may be missing: the listener has no owner, or UnregisterAll has already taken the
    // entry out.
    if (const auto ofOwner = FindSet(_objectToListeners, listener.AttachObject())) ofOwner->members.erase(&listener);
    if (HasTag(listener))
        _typeToTagListeners.at(listener.GetEventType()).at(listener.EventTag().hashCode)->members.erase(&listener);
    // This must come before Release, which may give up the last reference while the buffer still
    // names the listener.
    if (_deliveries > 0) _unregistered.emplace_back(&listener);
    listener.Release();
}

void EventSystem::UnregisterAll(Owner owner) {
    const auto ofOwner = FindSet(_objectToListeners, owner.key);
    if (!ofOwner) return;
    // With the entry gone, Unregister cannot find this set and so does not erase from it during
    // the walk below.
    _objectToListeners.erase(owner.key);
    for (IEventListener* listener : ofOwner->members) listener->Unregister();
}

GameLogic::BattleList<Handle<IEventListener>> EventSystem::UnregisterEverybody() {
    GameLogic::BattleList<Handle<IEventListener>> listeners(_context.Memory());
    for (const auto& [type, set] : _listenersMap)
        for (IEventListener* listener : set->members) listeners.emplace_back(listener);
    // Unregister erases from the sets, so the listeners are gathered first and removed in a second
    // pass.
    for (const Handle<IEventListener>& listener : listeners) listener->Unregister();
    _listenersMap.clear();
    _objectToListeners.clear();
    _typeToTagListeners.clear();
    return listeners;
}

void EventSystem::ForgetHistory() {
    // The sets are made anew and filled in the order of the old walk, so listeners of one class
    // keep their order but close the gaps. Queued events are not touched.
    for (const Handle<IEventListener>& listener : UnregisterEverybody()) RegisterListener(*listener);
    s_buffer.clear();
}

void EventSystem::SendEvent(Handle<IEvent> event, bool forceNow) {
    if (forceNow)
        Deliver(*event);
    else
        _eventQueue.push_back(std::move(event));
}

void EventSystem::ExecuteProcess() {
    while (_nextEvent < _eventQueue.size()) {
        // The event is moved out and the index advanced before delivery. The queue may therefore
        // grow or be cleared by a listener, and an event whose listener throws is not delivered
        // again.
        const Handle<IEvent> event = std::move(_eventQueue[_nextEvent++]);
        Deliver(*event);
    }
    Clear();
}

void EventSystem::Clear() {
    _nextEvent = 0;
    _eventQueue.clear();
}

Handle<EventSystem::HashSetEventListener> EventSystem::ListenersOf(const IEvent& event) const {
    if (event.EventTag.type == EventTagData::Type::None) return FindSet(_listenersMap, event.EvnetType());
    const auto byTag = _typeToTagListeners.find(event.EvnetType());
    return byTag == _typeToTagListeners.end() ? nullptr : FindSet(byTag->second, event.EventTag.hashCode);
}

void EventSystem::Deliver(IEvent& event) {
    constexpr std::size_t SpareEntries = 100;
    const Handle<HashSetEventListener> set = ListenersOf(event);
    if (!set) return;

    const std::size_t copied = set->members.size();
    // An outer delivery reads on in the new buffer, which has lost its listeners.
    if (s_buffer.size() < copied) s_buffer.assign(copied + SpareEntries, nullptr);
    std::ranges::copy(set->members, s_buffer.begin());

    const Delivery delivery(*this);
    const EventType type = event.EvnetType();
    // The bound is worked out anew at each step, as a listener can shrink both the set and the
    // buffer. With five listeners, if the second removes one, the walk ends after the fourth
    // entry.
    for (std::size_t entry = 0; entry < std::min({copied, set->members.size(), s_buffer.size()}); ++entry) {
        IEventListener* const listener = s_buffer[entry];
        // An inner delivery may have left listeners of another class in these entries, and Invoke
        // casts the event without a check. Entries are null after the buffer has grown.
        if (listener && listener->GetEventType() == type) listener->Invoke(event);
    }
}

}  // namespace BattleEvent
