#pragma once

#include <cstdint>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/object/SceneObject.h"
#include "events/bus/DeclareEvent.h"

// How objects ask for a way over the water and get it.

/// Hands the navigation mesh over to whoever finds the ways.
EVENT(PathInitEvent, (std::vector<std::uint8_t>)_bytes);

/// The sender fills in the fields.
class PathFindRequestEvent : public CommonUtility::EventSystem::EventBase<PathFindRequestEvent> {
public:
    Engine::Vector3 fromPosition;
    Engine::Ref<Engine::SceneObject> self;  ///< that asks
    Engine::Vector3 toPosition;

    static CommonUtility::EventSystem::Counted<PathFindRequestEvent> Allocate() {
        auto event = EventBase::Allocate();
        event->fromPosition = event->toPosition = {};
        event->self = nullptr;
        return event;
    }
};

/// The sender fills in the fields.
class PathFindResultEvent : public CommonUtility::EventSystem::EventBase<PathFindResultEvent> {
public:
    std::vector<Engine::Vector3> _pathResult;
    Engine::Ref<Engine::SceneObject> _self;  ///< that asked

    static CommonUtility::EventSystem::Counted<PathFindResultEvent> Allocate() {
        auto event = EventBase::Allocate();
        event->_pathResult.clear();
        event->_self = nullptr;
        return event;
    }
};
