/*
 * Keeps one path and its movers. Routes are chosen by swapping entries inside the node lists, so
 * the order of those lists is the routing state. LogicUpdate steps the movers on the worker and
 * PhysicalUpdate follows on the main thread, both under `_childrenLock`. A mover is taken off the
 * list under that lock, and its object is disposed of after the method has let go of it.
 */
#include "base/scene/ambience/WindingRoot.h"

#include "base/scene/ambience/WindingBot.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"

WindingRoot::WindingRoot(const Engine::Transform& target) : _position(target.Position()) {
    for (IWindingNode* const node : target.GetObject().GetAllInChildren<IWindingNode>(Engine::Inactive::Include)) {
        _allNodes.emplace_back(node);
        _dicNodeRouting.insert(node);
    }
}

IWindingNode* WindingRoot::FirstNode() {
    HOTFIX(FirstNode);
    if (_allNodes.empty()) return nullptr;
    // With nodes A, B, C the first call leaves C, B, A and returns A, the next one returns C, so
    // the calls alternate between the two ends.
    std::swap(_allNodes.front(), _allNodes.back());
    return _allNodes.back();
}

IWindingNode* WindingRoot::GetSortedNode(IWindingNode* curNode, IWindingNode* previousNode) {
    HOTFIX(GetSortedNode, curNode, previousNode);
    if (!curNode) return FirstNode();
    // Tested by address alone before the node's list is touched, so a node of another path is not
    // dereferenced.
    if (!_dicNodeRouting.contains(curNode)) return nullptr;
    IWindingNode::Nodes& successors = curNode->NextNodes();
    for (std::size_t index = 0; index < successors.Size(); ++index) {
        IWindingNode* const successor = successors[index];
        if (successor == previousNode) continue;
        // With successors P, X, Y and P as the previous node, X is returned and the list becomes
        // P, Y, X, so the next mover that comes from P gets Y.
        MoveLast(successors, index);
        return successor;
    }
    return previousNode;
}

void WindingRoot::MoveLast(IWindingNode::Nodes& nodes, std::size_t index) {
    HOTFIX_STATIC(WindingRoot, MoveLast, nodes, index);
    const std::size_t last = nodes.Size() - 1;
    if (index == last) return;
    IWindingNode* const moved = nodes[index];
    nodes[index] = nodes[last].Get();
    nodes[last] = moved;
}

void WindingRoot::Add(std::shared_ptr<WindingBot> mover) {
    HOTFIX(Add, mover);
    const std::lock_guard guard(_childrenLock);
    _children.push_back(std::move(mover));
}

void WindingRoot::RemoveBug(const WindingBot& mover, bool recycle) {
    HOTFIX(RemoveBug, mover, recycle);
    std::unique_lock guard(_childrenLock);
    const auto found = std::ranges::find(_children, &mover, &std::shared_ptr<WindingBot>::get);
    if (found == _children.end()) return;
    // This share keeps the mover alive after the erase, since the list may have been its only
    // owner and the caller's reference is still in use.
    const auto removed = std::move(*found);
    _children.erase(found);
    guard.unlock();
    DestroyWindingObject(*removed, recycle);
}

void WindingRoot::RemoveBug(bool recycle) {
    HOTFIX(RemoveBug, recycle);
    if (!_children.empty()) RemoveBug(*_children.back(), recycle);
}

void WindingRoot::Clear(bool recycle) {
    HOTFIX(Clear, recycle);
    std::unique_lock guard(_childrenLock);
    const auto removed = std::exchange(_children, {});
    guard.unlock();
    for (const auto& mover : removed) DestroyWindingObject(*mover, recycle);
}

void WindingRoot::DestroyWindingObject(const WindingBot& mover, bool recycle) {
    HOTFIX_STATIC(WindingRoot, DestroyWindingObject, mover, recycle);
    if (!mover.Transform()) return;
    Engine::SceneObject& object = mover.Transform()->GetObject();
    // Without a loader the object is destroyed even when it should be recycled.
    if (auto* const loader = recycle ? Utility::Resource::LoadManager::Instance() : nullptr)
        loader->Recycle(&object);
    else
        object.DestroyNow();
}

void WindingRoot::LogicUpdate(float deltaTime) {
    HOTFIX(LogicUpdate, deltaTime);
    const std::lock_guard guard(_childrenLock);
    for (const auto& mover : _children) {
        // Caught for each mover, so that one failure does not cost the others their step. An
        // exception that left the worker's thread would end the program.
        try {
            mover->LogicUpdate(deltaTime);
        } catch (const std::exception& error) {
            CommonUtility::Debug::LogErrorFormat("Winding Bot logic update error: {0}\n{1}", error.what(),
                                                 Engine::ExceptionText());
        }
    }
}

void WindingRoot::PhysicalUpdate() {
    HOTFIX(PhysicalUpdate);
    const std::lock_guard guard(_childrenLock);
    // By index and with a share in the mover, since a handler may change the list.
    for (std::size_t index = 0; index < _children.size(); ++index) std::shared_ptr(_children[index])->PhysicalUpdate();
}
