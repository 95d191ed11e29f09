#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/object/Callback.h"

namespace Utility::Time {

/// Takes the scale before the change and the one that holds now.
using OnTimeScaleChanged = Engine::Callback<void(float previousValue, float lastValue)>;

/// A callback at one container; see ITimeScaleContainer::AddTimeScaleChangedCallback.
class ITimeScaleChangeListner {
public:
    virtual ~ITimeScaleChangeListner() = default;

    virtual void Register() = 0;
    virtual void Unregister() = 0;
    virtual void Invoke(float previousValue, float lastValue) = 0;
};
using TimeScaleListenerPtr = std::shared_ptr<ITimeScaleChangeListner>;

/// How fast time runs for some part of the game. Implemented by tracked classes.
class ITimeScaleContainer {
public:
    /// The own scale times that of the parent.
    virtual float TimeScale() const = 0;
    /// Sets the own scale.
    virtual void SetTimeScale(float value) = 0;

    /// Calls back whenever the effective scale may have changed. Keep the listener to end that.
    virtual TimeScaleListenerPtr AddTimeScaleChangedCallback(OnTimeScaleChanged callback) = 0;
    virtual void AddTimeScaleChangeListner(TimeScaleListenerPtr listener) = 0;
    virtual void RemoveTimeScaleChangeListner(const TimeScaleListenerPtr& listener) = 0;

protected:
    ~ITimeScaleContainer() = default;
};

/// A named time scale in a tree whose root is the time service.
class ITimeGroup : public ITimeScaleContainer {
public:
    using Ptr = std::shared_ptr<ITimeGroup>;

    virtual const std::string& GroupName() const = 0;
    virtual bool IsRootTimeGroup() const = 0;
    /// Null for the root, and once the parent is gone.
    virtual ITimeGroup* GetPrarentTimeGroup() const = 0;

    // Children. The parent keeps them alive until they are removed, as does everybody who holds them.
    virtual Ptr GetTimeGroup(std::string_view name) = 0;
    /// Also finds this group itself and groups further down.
    virtual Ptr GetTimeGroupRecursively(std::string_view name) = 0;
    /// Null when there is a child of that name already.
    virtual Ptr CreateTimeGroup(std::string_view name) = 0;
    virtual Ptr GetOrCreateTimeGroup(std::string_view name) = 0;
    /// Answers whether there was one. It goes on following this group's scale.
    virtual bool RemoveTimeGroup(std::string_view name) = 0;

    virtual bool RemoveFromPrarentTimeGroup() = 0;
    /// Follows the scale of another group from now on. The children of both stay as they are.
    virtual void SetPrarentTimeGroup(ITimeGroup* parent) = 0;

protected:
    ~ITimeGroup() = default;
};

}  // namespace Utility::Time
