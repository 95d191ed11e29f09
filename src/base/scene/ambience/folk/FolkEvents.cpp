/*
 * Builds the requests for changes of nodes and areas. Register starts from Unregister, and that
 * from UnregisterAll; each adds its own fields and overwrites the type, so the type must be set
 * after the inner call.
 */
#include "base/scene/ambience/folk/FolkEvents.h"

#include <algorithm>

namespace Folk {

auto FolkRegisterEvent::Register(int groupId, Engine::Object::Id instanceId, WalkNodes nodes) -> Made {
    auto event = Unregister(groupId, instanceId);
    event->registerEventType = RegisterEventType::Register;
    event->nodes = std::move(nodes);
    return event;
}

auto FolkRegisterEvent::Unregister(int groupId, Engine::Object::Id instanceId) -> Made {
    auto event = UnregisterAll(instanceId);
    event->registerEventType = RegisterEventType::Unregister;
    event->groupId = groupId;
    return event;
}

auto FolkRegisterEvent::UnregisterAll(Engine::Object::Id instanceId) -> Made {
    auto event = Allocate();
    event->registerEventType = RegisterEventType::UnregisterAll;
    event->instanceId = instanceId;
    return event;
}

auto FolkRegisterEvent::CollectNodes() -> Made {
    auto event = Allocate();
    event->registerEventType = RegisterEventType::CollectNodes;
    return event;
}

CommonUtility::EventSystem::Counted<SwitchFolkArea> SwitchFolkArea::Get(std::initializer_list<FolkArea> areas) {
    auto event = Allocate();
    // Starts from an empty list, whatever state Allocate hands the event out in.
    event->areaIds.clear();
    // Keeps the first of equal areas and with it the order of preference: {IdleArea, IdleArea}
    // becomes one entry, {Shipyard, MilitaryArea} stays two.
    for (const FolkArea area : areas)
        if (std::ranges::count(event->areaIds, int(area)) == 0) event->areaIds.push_back(int(area));
    return event;
}

}  // namespace Folk
