/*
 * Loads a navigation mesh at the start and then moves the object along the ways found on it. A
 * click fills the queue of corners, and each leg takes one corner from it, turns the object and
 * sets a countdown. Every later frame turns the rest of that countdown into a position, until the
 * queue is empty and the countdown becomes negative.
 */
#include "tools/prototypes/navigation/RecastNAVTester.h"

#include <algorithm>

#include "battle/navigation/NAVMeshSystem.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "tools/prototypes/PointedGround.h"

ENGINE_COMPONENT(RecastNAVTester);

using Engine::Vector3;

void RecastNAVTester::OnStart() {
    const std::string& scene = GetRuntime().GetScenes().Active().Name();
    if (const auto mesh = GetRuntime().Service<Engine::Assets>().LoadNow<Engine::TextAsset>(scene))
        _hasMesh = NAVMeshSystem::BuildNAVFromMemoryData(_sceneID, mesh->bytes);
}

void RecastNAVTester::OnDestroyed() {
    // Removes only what OnStart managed to build under the same id.
    if (_hasMesh) NAVMeshSystem::RemoveNAVMeshData(_sceneID);
}

void RecastNAVTester::OnFrame() {
    if (!_hasMesh) return;
    if (GetRuntime().Service<Engine::Input>().WasReleased(Engine::PointerButton::Left))
        if (const auto ground = PointedGround(GetRuntime()); ground && !FindPath(*ground)) return;
    ProcessMovement();
}

bool RecastNAVTester::FindPath(const Vector3& target) {
    NavigationPath path;
    NAVMeshSystem::GetNAVPath(_sceneID, PointValue(GetTransform().LocalPosition()), PointValue(target), path);
    // A new click replaces the corners that were left of the earlier way.
    _pathPoints.clear();
    for (const PointValue& point : std::span(path.points).first(std::size_t(path.count)))
        _pathPoints.emplace_back(point.x, point.y, point.z);
    // One point alone is no way, since the first is the place of the object itself.
    if (path.count < 2) return false;
    _pathPoints.pop_front();  // where the object is
    ProcessNextPoint();
    return true;
}

void RecastNAVTester::ProcessNextPoint() {
    if (_pathPoints.empty()) {
        _followPathRestTime = -1;
        return;
    }
    _destPoint = _pathPoints.front();
    _pathPoints.pop_front();
    // The turn must come before any movement of the leg, because ProcessMovement goes along the
    // forward direction and not towards _destPoint.
    FacePoint2D(_destPoint);
    _startPoint = GetTransform().LocalPosition();
    _pathDistance = Distance(_startPoint, _destPoint);
    // The lower bound on the speed keeps the division away from zero.
    _followPathRestTime = _moveTime = _pathDistance / std::max<float>(_moveSpeed, SlowestSpeed);
}

void RecastNAVTester::ProcessMovement() {
    if (_followPathRestTime < 0) return;
    _followPathRestTime = std::max(_followPathRestTime - GetRuntime().Time().delta, 0.0f);
    // A leg between two equal points has no length, and is over.
    const float done = _moveTime > 0 ? 1 - _followPathRestTime / _moveTime : 1;
    // Counted from the start of the leg, so errors of single frames do not add up. With 10 units
    // at 2 units per second the leg takes 5 seconds; when 3 are left, done is 0.4 and the object
    // is 4 units on.
    GetTransform().SetLocalPosition(_startPoint + GetTransform().Forward() * (_pathDistance * done));
    // The exact comparison works because the countdown was cut off at zero above.
    if (_followPathRestTime == 0) ProcessNextPoint();
}

void RecastNAVTester::FacePoint2D(const Vector3& Point) {
    const Vector3 way = Point - GetTransform().LocalPosition();
    const Vector3 direction = Normalized(Vector3(way.x, 0, way.z));
    // A point straight above or below leaves no direction in the plane, and the object keeps its
    // rotation.
    if (direction != Vector3() && Dot(GetTransform().Forward(), direction) < 1)
        GetTransform().SetRotation(Engine::Quaternion::LookRotation(direction));
}
