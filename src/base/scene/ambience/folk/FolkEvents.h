#pragma once

#include <initializer_list>
#include <vector>

#include "base/scene/ambience/folk/FolkTypes.h"
#include "engine/maths/Vector.h"
#include "engine/object/Object.h"
#include "events/bus/DeclareEvent.h"

// Requests to the FolkManager. It hears them only while it is enabled.

namespace Folk {

/// Changes which nodes belong to an area. Each factory sets only the fields that it takes.
class FolkRegisterEvent : public CommonUtility::EventSystem::EventBase<FolkRegisterEvent> {
    using Made = CommonUtility::EventSystem::Counted<FolkRegisterEvent>;

public:
    enum class RegisterEventType { Register = 0, Unregister = 1, UnregisterAll = 2, CollectNodes = 3 };

    RegisterEventType registerEventType{};
    int groupId = 0;                    ///< the FolkArea
    Engine::Object::Id instanceId = 0;  ///< of whoever the nodes belong to
    WalkNodes nodes;

    static Made Register(int groupId, Engine::Object::Id instanceId, WalkNodes nodes);
    static Made Unregister(int groupId, Engine::Object::Id instanceId);
    static Made UnregisterAll(Engine::Object::Id instanceId);
    static Made CollectNodes();
};

/// So many walkers there are to be.
EVENT(SetFolkEvent, (int)FolkCount);

/// One more walker.
EVENT(SpawnFolkOnPoint, (Engine::Vector3)point);

/// The walkers go to the first of these areas that has any nodes registered.
class SwitchFolkArea : public CommonUtility::EventSystem::EventBase<SwitchFolkArea> {
public:
    std::vector<int> areaIds;  ///< none twice

    static CommonUtility::EventSystem::Counted<SwitchFolkArea> Get(std::initializer_list<FolkArea> areas);
};

}  // namespace Folk
