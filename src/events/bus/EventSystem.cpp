/*
 * Keeps listeners by event class, by tag and by owner, and passes events to them at once or from a
 * queue. SendEvent queues an event and asks the entry for a drain; ExecuteProcess then dispatches
 * until the queue is empty. The bus holds one count on a listener for all three indexes, taken in
 * RegisterListener and given back in Remove, so the two must stay in step. Handlers may send,
 * register and unregister while they run, which is why sets and queue entries are copied or moved
 * out before foreign code is called.
 */
#include "events/bus/EventSystem.h"

#include <stdexcept>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Object.h"

namespace CommonUtility::EventSystem {

namespace {

void UnregisterAllOf(const Core::OrderedSet<EventListener*>& listeners) {
    // Held until all are out: what a handler has captured may itself unregister and register as it ends.
    const std::vector<Counted<EventListener>> held(listeners.begin(), listeners.end());
    for (const auto& listener : held) listener->Unregister();
}

}  // namespace

EventTagData::EventTagData(std::string_view text) : type(Type::Object), hashCode(Core::TextHash(text)) {}

EventTagData::EventTagData(const Engine::Object* object) {
    if (!object) return;
    type = Type::Object;
    hashCode = std::int32_t(object->GetId());
}

// The bus must be owned by a shared_ptr, since ExecuteProcess and Dispatch call shared_from_this.
EventSystem& EventSystem::Instance() {
    struct ProcessWide {
        std::shared_ptr<EventSystem> bus = Allocate();
    };
    return *Engine::Service<ProcessWide>().bus;
}

EventSystem::~EventSystem() {
    for (auto& [type, listeners] : _listenersMap)
        for (EventListener* const listener : listeners.all) {
            // Cleared before the release, or OnRelease would throw on the last count. A listener
            // that someone still holds can then be unregistered without reaching for this bus.
            listener->_bus = nullptr;
            listener->Release();
        }
}

Counted<EventListener> EventSystem::Register(const std::type_info& eventType, Callback callback,
                                             const Engine::Tracked* owner, const EventTagData& tag) {
    // An empty callback registers nothing, and the caller gets null.
    if (!callback) return nullptr;
    Counted<EventListener> listener = EventListener::Allocate();
    // The listener may come from the pool with the values of its former use, so they are set anew;
    // OnRelease has already cleared the conditions.
    listener->IsOnce = false;
    listener->_listener = std::move(callback);
    listener->_eventType = &eventType;
    listener->_ownerType = owner ? &typeid(*owner) : nullptr;
    // A component that its pool lends again keeps its listeners.
    listener->_attachObject = Engine::Ref<const Engine::Tracked>::Lasting(owner);
    listener->_ownerKey = owner ? &owner->GetLife() : nullptr;
    listener->_eventTag = tag;
    RegisterListener(*listener);
    return listener;
}

void EventSystem::RegisterListener(EventListener& listener) {
    // A second count taken here would never be given back, as Remove releases just one.
    if (listener._bus == this) return;
    // Retained first, because leaving another bus gives back that bus's count, which may be the
    // last.
    listener.Retain();
    listener.Unregister();
    listener._bus = this;
    ClassListeners& ofClass = _listenersMap[listener._eventType];
    ofClass.all.insert(&listener);
    // A tagged listener stands in both sets: with tag 7 it gets events tagged 7 and those without
    // a tag. One without a tag gets only the latter.
    if (listener._eventTag.type != EventTagData::Type::None)
        ofClass.tagged[listener._eventTag.hashCode].insert(&listener);
    if (!listener._ownerKey) return;
    if (_objectToListeners.size() >= _dropOrphansAt) DropOrphans();
    _objectToListeners[listener._ownerKey].insert(&listener);
}

// Finds the sets by the listener's class and tag, so neither may change while it is registered.
// The owner's set may be missing, since UnregisterAll and DropOrphans take it out beforehand.
void EventSystem::Remove(EventListener& listener) {
    ClassListeners& ofClass = _listenersMap[listener._eventType];
    ofClass.all.erase(&listener);
    if (listener._eventTag.type != EventTagData::Type::None) {
        const auto tagged = ofClass.tagged.find(listener._eventTag.hashCode);
        tagged->second.erase(&listener);
        if (tagged->second.empty()) ofClass.tagged.erase(tagged);
    }
    if (const auto owned = _objectToListeners.find(listener._ownerKey); owned != _objectToListeners.end()) {
        owned->second.erase(&listener);
        if (owned->second.empty()) _objectToListeners.erase(owned);
    }
    // Comes last, as the listener may return to its pool here.
    listener.Release();
}

void EventSystem::UnregisterAll(const Engine::Tracked* owner) {
    if (!owner) return;
    // With the set out of the map, Remove can't change it during the walk, and anything registered
    // for this owner meanwhile goes into a new set.
    if (const auto owned = _objectToListeners.extract(&owner->GetLife())) UnregisterAllOf(owned.mapped());
}

void EventSystem::DropOrphans() {
    std::vector<Listeners> orphans;
    for (auto owned = _objectToListeners.begin(); owned != _objectToListeners.end();) {
        // Taken before the extraction, which invalidates the current iterator. Unregistering waits
        // until the walk is over, because it can run foreign code that changes the map.
        const auto next = std::next(owned);
        if (!owned->first->alive) orphans.push_back(std::move(_objectToListeners.extract(owned).mapped()));
        owned = next;
    }
    for (const Listeners& listeners : orphans) UnregisterAllOf(listeners);
    // Waiting for twice the survivors keeps the sweeps rare: with 100 owners left, the next comes
    // at 200.
    _dropOrphansAt = std::max<std::size_t>(64, _objectToListeners.size() * 2);
}

void EventSystem::SendEvent(Counted<IEvent> evt, bool forceNow) {
    if (!evt) throw std::invalid_argument("There is no event to send");
    // Runs within this call, ahead of whatever is still queued.
    if (forceNow) {
        Dispatch(std::move(evt));
        return;
    }
    _eventQueue.push_back(std::move(evt));
    RequestProcess();
}

void EventSystem::RequestProcess() {
    if (!_entry || _isProcessing) return;
    // Set before the call, so that an entry which drains at once gets past the check in
    // ExecuteProcess. Without an entry, events wait until SetExecuteEntry brings one.
    _isProcessing = true;
    _entry->StartProcessEvent();
}

void EventSystem::SetExecuteEntry(IEventExecuteEntry* entry) {
    // A drain that another driver was asked for will not come.
    if (std::exchange(_entry, entry) != entry) _isProcessing = false;
    RequestProcess();
}

void EventSystem::ExecuteProcess() {
    if (!_isProcessing) return;
    const auto keepAlive = shared_from_this();
    while (_queueFront < _eventQueue.size()) {
        Counted<IEvent> event = std::move(_eventQueue[_queueFront++]);
        // Emptied before the dispatch, so that the handlers' own events start at index 0 again.
        // They are still handled in this drain, since the loop reads the size anew.
        if (_queueFront == _eventQueue.size()) {
            _eventQueue.clear();
            _queueFront = 0;
        }
        Dispatch(std::move(event));
    }
    _isProcessing = false;
}

const EventSystem::Listeners* EventSystem::TargetOf(const IEvent& event) const {
    const auto ofClass = _listenersMap.find(&event.EvnetType());
    if (ofClass == _listenersMap.end()) return nullptr;
    const EventTagData& tag = event.EventTag();
    if (tag.type == EventTagData::Type::None) return &ofClass->second.all;
    const auto tagged = ofClass->second.tagged.find(tag.hashCode);
    return tagged == ofClass->second.tagged.end() ? nullptr : &tagged->second;
}

void EventSystem::Dispatch(Counted<IEvent> passed) {
    const Counted<IEvent> event = std::move(passed);  // released when this call ends
    const Listeners* const target = TargetOf(*event);
    if (!target) return;
    // A handler may drop the last other reference to the bus.
    const auto keepAlive = shared_from_this();
    // Held until all are called: one that unregisters meanwhile stays out of its pool.
    const std::size_t begin = _receivers.size();
    // Nested dispatches share this list as a stack: if this one holds 0 to 2, an inner one starts
    // at 3 and shrinks it back to 3. Access goes by index because the list may be reallocated
    // meanwhile.
    for (EventListener* const listener : *target) _receivers.emplace_back(listener);
    const std::size_t end = _receivers.size();
    for (std::size_t i = begin; i < end; ++i) {
        EventListener& listener = *_receivers[i];
        if (listener.IsOwnerGone()) {
            listener.Unregister();
            continue;
        }
        // One handler's exception must not keep the event from the others or skip the clearing
        // below.
        try {
            listener.Invoke(*event);
        } catch (...) {
            Debug::LogErrorFormat("Invoke Event happened exception e: {0}", Engine::ExceptionText());
        }
    }
    while (_receivers.size() > begin) {
        // Out of the list before it is released: what a handler has captured may itself send events as it ends.
        const auto last = std::move(_receivers.back());
        _receivers.pop_back();
    }
}

void EventSystem::DumpInvalidListener(std::vector<Counted<EventListener>>& found) const {
    const auto examine = [&found](const Listeners& listeners) {
        if (listeners.empty()) return;
        // An owner's listeners share that owner, so the first speaks for its set; of a class, too,
        // only the first is examined. The same listener can be added twice, once from each map.
        EventListener* const first = *listeners.begin();
        if (!first->AttachObject() && !first->CacheName().empty()) found.emplace_back(first);
    };
    for (const auto& [owner, listeners] : _objectToListeners) examine(listeners);
    for (const auto& [type, listeners] : _listenersMap) examine(listeners.all);
}

}  // namespace CommonUtility::EventSystem
