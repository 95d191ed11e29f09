/*
 * Looks up, creates and removes the child groups that a node of the time tree owns by name, and
 * changes a group's link to its parent. A group is in its parent's map and also points back to it,
 * so leaving the tree touches both sides.
 */
#include "services/time/TimeGroup.h"

namespace Utility::Time {

ITimeGroup::Ptr TimeGroupContainer::GetTimeGroup(std::string_view name) const {
    const auto found = _nameToGroupMap.find(name);
    return found == _nameToGroupMap.end() ? nullptr : found->second;
}

// Depth first: a child and its whole subtree come before the next child. The current group's own
// name is compared by the caller.
ITimeGroup::Ptr TimeGroupContainer::GetTimeGroupRecursively(std::string_view name) const {
    for (const auto& [childName, child] : _nameToGroupMap)
        if (ITimeGroup::Ptr found = child->GetTimeGroupRecursively(name)) return found;
    return nullptr;
}

ITimeGroup::Ptr TimeGroupContainer::CreateTimeGroup(std::string_view name) {
    return _nameToGroupMap.contains(name) ? nullptr : GetOrCreateTimeGroup(name);
}

ITimeGroup::Ptr TimeGroupContainer::GetOrCreateTimeGroup(std::string_view name) {
    if (const ITimeGroup::Ptr known = GetTimeGroup(name)) return known;
    return _nameToGroupMap[std::string(name)] = std::make_shared<TimeGroup>(name, _currentGroup);
}

bool TimeGroupContainer::RemoveFromParent() {
    ITimeGroup* const parent = _currentGroup.GetPrarentTimeGroup();
    return parent && parent->RemoveTimeGroup(_currentGroup.GroupName());
}

bool TimeGroup::RemoveFromPrarentTimeGroup() {
    const Ptr self = shared_from_this();  // the parent may have been the last to hold it
    const bool isRemoved = _groupContainer.RemoveFromParent();
    // Only the link in the tree is cleared. The scale container keeps its parent.
    _parentGroup = nullptr;
    return isRemoved;
}

void TimeGroup::SetPrarentTimeGroup(ITimeGroup* parent) {
    _parentGroup = parent;
    _timeScaleContainer.SetParentContainer(parent);
}

}  // namespace Utility::Time
