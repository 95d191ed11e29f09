#pragma once

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// Where on a unit's model the shots land.
class MissileTarget : public Engine::Component {
public:
    Engine::Field<Engine::Transform> targetRoot{this, "targetRoot", Engine::Unset::StaysEmpty};

    /// A point of the area, from the place of the unit. From index 1 on it goes that far from the last one, below 1 it
    /// takes any.
    Engine::Vector3 GetRandomAttackTargetInArea(int index);
};
