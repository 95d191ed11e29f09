#pragma once

#include <memory>
#include <mutex>
#include <unordered_set>
#include <vector>

#include "base/scene/ambience/IWindingNode.h"

class WindingBot;

/// One path and the movers on it. Only LogicUpdate is for the worker; only the main thread changes the list of movers.
class WindingRoot {
public:
    /// The path is made of the nodes that are on the target and below it now, active or not.
    explicit WindingRoot(const Engine::Transform& target);

    /// Of the target, when the root was made.
    Engine::Vector3 position() const { return _position; }
    int childCount() const { return int(_children.size()); }
    const std::vector<std::shared_ptr<WindingBot>>& children() const { return _children; }

    // Routing. Whatever is handed out changes places with the last of its list.
    /// Null without nodes.
    IWindingNode* FirstNode();
    /// The way on that does not lead back, unless there is no other. Null for a node of another path.
    IWindingNode* GetSortedNode(IWindingNode* curNode, IWindingNode* previousNode);

    // The object of a mover that leaves goes back to the loader's pool, or is destroyed.
    void Add(std::shared_ptr<WindingBot> mover);
    void RemoveBug(const WindingBot& mover, bool recycle);
    /// The last one.
    void RemoveBug(bool recycle);
    void Clear(bool recycle);
    static void DestroyWindingObject(const WindingBot& mover, bool recycle);

    void LogicUpdate(float deltaTime);
    void PhysicalUpdate();

private:
    static void MoveLast(IWindingNode::Nodes& nodes, std::size_t index);

    /// Over the list and all that is in the movers. Who hears of a reached node may add and remove movers.
    std::recursive_mutex _childrenLock;
    std::vector<std::shared_ptr<WindingBot>> _children;
    std::vector<Engine::Ref<IWindingNode>> _allNodes;
    /// The nodes whose own lists of successors are the routes.
    std::unordered_set<const IWindingNode*> _dicNodeRouting;
    const Engine::Vector3 _position;
};
