#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/loop/Routine.h"
#include "engine/object/Component.h"
#include "events/bus/EventSystem.h"
#include "events/component/ITimers.h"
#include "events/properties/PropertyManager.h"

enum class EditableEventName : int;
class EditableEvent;

/// Base of the game's scene components: short ways to listen, to watch values, to publish them and to run timers and
/// tasks. All of it ends by itself with the component; tasks end whenever it is disabled.
///
/// Handlers are members of the component or functions; they take what the bus or the property gives, or nothing:
///
///     RegisterListener(&MainUi::OnPassDay);
///     RegisterListener<PassDayEvent>([this] { ... });
///     SubscribeProperty<int>(PropertyKey::PlayerLevel, &MainUi::OnLevel);
class BaseComponent : public Engine::Component {
public:
    ~BaseComponent() override;

    void OnDisabled() final;
    void OnDestroyed() final;

protected:
    using EventSystem = CommonUtility::EventSystem::EventSystem;
    using EventListener = CommonUtility::EventSystem::EventListener;
    using EventTagData = CommonUtility::EventSystem::EventTagData;
    using IEvent = CommonUtility::EventSystem::IEvent;
    using PropertyManager = CommonUtility::EventSystem::PropertyManager;
    using PropertyName = CommonUtility::EventSystem::PropertyName;
    template <class T>
    using Counted = Utility::MemoryManagement::Counted<T>;

    /// For what a subclass owns: after the tasks have ended.
    virtual void OnDisableFromBase() {}
    /// For what a subclass owns: after everything that was set up here is gone.
    virtual void OnDestroyFromBase() {}

    // The process-wide bus.
    static void SendEvent(Counted<IEvent> event, bool isForceNow = false);
    template <class T, class Handler>
    Counted<EventListener> RegisterListener(Handler callback) {
        return RegisterListenerWithTag<T>(std::move(callback), EventTagData::None);
    }
    template <class T, class Handler>
    Counted<EventListener> RegisterListenerWithTag(Handler callback, const EventTagData& tag) {
        auto* const self = As(callback);
        return EventSystem::Instance().RegisterListenerWithTagAndObject<T>(std::move(callback), self, tag);
    }
    template <class Class, class Event>
    Counted<EventListener> RegisterListener(void (Class::*method)(Event&)) {
        return RegisterListenerWithTag(method, EventTagData::None);
    }
    template <class Class, class Event>
    Counted<EventListener> RegisterListenerWithTag(void (Class::*method)(Event&), const EventTagData& tag) {
        return EventSystem::Instance().RegisterListenerWithTagAndObject(method, As(method), tag);
    }
    using EditableEventCallback = std::function<void(EditableEvent&)>;
    Counted<EventListener> RegisterEditableEventListener(EditableEventName name, EditableEventCallback callback);
    Counted<EventListener> RegisterEditableEventListenerWithTag(EditableEventName name, EditableEventCallback callback,
                                                                const EventTagData& tag);
    void UnregisterAllEvent();

    // The process-wide properties.
    template <class T, class Handler>
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<T>> SubscribeProperty(PropertyName propertyName,
                                                                                       Handler onPropertyChange) {
        auto* const self = As(onPropertyChange);
        auto listener = PropertyManager::Instance().Subscribe<T>(propertyName, std::move(onPropertyChange), self);
        if (listener) propertyListeners.push_back(listener);
        return listener;
    }
    void AddProperty(PropertyName propertyName, const CommonUtility::EventSystem::ISubscribableField& property);
    void UnsubstribeAllPropertyListener();
    void RemoveAllAddedProperty();

    /// Calls back each time the interval (in seconds) is over, or only once, with the timer's key and the seconds since
    /// the last call. Answers the key, or -1 when the name is taken or there are no timers yet.
    template <class Handler>
    std::int32_t Schedule(float interval, Handler callback, bool once = false) {
        return Schedule(std::string_view(), interval, std::move(callback), once);
    }
    template <class Handler>
    std::int32_t Schedule(std::string_view name, float interval, Handler callback, bool once = false) {
        auto* const self = As(callback);
        auto call = [callback = std::move(callback), self](std::int32_t key, float elapsed) mutable {
            CommonUtility::EventSystem::Detail::CallHandler(callback, self, key, elapsed);
        };
        return StartTimer(name, interval, {this, std::move(call)}, once);
    }
    void Unschedule(std::int32_t key);
    /// Answers the key of the timer, or -1 when there is none of this name.
    std::int32_t Unschedule(std::string_view name);
    void UnshceduleAll();

    /// Runs a routine, also on a component that is disabled at the moment.
    Engine::RoutineHandle StartTask(Engine::Routine task);

private:
    template <class Handler>
    BaseComponent* As(const Handler&) {
        return this;
    }
    template <class Result, class Class, class... Args>
    Class* As(Result (Class::*)(Args...)) {
        return static_cast<Class*>(this);
    }
    std::int32_t StartTimer(std::string_view name, float interval, Engine::Callback<void(std::int32_t, float)> callback,
                            bool once);
    void KillTasks();

    std::vector<std::shared_ptr<CommonUtility::EventSystem::IPropertyListener>> propertyListeners;
    std::vector<std::string> publishedPropertyNames;
    std::vector<std::int32_t> scheduleIds;
    std::vector<Engine::RoutineHandle> _taskSet;
};
