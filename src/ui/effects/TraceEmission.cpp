/*
 * Sends copies of a template flying from one transform to a point. Play turns the target into the
 * space of this transform and starts Emit, which spreads the launches over frames. Launch places
 * each copy, gives it the waypoints from FindWay and switches it on; from then on TraceObject
 * moves it.
 */
#include "ui/effects/TraceEmission.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

using Engine::Transform;
using Engine::Vector3;

ENGINE_COMPONENT(TraceEmission);

void TraceEmission::Play(int count, Created onCreated) {
    HOTFIX(Play, count, onCreated);
    if (begin && end) Play(*begin, end->Position(), count, std::move(onCreated));
}

void TraceEmission::Play(Transform& fromObj, const Vector3& to, int count, Created onCreated) {
    HOTFIX(Play, fromObj, to, count, onCreated);
    StartRoutine(Emit(&fromObj, GetTransform().ToLocal(to), count, std::move(onCreated)));
}

Engine::Routine TraceEmission::Emit(Engine::Ref<Transform> from, Vector3 to, int count, Created onCreated) {
    HOTFIX_ROUTINE(Emit, from, to, count, onCreated);
    int emitted = 0;  // in this frame
    // The source is tested anew for each object, as it may go away during the wait for the next
    // frame.
    for (int i = 0; i < count && from; ++i) {
        Launch(*from, to, i, onCreated);
        if (++emitted <= emissionPerFrame) continue;
        emitted = 0;
        co_await Engine::NextFrame();
    }
}

void TraceEmission::Launch(Transform& from, const Vector3& to, int index, const Created& onCreated) {
    HOTFIX(Launch, from, to, index, onCreated);
    const Vector3 scatter = Scatter();
    Engine::SceneObject& object = original->GetObject().Clone(&from.GetObject());
    TraceObject& traceObject = *object.Get<TraceObject>();
    onCreated(traceObject);
    object.GetTransform().SetParent(&GetTransform());
    // Read after SetParent, as waypoints count in the space of the parent, and before the scatter
    // is added, so that scattered objects first draw together.
    Vector3 start = object.GetTransform().LocalPosition();
    object.GetTransform().SetLocalPosition(start + scatter);
    if (!offset.Empty()) {
        const float factor = GetRuntime().Service<Engine::Random>().Between(0.5f, 2.0f);
        start += offset[std::size_t(index) % offset.Size()].Get() * factor;
    }
    // With maxCorner at 3 the objects get 0, 1, 2, 0 corners and so on. The lower limit of 1
    // prevents a remainder by zero.
    traceObject.waypoints = FindWay(start, to + toOffset + scatter, index % std::max(maxCorner.Get(), 1));
    traceObject.waypoints.push_back(to + scatter);
    object.SetActive(true);
}

// Splits the way into equal slanted and straight pieces that take turns. From (0, 0) to (90, 30)
// with 2 corners there are 3 parts, slanted (10, 10) and straight (20, 0): the points are (0, 0),
// (10, 10), (30, 10), (40, 20), (60, 20), (70, 30) and (90, 30).
std::deque<Vector3> TraceEmission::FindWay(const Vector3& start, const Vector3& approach, int corners) const {
    HOTFIX(FindWay, start, approach, corners);
    const Vector3 way = approach - start;
    const float diagonal = std::min(std::abs(way.x), std::abs(way.y));
    const auto parts = float(corners + 1);
    const Vector3 slanted = Vector3(diagonal, diagonal) / parts;
    const Vector3 straight = (way - Vector3(diagonal, diagonal)) / parts;
    std::deque<Vector3> points{start, start + slanted};
    for (int i = 0; i < corners; ++i) {
        points.push_back(points.back() + straight);
        points.push_back(points.back() + slanted);
    }
    points.push_back(approach);
    return points;
}

Vector3 TraceEmission::Scatter() const {
    HOTFIX(Scatter);
    auto& random = GetRuntime().Service<Engine::Random>();
    const auto any = [&random] { return random.Between(-1.0f, 1.0f); };
    // Seen from the front the points of a ball lie closer together in the middle.
    Vector3 point;
    // Draws from a cube until the point lies in the ball, which takes about two tries on average.
    do point = {any(), any(), any()};
    while (Engine::Length(point) > 1);
    return Vector3(point.x, point.y) * randomRange;
}
