#pragma once

#include <span>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"

namespace Engine {

/// Where something has been lately, in a bounded number of stops.
class Way {
public:
    struct Stop {
        double time;  ///< game time
        Vector3 position;
        Quaternion rotation;
    };

    /// Goes on to a later stop, and forgets what lies more than `keptSeconds` before it.
    void Add(const Stop& stop, float keptSeconds);
    void Clear() { _stops.clear(); }

    /// The oldest first.
    std::span<const Stop> Stops() const { return _stops; }
    /// Between two stops it runs straight, before the first it stands still, and from the last it leads to `present`.
    Stop At(double time, const Stop& present) const;
    /// Around all stops and this point.
    Bounds BoundsWith(const Vector3& point) const;

private:
    std::vector<Stop> _stops;
};

}  // namespace Engine
