/*
 * Declares a time scale that multiplies with those above it, and the listener that ties a callback
 * to a container. The same listener type serves outside callers and the link from child to parent.
 * Both sides refer to containers through Engine::Ref, which is tested before use because the
 * container may be gone.
 */
#pragma once

#include <vector>

#include "services/time/ITimeGroup.h"

namespace Utility::Time {

/// The usual listener.
class TimeScaleChangeListner final : public ITimeScaleChangeListner,
                                     public std::enable_shared_from_this<TimeScaleChangeListner> {
public:
    TimeScaleChangeListner(ITimeScaleContainer& container, OnTimeScaleChanged callback)
        : _callback(std::move(callback)), _container(container) {}

    void Register() override;
    void Unregister() override;
    void Invoke(float previousValue, float lastValue) override { _callback(previousValue, lastValue); }

private:
    const OnTimeScaleChanged _callback;
    const Engine::Ref<ITimeScaleContainer> _container;
};

/// A time scale with listeners, perhaps below another one. It begins with 1.
class TimeScaleContainer final : public ITimeScaleContainer, public Engine::Tracked {
public:
    explicit TimeScaleContainer(ITimeScaleContainer* parent = nullptr) { FollowParent(parent); }
    // Without this the parent would keep a listener whose callback is bound to a destroyed
    // container.
    ~TimeScaleContainer() override { LeaveParent(); }
    TimeScaleContainer(const TimeScaleContainer&) = delete;
    TimeScaleContainer& operator=(const TimeScaleContainer&) = delete;

    // Goes up the whole chain: 0.5 below a parent of 2 gives 1. A container must therefore not end
    // up below itself, or this would never return.
    float TimeScale() const override {
        return _parentContainer ? _timeScale * _parentContainer->TimeScale() : _timeScale;
    }
    void SetTimeScale(float value) override;
    TimeScaleListenerPtr AddTimeScaleChangedCallback(OnTimeScaleChanged callback) override;
    void AddTimeScaleChangeListner(TimeScaleListenerPtr listener) override;
    void RemoveTimeScaleChangeListner(const TimeScaleListenerPtr& listener) override;

    /// Listeners get the scale of the old parent as the previous value, 0 when there was none.
    void SetParentContainer(ITimeScaleContainer* parent);

private:
    void FollowParent(ITimeScaleContainer* parent);
    void LeaveParent();
    // The parent's new value is ignored because NotifyListener works out the product with the own
    // scale.
    void OnParentTimeScaleChanged(float previousValue, float) { NotifyListener(previousValue); }
    void NotifyListener(float previousValue);

    std::vector<TimeScaleListenerPtr> _listeners;  ///< each once
    Engine::Ref<ITimeScaleContainer> _parentContainer;
    float _timeScale = 1;
    // Kept so that LeaveParent can unregister exactly this one; null without a parent.
    TimeScaleListenerPtr _parentTimeScaleListener;
};

}  // namespace Utility::Time
