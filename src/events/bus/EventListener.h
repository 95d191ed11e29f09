#pragma once

#include <concepts>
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

/// A handler's registration at a bus. One class serves all event classes, since a template would cost each file that
/// listens a good part of a second to compile.
class EventListener final : public Utility::MemoryManagement::RefCountedObject<EventListener> {
public:
    static constexpr int ReserveSize = 1000;

    /// Unregister after the first call.
    bool IsOnce = false;

    /// All conditions must hold for a call; they are asked in the order of adding. T is the listened event class.
    template <class T, std::predicate<const T&> Condition>
    void AddCondition(Condition condition) {
        CheckEventType(typeid(T));
        _conditions.push_back([condition = std::move(condition)](const IEvent& event) -> bool {
            return condition(static_cast<const T&>(event));
        });
    }
    /// Calls the handler if the event is of the listened class and all conditions hold.
    void Invoke(IEvent& event);
    /// Ends the registration at the bus that holds it. Doing so again does nothing.
    void Unregister();

    const std::type_info& GetEventType() const { return *_eventType; }
    /// The owner, or null when there is none or it is gone.
    const Engine::Tracked* AttachObject() const { return _attachObject; }
    const EventTagData& EventTag() const { return _eventTag; }
    /// The class of the owner, also when it is gone; empty without an owner.
    std::string CacheName() const;

protected:
    void OnRelease() override;

private:
    friend class EventSystem;

    void CheckEventType(const std::type_info& type) const;
    bool IsOwnerGone() const { return _attachObject.WasSet() && !_attachObject; }

    EventSystem* _bus = nullptr;  ///< that it is registered at; the bus outlives the registration
    const std::type_info* _eventType = nullptr;
    const std::type_info* _ownerType = nullptr;
    Engine::Ref<const Engine::Tracked> _attachObject;
    const Engine::Life* _ownerKey = nullptr;
    EventTagData _eventTag;
    std::vector<std::function<bool(const IEvent&)>> _conditions;
    std::function<void(IEvent&)> _listener;
};

}  // namespace CommonUtility::EventSystem
