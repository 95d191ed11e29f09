#include "engine/view/NearestView.h"

#include <algorithm>
#include <limits>

namespace Engine {

Vector3 NearestView(std::span<const Vector3> points, const Quaternion& rotation, const ViewMargins& margins,
                    float least) {
    constexpr float far = std::numeric_limits<float>::max();
    // In the space of a camera at the origin. One that stands at z must keep its x between west + right * z and
    // east - left * z to have all points in sight, and its y likewise.
    float west = -far, east = far, low = -far, high = far, nearest = far;
    for (const Vector3& point : points) {
        const Vector3 seen = rotation.Inverse() * point;
        west = std::max(west, seen.x - margins.right * seen.z);
        east = std::min(east, seen.x + margins.left * seen.z);
        low = std::max(low, seen.y - margins.up * seen.z);
        high = std::min(high, seen.y + margins.down * seen.z);
        nearest = std::min(nearest, seen.z);
    }
    const float z = std::min(
        {nearest - least, (east - west) / (margins.left + margins.right), (high - low) / (margins.up + margins.down)});
    return rotation * Vector3((west + margins.right * z + east - margins.left * z) / 2,
                              (low + margins.up * z + high - margins.down * z) / 2, z);
}

}  // namespace Engine
