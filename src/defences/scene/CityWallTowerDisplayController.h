#pragma once

#include <array>
#include <optional>

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class MoveToCityWallTowerEvent;
class NotifyTowerRefresh;
namespace Engine {
class Transform;
}
namespace TableManager {
class BuildingResourcesSetting;
}

/// The defence towers on the wall of the port. It also leads the camera to them.
class CityWallTowerDisplayController : public BaseComponent {
public:
    static constexpr std::size_t SlotCount = 4;
    /// Rows of BuildingResources; below 1 for none.
    using ResourceIds = std::array<int, SlotCount>;

    /// Towers that stand already stay as they are. The one at `dissolving` rises from its foot.
    void Refresh(const ResourceIds& resourceIds, std::optional<int> dissolving = {});
    void RefreshSpecifyIndex(std::size_t index, int resourceId, bool showDissolve);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    struct Slot {
        static constexpr int Nothing = -1;

        int resourceId = Nothing;  ///< of the model that stands there
        Engine::Ref<Engine::SceneObject> model;
        Engine::RoutineHandle loading;  ///< of the one that is to replace it

        void Replace(int newId, Engine::SceneObject* newModel);
    };

    Engine::Routine LoadBuilding(std::size_t index, const TableManager::BuildingResourcesSetting* row,
                                 bool showDissolve);
    void OnTowerRefresh(const NotifyTowerRefresh& event);
    void OnMoveToCitiWallTower(const MoveToCityWallTowerEvent& event);

    Engine::FieldList<Engine::Transform> towerPostions{this, "towerPostions", SlotCount};
    std::array<Slot, SlotCount> _currentTowerObj;
};
