#pragma once

#include <map>
#include <vector>

#include "base/scene/ambience/folk/FolkTypes.h"
#include "engine/object/Object.h"

namespace Folk {

/// The nodes that the walkers may go to. A state is an area; it holds groups, each the nodes of one object of the
/// scene. The walkers get those of one state, as they were when they were last collected.
class FolkNodeMap {
public:
    using GroupId = Engine::Object::Id;

    /// A group keeps the nodes of its first registration for as long as any state holds it.
    void Register(int state, GroupId groupId, const WalkNodes& nodes);
    /// Collects anew when it is the state in use.
    void Unregister(int state, GroupId groupId);
    /// From all states; does not collect.
    void UnregisterAll(GroupId groupId);

    /// The wanted states, the most wanted first; collects.
    void Switch(std::vector<int> states);
    /// Takes the nodes of the first wanted state that holds a group, even when none of them is left.
    void CollectNodes();

    /// Whose nodes were collected last.
    int State() const { return _state; }
    int Count() const { return int(_allNodes.size()); }
    /// Any of them, or null.
    WindingNode* GetNode() const;

private:
    int _state = 0;
    std::vector<int> _allStates;
    WalkNodes _allNodes;
    std::map<GroupId, int> _dicGroupIdCounter;  ///< how many states hold it
    std::map<int, std::vector<GroupId>> _dicStateGroupId;
    std::map<GroupId, WalkNodes> _dicGroupIdNode;
};

}  // namespace Folk
