#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"

namespace Engine {

class Collider;

/// Where a ray meets a collider. May be kept: the reference reads as empty once the collider is gone.
struct RayHit {
    Ref<Collider> collider;
    Vector3 point;
    Vector3 normal;  ///< of the surface, pointing outwards
    float distance = 0;
    int face = -1;              ///< boxes and spheres have no numbered faces
    Vector2 textureCoordinate;  ///< nor texture coordinates
};

}  // namespace Engine
