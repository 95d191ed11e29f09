#pragma once

#include "engine/maths/Vector.h"

/// A view that is hit.
class IHitPoint {
public:
    /// Where the next hit lands, from the place of the view.
    virtual Engine::Vector3 GetNextHitPoint(const Engine::Vector3& attacker) = 0;

protected:
    ~IHitPoint() = default;
};
