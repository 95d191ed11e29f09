#pragma once

#include <cstdint>
#include <optional>

#include "battle/BattleTypes.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"

// What the marker of a unit in a stage carries beside its MappingUnitBase.

/// The unit is this building. The marker shows its model, and blocks the way in the navigation mesh of the scene in
/// which the stage is laid out, if that has one.
class StageBuildingInfo : public Engine::Component {
public:
    Engine::Field<int> towerId{this, "towerId"};
    Engine::Field<float> obstacleSize{this, "obstacleSize", 2};  ///< the length of its edges

    void OnFrame() override;
    void OnDestroyed() override;

private:
    void RefreshTowerModel(int towerId);
    void AddToNavMesh();
    void RemoveFromNavMesh();

    int _lastTowerId = -1;
    Engine::Vector3 _lastPosition;
    Engine::Ref<Engine::SceneObject> _model;
    std::optional<int> _obstacleId;
};

/// The unit is such a group of ships. The marker shows one of them.
class StageShipInfo : public Engine::Component {
public:
    Engine::Field<int> shipGroupId{this, "shipGroupId", 1};

    void OnFrame() override;

private:
    void RefreshShipModel(int shipGroupId);

    int _lastShipGroupId = -1;
    Engine::Ref<Engine::SceneObject> _model;
};

/// The unit sends an order when something happens to it.
class StageEventListenInfo : public Engine::Component {
public:
    Engine::Field<GameLogic::InvokeEvent> InvokeEvent{this, "InvokeEvent"};
    Engine::Field<float> InvokeEventValue{this, "InvokeEventValue"};
    Engine::Field<GameLogic::EventAction> EventAction{this, "EventAction"};
    Engine::Field<int> EventTag{this, "EventTag"};
};

/// The unit follows the orders to its group.
class StageEventHandlerInfo : public Engine::Component {
public:
    Engine::Field<GameLogic::UnitAction> UnitAction{this, "UnitAction"};
};
