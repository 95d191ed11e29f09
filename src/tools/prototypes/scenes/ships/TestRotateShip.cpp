#include "tools/prototypes/scenes/ships/TestRotateShip.h"

#include <algorithm>

#include "battle/views/display/ShipBehavior.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "render/devtools/DebugMeshDrawer.h"

ENGINE_COMPONENT(TestRotateShip);

using AISystem::ShipBehavior;
using Engine::Vector2;

void TestRotateShip::OnStart() {
    _selfTransform = &GetTransform();
    _startPosition = {_selfTransform->LocalPosition().x, _selfTransform->LocalPosition().z};
    ProcessNextTargetPosition();
    DebugMeshDrawer::Setup();
}

void TestRotateShip::ProcessNextTargetPosition() {
    auto& random = GetRuntime().Service<Engine::Random>();
    Vector2 way;
    do way = {random.Between(-1.0f, 1.0f), random.Between(-1.0f, 1.0f)};
    while (Dot(way, way) > 1);
    if (Dot(way, way) <= 0.25f) way = {0.5f, 0.5f};
    _targetPosition = _startPosition + way * _scopeDistance;
}

void TestRotateShip::OnFrame() {
    const float deltaTime = GetRuntime().Time().delta;
    const Engine::Vector3 forward = _selfTransform->Forward(), place = _selfTransform->LocalPosition();
    Vector2 heading{forward.x, forward.z};
    const Vector2 current{place.x, place.z}, wanted = Normalized(_targetPosition - current);
    if (Dot(heading, wanted) < 1) {
        heading += (wanted - heading) * std::min(_rotateSpeed * 0.5f * deltaTime, 1.0f);
        _selfTransform->SetRotation(Engine::Quaternion::LookRotation({heading.x, 0, heading.y}));
    }
    Vector2 dest = current;
    float moveTime = _outMoveAccTime;
    ShipBehavior::ProcessTrackMovement(heading, deltaTime, _targetPosition, _maxMoveSpeed, _accelerationMoveSpeed,
                                       moveTime, dest);
    _outMoveAccTime = moveTime;
    _selfTransform->SetLocalPosition({dest.x, 0, dest.y});
    if (dest == current || ShipBehavior::CheckLineMoveArrive(current, _targetPosition, dest, 20))
        ProcessNextTargetPosition();
    DebugMeshDrawer::DrawSphere({_targetPosition.x, 0, _targetPosition.y}, 30, {1, 0, 0, 0.5f});
}
