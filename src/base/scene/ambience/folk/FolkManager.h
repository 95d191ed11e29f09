#pragma once

#include <memory>
#include <vector>

#include "base/scene/ambience/folk/FolkConfig.h"
#include "base/scene/ambience/folk/FolkNodeMap.h"
#include "base/scene/ambience/folk/FolkUnit.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Folk {

class FolkRegisterEvent;

/// Owns the walkers of the home port and the map of their nodes, and does what the events of FolkEvents.h ask. When it
/// is disabled the walkers are hidden; each comes back with a request for a walker.
class FolkManager : public BaseComponent {
public:
    using ConfigField = Utility::ObjectFieldSaveAsString<FolkConfig>;
    /// Over so many frames the walkers' decisions are spread.
    static constexpr int SLICE_COUNT = 1;

    Engine::Field<ConfigField> _config{this, "_config"};

    // The group is an area here, and the instance whoever the nodes belong to.
    void Register(int groupId, Engine::Object::Id instanceId, const WalkNodes& nodes);
    void Unregister(int groupId, Engine::Object::Id instanceId);
    void UnregiseterAll(Engine::Object::Id instanceId);
    const FolkNodeMap& NodeMap() const { return _nodeMap; }

    /// Hidden walkers count. None is made before the configuration is loaded.
    void SetFolkCount(int count);
    /// Waits for the configuration.
    Engine::Routine SpawnFolkOnPoint(Engine::Vector3 startPos);

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    Engine::Routine LoadConfig();
    bool CanMakeFolk() const;
    /// One that was hidden, or a new one; listed in any case.
    FolkUnit& GetFolk();
    void OnRegisterEvent(const FolkRegisterEvent& event);

    Engine::RoutineHandle _loading;
    std::shared_ptr<FolkConfig> _configData;
    int _sliceId = 0;
    FolkNodeMap _nodeMap;
    std::vector<FolkUnit> _folks;
};

}  // namespace Folk
