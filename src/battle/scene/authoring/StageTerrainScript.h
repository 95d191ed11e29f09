#pragma once

#include "battle/CampType.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// Base of the markers of a stage that stand for no unit. They keep to the surface of the sea.
class StageTerrainScript : public Engine::Component {
public:
    /// Puts what was moved back to the height 0.
    static void KeepOnSea(Engine::Transform& place);

    void OnFrame() override;
};

/// Where the player may place ships: as wide and deep as its scale says.
class StageSpawnRegion : public StageTerrainScript {
public:
    float GetFacingAngle() const { return _facingAngle; }
    void SetFacingAngle(float degrees) { _facingAngle = degrees; }
    /// Of the ships that are placed here.
    Engine::Vector3 facingAngle() const { return {0, _facingAngle, 0}; }

private:
    Engine::Field<float> _facingAngle{this, "_facingAngle"};
};

/// The way on which the ships of a slot patrol.
class StagePatrolPath : public StageTerrainScript {
public:
    Engine::Field<int> slotId{this, "slotId"};
    Engine::Field<std::vector<Engine::Vector3>> nodes{this, "nodes"};
};

/// Where late ships of a side arrive.
class StageSupportPoint : public StageTerrainScript {
public:
    Engine::Field<GameLogic::CampType> campType{this, "campType"};
};
