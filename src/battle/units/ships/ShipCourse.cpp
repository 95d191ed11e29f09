#include "battle/units/ships/ShipCourse.h"

#include <cmath>

namespace GameLogic {

double pointToLine(const Vector3& start, const Vector3& end, const Vector3& check) {
    constexpr double touching = 0.000001;
    const double length = Vector3::Distance(start.Flattened(), end.Flattened());
    const double toStart = Vector3::Distance(start.Flattened(), check.Flattened());
    const double toEnd = Vector3::Distance(end.Flattened(), check.Flattened());
    if (toStart <= touching || toEnd <= touching) return 0;
    if (length <= touching || toEnd * toEnd >= length * length + toStart * toStart) return toStart;
    if (toStart * toStart >= length * length + toEnd * toEnd) return toEnd;

    // The height of the triangle, by Heron's formula. Right on the course rounding may leave a root of less than
    // nothing: such a ship counts as not in the way, on servers too.
    const double half = (length + toStart + toEnd) * 0.5;
    const double area = std::sqrt((half - toEnd) * ((half - toStart) * (half * (half - length))));
    return (area + area) / length;
}

bool pointOnSideOfLine(const Vector3& start, const Vector3& end, const Vector3& check) {
    const double endX = end.x(), startZ = start.z();
    const Vector3 reference(endX, 0, -(endX * startZ) / startZ);
    return Vector3::Dot(reference.normalized(), (check.Flattened() - end.Flattened()).normalized()) < 0;
}

}  // namespace GameLogic
