/*
 * Keeps the path of one finger and derives movements, world positions and gestures from it.
 * Fingers calls Move for a finger it already follows, which turns the current position into the
 * last one; what happened in this frame is the difference of the two. PinchRatio and Twist compare
 * the same two positions for several fingers at once.
 */
#include "engine/input/Finger.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/view/Cameras.h"

namespace Engine {

namespace {

constexpr std::size_t MostSnapshots = 256;

Vector3 ToWorld(Vector2 position, float depth, const Camera* camera) {
    if (!camera) camera = Service<Cameras>().Main();
    return camera ? camera->ScreenToWorldPoint({position.x, position.y, depth}) : Vector3();
}

using Place = Vector2 (Finger::*)() const;

Vector2 Center(std::span<const FingerPtr> fingers, Place place) {
    Vector2 sum;
    for (const FingerPtr& finger : fingers) sum += ((*finger).*place)();
    return sum / float(fingers.size());
}

// The mean distance from the centre. Like Center it divides by the count, so the callers ask for
// two fingers first.
float Spread(std::span<const FingerPtr> fingers, Place place) {
    const Vector2 center = Center(fingers, place);
    float sum = 0;
    for (const FingerPtr& finger : fingers) sum += Distance(((*finger).*place)(), center);
    return sum / float(fingers.size());
}

}  // namespace

Vector3 FingerSnapshot::WorldPosition(float depth, const Camera* camera) const {
    return ToWorld(position, depth, camera);
}

Finger::Finger(int index, int pointer, Vector2 position)
    : _index(index), _pointer(pointer), _start(position), _lastPosition(position), _position(position) {
    _snapshots.reserve(MostSnapshots);
    _snapshots.push_back({0, position});
}

void Finger::Move(Vector2 position, float age) {
    _age = age;
    _lastPosition = std::exchange(_position, position);
    // A finger at rest adds no snapshot, but its age and last position are already up to date, so
    // its movement is zero.
    if (_position == _lastPosition) return;
    _farthest = std::max(_farthest, Length(MovementSinceStart()));
    // A full list of 256 loses its oldest 128, so it neither runs empty nor outgrows what was
    // reserved.
    if (_snapshots.size() == MostSnapshots)
        _snapshots.erase(_snapshots.begin(), _snapshots.begin() + MostSnapshots / 2);
    _snapshots.push_back({age, position});
}

Ray Finger::GetRay(const Camera* camera) const {
    if (!camera) camera = Service<Cameras>().Main();
    return camera ? camera->ScreenPointToRay(_position) : Ray();
}

Vector3 Finger::WorldMovement(float depth, const Camera* camera) const {
    return ToWorld(_position, depth, camera) - ToWorld(_lastPosition, depth, camera);
}

float PinchRatio(std::span<const FingerPtr> fingers) {
    if (fingers.size() < 2) return 1;
    const float before = Spread(fingers, &Finger::LastPosition), now = Spread(fingers, &Finger::Position);
    // Two fingers 100 pixels apart have a spread of 50; at 200 apart it is 100, and the ratio is
    // 0.5. Fingers all on one spot give 1 instead of a division by zero.
    return before > 0 && now > 0 ? before / now : 1;
}

float Twist(std::span<const FingerPtr> fingers) {
    if (fingers.size() < 2) return 0;
    const Vector2 centerBefore = Center(fingers, &Finger::LastPosition), centerNow = Center(fingers, &Finger::Position);
    float sum = 0;
    for (const FingerPtr& finger : fingers) {
        const Vector2 before = finger->LastPosition() - centerBefore, now = finger->Position() - centerNow;
        // Cross and dot product give the signed angle: from (1, 0) to (0, 1) they are 1 and 0, a
        // quarter turn. Each frame has its own centre, so fingers that move in parallel do not
        // twist.
        sum += std::atan2(before.x * now.y - before.y * now.x, Dot(before, now));
    }
    return sum / float(fingers.size()) / RadiansPerDegree;
}

}  // namespace Engine
