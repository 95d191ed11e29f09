#pragma once

#include <span>

#include "engine/maths/Quaternion.h"

namespace Engine {

/// How far from the middle of the view something may lie, as shares of its distance in front of the camera.
struct ViewMargins {
    float left, right, up, down;
};

/// The nearest place for a camera with this rotation to see all points within the margins and none closer than `least`.
Vector3 NearestView(std::span<const Vector3> points, const Quaternion& rotation, const ViewMargins& margins,
                    float least);

}  // namespace Engine
