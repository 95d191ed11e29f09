#pragma once

#include "engine/maths/Vector.h"

namespace Engine {
class Transform;
}

/// A view from which shots leave.
class IFirePoint {
public:
    /// From where the next shot at the target leaves. Each call counts as a shot.
    virtual Engine::Transform* GetNextFireTransform(const Engine::Vector3& target) = 0;

protected:
    ~IFirePoint() = default;
};
