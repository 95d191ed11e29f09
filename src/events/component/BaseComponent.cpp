/*
 * Ties listeners, property subscriptions, published properties, timers and tasks to the life of a
 * component. Listeners are registered on the bus with the component as their owner, while the rest
 * is remembered in member lists that the teardown walks. Disabling stops only the tasks.
 * Destruction ends everything before the subclass hook runs, so OnDestroyFromBase can't count on
 * its timers or listeners any more.
 */
#include "events/component/BaseComponent.h"

#include "engine/loop/Runtime.h"
#include "engine/object/ShortLived.h"
#include "events/component/EditableEvent.h"

ENGINE_COMPONENT(BaseComponent);

BaseComponent::~BaseComponent() {
    // One that never came to life is destroyed without a hook.
    KillTasks();
}

void BaseComponent::OnDisabled() {
    KillTasks();
    OnDisableFromBase();
}

void BaseComponent::OnDestroyed() {
    KillTasks();
    UnregisterAllEvent();
    UnsubstribeAllPropertyListener();
    RemoveAllAddedProperty();
    UnshceduleAll();
    OnDestroyFromBase();
}

void BaseComponent::SendEvent(Counted<IEvent> event, bool isForceNow) {
    EventSystem::Instance().SendEvent(std::move(event), isForceNow);
}

Utility::MemoryManagement::Counted<BaseComponent::EventListener> BaseComponent::RegisterEditableEventListener(
    EditableEventName name, EditableEventCallback callback) {
    return RegisterEditableEventListenerWithTag(name, std::move(callback), EventTagData::None);
}

Utility::MemoryManagement::Counted<BaseComponent::EventListener> BaseComponent::RegisterEditableEventListenerWithTag(
    EditableEventName name, EditableEventCallback callback, const EventTagData& tag) {
    return EditableEventExtension::RegisterEditableEventWithTagAndObject(EventSystem::Instance(), name,
                                                                         std::move(callback), this, tag);
}

void BaseComponent::UnregisterAllEvent() {
    EventSystem::Instance().UnregisterAll(this);
}

void BaseComponent::AddProperty(PropertyName propertyName,
                                const CommonUtility::EventSystem::ISubscribableField& property) {
    // Only a name for which the manager answers true is remembered, so that the teardown doesn't
    // remove a property that this component failed to publish.
    if (PropertyManager::Instance().AddProperty(propertyName, property))
        publishedPropertyNames.emplace_back(propertyName.text);
}

void BaseComponent::UnsubstribeAllPropertyListener() {
    // The exchange empties the member list before the loop starts, so the loop walks its own list
    // even if Unsubscribe leads back into this component.
    for (const auto& listener : std::exchange(propertyListeners, {})) listener->Unsubscribe();
}

void BaseComponent::RemoveAllAddedProperty() {
    for (const std::string& name : std::exchange(publishedPropertyNames, {}))
        PropertyManager::Instance().RemoveProperty(name);
}

std::int32_t BaseComponent::StartTimer(std::string_view name, float interval,
                                       Engine::Callback<void(std::int32_t, float)> callback, bool once) {
    ITimers* const timers = Engine::Service<TimerSource>().Get();
    if (!timers) return -1;
    const std::int32_t key = timers->Schedule(name, interval, std::move(callback), once);
    // A timer that was refused answers -1, which must not enter the list.
    if (key > 0) scheduleIds.push_back(key);
    return key;
}

void BaseComponent::Unschedule(std::int32_t key) {
    std::erase(scheduleIds, key);
    if (ITimers* const timers = Engine::Service<TimerSource>().Get()) timers->Unschedule(key);
}

std::int32_t BaseComponent::Unschedule(std::string_view name) {
    ITimers* const timers = Engine::Service<TimerSource>().Get();
    if (!timers) return -1;
    const std::int32_t key = timers->Unschedule(name);
    // When no timer has this name the key is -1, which is never stored, so nothing is erased.
    std::erase(scheduleIds, key);
    return key;
}

void BaseComponent::UnshceduleAll() {
    ITimers* const timers = Engine::Service<TimerSource>().Get();
    if (!timers) return;
    const Engine::ShortLivedList<std::int32_t> keys(scheduleIds);
    scheduleIds.clear();
    for (const std::int32_t key : keys) timers->Unschedule(key);
}

Engine::RoutineHandle BaseComponent::StartTask(Engine::Routine task) {
    // Handles of finished tasks are dropped at each start, so that the list doesn't grow with
    // every task that a long-lived component has run.
    std::erase_if(_taskSet, [](const Engine::RoutineHandle& present) { return present.IsDone(); });
    return _taskSet.emplace_back(GetRuntime().StartRoutine(std::move(task)));
}

void BaseComponent::KillTasks() {
    for (Engine::RoutineHandle& task : std::exchange(_taskSet, {})) task.Stop();
}
