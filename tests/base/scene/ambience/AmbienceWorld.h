/*
 * Gives ambience tests a world in which they can lay out paths of nodes, load the main scene's
 * prefabs by name and send events.
 */
#pragma once

#include "base/scene/ambience/WindingNode.h"
#include "events/bus/EventSystem.h"
#include "render/environment/EnvironmentWorld.h"

struct AmbienceWorld : EnvironmentWorld {
    static constexpr const char* Folder = "Assets/PublicAssets/Prefabs/MainScene/";

    static std::shared_ptr<Engine::Template> Content(const std::string& name) {
        return Engine::AssetAt<Engine::Template>(Folder + name + ".prefab");
    }
    /// One that movers pass through.
    static WindingNode& AddNode(Engine::SceneObject* path, Engine::Vector3 position) {
        auto& node = Engine::SceneObject::Create("Node", path).Add<WindingNode>();
        node.GetTransform().SetPosition(position);
        node.action = WindingAction::Pass;
        return node;
    }
    /// Each node leads to the next, and the last to the first.
    static Engine::Transform& AddRing(const std::vector<Engine::Vector3>& places) {
        Engine::SceneObject& path = Engine::SceneObject::Create("Ring");
        std::vector<WindingNode*> nodes;
        // All nodes are made before the first link is set, because each one needs its successor to
        // exist.
        for (const Engine::Vector3 place : places) nodes.push_back(&AddNode(&path, place));
        // The remainder closes the ring: of three nodes, the last has index 2 and leads to (2 + 1)
        // % 3 = 0. A single node leads to itself.
        for (std::size_t i = 0; i < nodes.size(); ++i) nodes[i]->nextNodes.Add() = nodes[(i + 1) % nodes.size()];
        return path.GetTransform();
    }
    // Counts direct children by their own active flag, whatever the state of their parents.
    static int CountActiveChildren(const Engine::Component& parent) {
        return int(std::ranges::count_if(parent.GetTransform().Children(), [](const Engine::Transform* child) {
            return child->GetObject().IsActiveSelf();
        }));
    }

    template <class Event>
    void Deliver(Event event) {
        // The step after sending lets the world act on the event before the caller looks at the
        // result.
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event));
        Step();
    }
};
