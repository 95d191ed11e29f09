#pragma once

#include "app/scenes/ChangeScene.h"
#include "events/bus/EventSystem.h"

namespace Utility::Scene {

/// Sends the event that the change to a scene has brought along under this name, if there is one.
template <class Event>
void SendFromBundle(const SceneBundle& bundle, std::string_view name) {
    if (const auto* const event = FindInBundle<MemoryManagement::Counted<Event>>(bundle, name))
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(*event);
}

}  // namespace Utility::Scene
