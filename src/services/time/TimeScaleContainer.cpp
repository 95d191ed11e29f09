/*
 * Passes changes of a time scale to listeners and down to containers below. A child registers a
 * listener with its parent, so a change above reaches the child's own listeners through
 * NotifyListener. The effective scale is worked out when asked for, not stored.
 */
#include "services/time/TimeScaleContainer.h"

#include <algorithm>

namespace Utility::Time {

void TimeScaleChangeListner::Register() {
    if (_container) _container->AddTimeScaleChangeListner(shared_from_this());
}

void TimeScaleChangeListner::Unregister() {
    if (_container) _container->RemoveTimeScaleChangeListner(shared_from_this());
}

void TimeScaleContainer::SetTimeScale(float value) {
    // Must be read before the assignment. Below a parent of 2, going from 1 to 0.5 reports 2 and
    // then 1.
    const float previous = TimeScale();
    _timeScale = value;
    NotifyListener(previous);
}

TimeScaleListenerPtr TimeScaleContainer::AddTimeScaleChangedCallback(OnTimeScaleChanged callback) {
    auto listener = std::make_shared<TimeScaleChangeListner>(*this, std::move(callback));
    // Registration uses shared_from_this, so it has to wait until make_shared owns the listener.
    listener->Register();
    return listener;
}

void TimeScaleContainer::AddTimeScaleChangeListner(TimeScaleListenerPtr listener) {
    if (std::ranges::find(_listeners, listener) == _listeners.end()) _listeners.push_back(std::move(listener));
}

void TimeScaleContainer::RemoveTimeScaleChangeListner(const TimeScaleListenerPtr& listener) {
    std::erase(_listeners, listener);
}

void TimeScaleContainer::SetParentContainer(ITimeScaleContainer* parent) {
    LeaveParent();
    // LeaveParent ends the subscription but keeps _parentContainer, so the old parent can still be
    // asked here.
    const float previous = _parentContainer ? _parentContainer->TimeScale() : 0;
    FollowParent(parent);
    NotifyListener(previous);
}

void TimeScaleContainer::FollowParent(ITimeScaleContainer* parent) {
    _parentContainer = parent;
    if (parent)
        _parentTimeScaleListener = parent->AddTimeScaleChangedCallback(
            OnTimeScaleChanged(this, &TimeScaleContainer::OnParentTimeScaleChanged));
}

void TimeScaleContainer::LeaveParent() {
    // Emptying the field first makes a second call do nothing.
    if (const TimeScaleListenerPtr listener = std::exchange(_parentTimeScaleListener, nullptr)) listener->Unregister();
}

void TimeScaleContainer::NotifyListener(float previousValue) {
    const Engine::Ref<TimeScaleContainer> self(this);  // a listener may drop the group
    // Walks a copy, since listeners may add or remove others. One that is removed meanwhile is
    // still called in this round, and a new one waits for the next change.
    for (const auto present = _listeners; const TimeScaleListenerPtr& listener : present) {
        if (!self) return;
        listener->Invoke(previousValue, TimeScale());
    }
}

}  // namespace Utility::Time
