#pragma once

#include "battle/maths/Vector3.h"

// The geometry by which a ship finds others in its way. Heights do not count.
namespace GameLogic {

/// How near the stretch from start to end comes to a point.
double pointToLine(const Vector3& start, const Vector3& end, const Vector3& check);
/// Which side to pass a point on. The line that it goes by is no normal of the course, but it is the server's.
bool pointOnSideOfLine(const Vector3& start, const Vector3& end, const Vector3& check);

}  // namespace GameLogic
