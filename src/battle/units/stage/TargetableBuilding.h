#pragma once

#include "battle/units/stage/ObstacleBuilding.h"

namespace GameLogic {

/// A building that does not shoot: a wall, a trap, a trigger, or the source of one of the main target's shields.
/// Effects can hide it.
class TargetableBuilding : public ObstacleBuilding {
public:
    bool IsSeen() const final { return _isSeen; }
    void OnSideEffectsUpdate(float dt) override;

protected:
    void OnCreate() override;
    float SkillDamageRate() const override;

private:
    bool _isSeen = true;
};

}  // namespace GameLogic
