/*
 * Builds the tree of named time scales. TimeGroup joins two helpers and forwards to them:
 * TimeGroupContainer owns the children, and TimeScaleContainer handles the scale and its
 * listeners. Ownership runs downwards only, from the map to the children, while a child merely
 * refers to its parent, so no cycle keeps groups alive.
 */
#pragma once

#include "core/types/OrderedMap.h"
#include "services/time/TimeScaleContainer.h"

namespace Utility::Time {

/// The children of a group.
class TimeGroupContainer {
public:
    explicit TimeGroupContainer(ITimeGroup& currentGroup) : _currentGroup(currentGroup) {}

    ITimeGroup::Ptr GetTimeGroup(std::string_view name) const;
    /// Children before their peers.
    ITimeGroup::Ptr GetTimeGroupRecursively(std::string_view name) const;
    ITimeGroup::Ptr CreateTimeGroup(std::string_view name);
    ITimeGroup::Ptr GetOrCreateTimeGroup(std::string_view name);
    // Drops the map's share of the child; the group lives on while others hold it.
    bool RemoveTimeGroup(std::string_view name) { return _nameToGroupMap.erase(name) > 0; }
    /// Takes the group itself out of its parent.
    bool RemoveFromParent();

private:
    // Not owned. The container is a member of this very group, so the reference lives as long as
    // it is needed.
    ITimeGroup& _currentGroup;
    // The key equals the child's GroupName, by which RemoveFromParent finds the entry again.
    Core::OrderedMap<std::string, ITimeGroup::Ptr> _nameToGroupMap;
};

/// A group below the time service or another group, always held by a std::shared_ptr.
class TimeGroup final : public ITimeGroup, public Engine::Tracked, public std::enable_shared_from_this<TimeGroup> {
public:
    // The parent is recorded twice, for the scale and for the tree. This does not enter the group
    // into the parent's map; GetOrCreateTimeGroup does that.
    TimeGroup(std::string_view name, ITimeGroup& parent)
        : _timeScaleContainer(&parent), _parentGroup(parent), _groupName(name) {}

    const std::string& GroupName() const override { return _groupName; }
    bool IsRootTimeGroup() const override { return false; }
    ITimeGroup* GetPrarentTimeGroup() const override { return _parentGroup; }
    Ptr GetTimeGroup(std::string_view name) override { return _groupContainer.GetTimeGroup(name); }
    Ptr GetTimeGroupRecursively(std::string_view name) override {
        // The group itself comes before its children. shared_from_this throws unless a
        // std::shared_ptr already holds the group.
        return name == _groupName ? shared_from_this() : _groupContainer.GetTimeGroupRecursively(name);
    }
    Ptr CreateTimeGroup(std::string_view name) override { return _groupContainer.CreateTimeGroup(name); }
    Ptr GetOrCreateTimeGroup(std::string_view name) override { return _groupContainer.GetOrCreateTimeGroup(name); }
    bool RemoveTimeGroup(std::string_view name) override { return _groupContainer.RemoveTimeGroup(name); }
    bool RemoveFromPrarentTimeGroup() override;
    void SetPrarentTimeGroup(ITimeGroup* parent) override;

    float TimeScale() const override { return _timeScaleContainer.TimeScale(); }
    void SetTimeScale(float value) override { _timeScaleContainer.SetTimeScale(value); }
    TimeScaleListenerPtr AddTimeScaleChangedCallback(OnTimeScaleChanged callback) override {
        return _timeScaleContainer.AddTimeScaleChangedCallback(std::move(callback));
    }
    void AddTimeScaleChangeListner(TimeScaleListenerPtr listener) override {
        _timeScaleContainer.AddTimeScaleChangeListner(std::move(listener));
    }
    void RemoveTimeScaleChangeListner(const TimeScaleListenerPtr& listener) override {
        _timeScaleContainer.RemoveTimeScaleChangeListner(listener);
    }

private:
    // The group is still under construction here, so the container may only store the reference.
    TimeGroupContainer _groupContainer{*this};
    TimeScaleContainer _timeScaleContainer;
    Engine::Ref<ITimeGroup> _parentGroup;
    // Constant, because a new name would no longer match the key in the parent's map.
    const std::string _groupName;
};

}  // namespace Utility::Time
