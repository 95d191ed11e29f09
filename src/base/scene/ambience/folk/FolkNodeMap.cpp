/*
 * Keeps groups of nodes by state, and a flat list from which GetNode draws at random. A group's
 * nodes are stored once, however many states hold it, and a counter tells when the last one lets
 * go. Changes in the maps reach the flat list only through CollectNodes.
 */
#include "base/scene/ambience/folk/FolkNodeMap.h"

#include "base/scene/ambience/WindingNode.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace Folk {

void FolkNodeMap::Register(int state, GroupId groupId, const WalkNodes& nodes) {
    HOTFIX(Register, state, groupId, nodes);
    auto& groups = _dicStateGroupId[state];
    // A repeated registration must not raise the counter, since Unregister lowers it only once for
    // the pair.
    if (std::ranges::count(groups, groupId) != 0) return;
    groups.push_back(groupId);
    _dicGroupIdNode.try_emplace(groupId, nodes);
    ++_dicGroupIdCounter[groupId];
}

void FolkNodeMap::Unregister(int state, GroupId groupId) {
    HOTFIX(Unregister, state, groupId);
    if (std::erase(_dicStateGroupId[state], groupId) == 0) return;
    // A group held by two states counts 2: leaving the first brings it to 1 and keeps the nodes,
    // leaving the second drops them.
    if (--_dicGroupIdCounter[groupId] == 0) {
        _dicGroupIdCounter.erase(groupId);
        _dicGroupIdNode.erase(groupId);
    }
    if (state == _state) CollectNodes();
}

void FolkNodeMap::UnregisterAll(GroupId groupId) {
    HOTFIX(UnregisterAll, groupId);
    for (auto& [state, groups] : _dicStateGroupId) std::erase(groups, groupId);
    _dicGroupIdNode.erase(groupId);
    _dicGroupIdCounter.erase(groupId);
}

void FolkNodeMap::Switch(std::vector<int> states) {
    HOTFIX(Switch, states);
    _allStates = std::move(states);
    CollectNodes();
}

void FolkNodeMap::CollectNodes() {
    HOTFIX(CollectNodes);
    _allNodes.clear();
    const auto held = std::ranges::find_if(_allStates, [this](int state) { return !_dicStateGroupId[state].empty(); });
    // With no wanted state held, the flat list stays empty and _state keeps its old value.
    if (held == _allStates.end()) return;
    _state = *held;
    for (const GroupId groupId : _dicStateGroupId[_state]) {
        WalkNodes& nodes = _dicGroupIdNode[groupId];
        std::erase_if(nodes, [](const auto& node) { return !node; });
        _allNodes.insert(_allNodes.end(), nodes.begin(), nodes.end());
        if (nodes.empty()) _dicGroupIdNode.erase(groupId);
    }
}

WindingNode* FolkNodeMap::GetNode() const {
    HOTFIX(GetNode);
    if (_allNodes.empty()) return nullptr;
    return _allNodes[std::size_t(Engine::Service<Engine::Random>().Between(0, Count()))];
}

}  // namespace Folk
