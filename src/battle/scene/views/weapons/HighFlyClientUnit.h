#pragma once

#include "battle/scene/views/weapons/BaseFlyClientUnit.h"

namespace BattleField {

/// A shot that flies an arc and hits exactly in time, however the target moves.
class HighFlyClientUnit : public BaseFlyClientUnit {
public:
    Engine::Field<bool> useSlerpHeight{this, "useSlerpHeight", true};  ///< without it there is no arc
    /// How far below the gun the middle of the arc lies, at these two distances of the target. The further, the
    /// flatter.
    Engine::Field<float> minDistanceSlerpRate{this, "minDistanceSlerpRate", 10};
    Engine::Field<float> maxDistanceSlerpRate{this, "maxDistanceSlerpRate", 10};
    Engine::Field<float> minDistance{this, "minDistance", 0};
    Engine::Field<float> maxDistance{this, "maxDistance", 20};

protected:
    void OnLaunched() override;
    void UpdateDirection(float step) override;
    void MissileMove(float step) override;

private:
    void ClampSlerpHeight();
    /// Where it is after this part of its flight.
    Engine::Vector3 PointAt(float part) const;

    float slerpHeightRate = 1;
};

}  // namespace BattleField
