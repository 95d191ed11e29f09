#pragma once

#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// Where on a unit's model the shots land: at a few points that are scattered over an area, so that they do not all
/// strike one spot.
class MissileTarget : public Engine::Component {
public:
    /// The area turns and grows with it. Unset it is this object.
    Engine::Field<Engine::Transform> targetRoot{this, "targetRoot", Engine::Unset::StaysEmpty};
    Engine::Field<int> dummyAttackTargets{this, "dummyAttackTargets", 5};  ///< how many points
    /// Without a size all shots land on the root.
    Engine::Field<Engine::Bounds> explosionArea{this, "explosionArea"};
    Engine::Field<float> explosionExtendRate{this, "explosionExtendRate", 0.8f};  ///< the part of the area that is hit

    /// A point of the area, from the place of this object. From index 1 on it goes that far from the last one, below 1
    /// it takes any.
    Engine::Vector3 GetRandomAttackTargetInArea(int index);

private:
    void ScatterPoints();

    std::vector<Engine::Vector3> _dummyAttackTargetList;  ///< in the frame of the root; made on first need
    std::size_t _randomIndex = 0;
};
