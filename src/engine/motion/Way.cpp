/*
 * Keeps a history of stops in order of time, which Add thins out and trims and At searches by
 * halves. Times must therefore not go backwards from one Add to the next.
 */
#include "engine/motion/Way.h"

namespace Engine {

void Way::Add(const Stop& stop, float keptSeconds) {
    constexpr int Legs = 24;
    _stops.reserve(Legs + 4);
    // The last stop moves along until its leg is long enough.
    const std::size_t count = _stops.size();
    // With 2.4 s kept, a leg must last 0.1 s before its end stays put.
    if (count >= 2 && _stops[count - 1].time - _stops[count - 2].time < keptSeconds / Legs) _stops.pop_back();
    // One stop at or before the limit remains, so the oldest kept moment still lies on a leg.
    _stops.push_back(stop);
    while (_stops.size() > 1 && _stops[1].time <= stop.time - keptSeconds) _stops.erase(_stops.begin());
}

Way::Stop Way::At(double time, const Stop& present) const {
    if (_stops.empty() || time >= present.time) return present;
    const auto next = std::ranges::upper_bound(_stops, time, {}, &Stop::time);
    if (next == _stops.begin()) return *next;
    // `to` is later than `time` and `from` is not, so the division below is never by zero.
    const Stop &from = next[-1], &to = next == _stops.end() ? present : *next;
    const auto part = float((time - from.time) / (to.time - from.time));
    return {time, Mix(from.position, to.position, part), part < 0.5f ? from.rotation : to.rotation};
}

Bounds Way::BoundsWith(const Vector3& point) const {
    Vector3 low = point, high = point;
    for (const Stop& stop : _stops) {
        const auto& [x, y, z] = stop.position;
        low = {std::min(low.x, x), std::min(low.y, y), std::min(low.z, z)};
        high = {std::max(high.x, x), std::max(high.y, y), std::max(high.z, z)};
    }
    return {(low + high) / 2, high - low};
}

}  // namespace Engine
