/*
 * Represents one agent of the crowd, and is also the interface through which its behaviour states
 * see and steer it. OnStart registers _agentData with the navigation system, and ProcessUpdate
 * reads the agent's position back from there. Destinations go the other way, under the index that
 * AddCrowdAgent returned.
 */
#include "tools/prototypes/crowd/RecastCrowdAgentTester.h"

#include <algorithm>
#include <array>

#include "battle/navigation/NAVMeshSystem.h"
#include "engine/object/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "render/devtools/DebugMeshDrawer.h"

ENGINE_COMPONENT(RecastCrowdAgentTester);

using Engine::Vector3;

namespace {

float LargestOf(const Vector3& vector) {
    return std::max({vector.x, vector.y, vector.z});
}

}  // namespace

void RecastCrowdAgentTester::OnStart() {
    GetTransform().SetLocalPosition(_startPosition);
    _agentData = {.Position = PointValue(_startPosition), .AvoidanceVelocity = {}};
    // Comes before the parameters, which are built on it: a radius of 60 gives a height of 30 and,
    // at the default ratio of 1.2, a query range of 72.
    _radius = FindRadius();
    const CrowdParameter parameters{.Radius = _radius,
                                    .Height = _radius * 0.5f,
                                    .MaxAcceleration = _maxAcceleration,
                                    .MaxSpeed = _maxMoveSpeed,
                                    .NeighborQueryRange = _radius * _fNeighborQueryRadiusRatio,
                                    .NeighborSeparationWeight = _fNeighborSeparationWeight,
                                    .ObstacleAvoidanceType = 0,
                                    .EnableLocalAvoidance = 1};
    _iAgentIndex = NAVMeshSystem::AddCrowdAgent(SceneID, _agentData, parameters);
    _behaviorProcessor.Initialize(std::make_shared<CrowdBehavior::BehaviorInitData>(*this));
}

float RecastCrowdAgentTester::FindRadius() const {
    const auto* const renderer = Get<Engine::MeshRenderer>();
    // Without a renderer or a mesh each side counts as 1, so the scale alone decides. With a scale
    // of 2 and a mesh of 10 by 4 by 30 the result is 60.
    const Vector3 size = renderer && renderer->mesh.Get() ? renderer->mesh.Get()->bounds.size : Vector3::One();
    return LargestOf(GetTransform().LocalScale()) * LargestOf(size);
}

void RecastCrowdAgentTester::OnDestroyed() {
    _behaviorProcessor.Release();
    // An agent that has no index has no place in the crowd to give back.
    if (_iAgentIndex >= 0) NAVMeshSystem::RemoveCrowdAgent(SceneID, _iAgentIndex);
}

void RecastCrowdAgentTester::UpdateTargetTransform() {
    // When the slot is gone, the last destination stays.
    if (TargetTransform) SetDestPosition(TargetTransform->Position());
}

void RecastCrowdAgentTester::ProcessUpdate() {
    if (_iAgentIndex < 0) return;  // not started, or without water
    const PointValue position = _agentData.Position;
    // All queries are tried out where the agent is. Their answers do not matter.
    float distance = 0, height = 0;
    PointValue hitPoint, hitNormal;
    NAVMeshSystem::FindDistanceToWall(SceneID, position, 100, distance, hitPoint, hitNormal);
    NAVMeshSystem::GetDestPolyHeight(SceneID, position, height);
    NAVMeshSystem::CheckIsValidPoly(SceneID, position, 0.5f);
    std::array<int, 6> neighbors;
    NAVMeshSystem::GetNeighbors(SceneID, _iAgentIndex, neighbors);

    Engine::Transform& place = GetTransform();
    // Only x and z come from the crowd; the object keeps its own height.
    place.SetPosition({position.x, place.Position().y, position.z});
}

void RecastCrowdAgentTester::TruncateScale(Vector3& velocity, float maxValue) {
    // A speed of 10 with a limit of 5 is halved. A speed of 0 does not exceed a limit of 0 or
    // more, so it is not divided by.
    if (const float speed = Length(velocity); speed > maxValue) velocity *= maxValue / speed;
}

Vector3 RecastCrowdAgentTester::GetTargetPosition() const {
    return TargetTransform ? TargetTransform->Position() : Vector3();
}

void RecastCrowdAgentTester::SetDestPosition(const Vector3& destPosition) {
    NAVMeshSystem::SetCrowdAgentTargetPosition(SceneID, _iAgentIndex, PointValue(destPosition));
}

void RecastCrowdAgentTester::SetSelfDirection(const Vector3& selfDirection) {
    // A zero vector points nowhere, so the object keeps its rotation.
    if (selfDirection != Vector3()) GetTransform().SetRotation(Engine::Quaternion::LookRotation(selfDirection));
}

void RecastCrowdAgentTester::DrawDebugSphere(const Vector3& center, float radius, const Engine::Color& drawColor) {
    DebugMeshDrawer::DrawSphere(center, radius, drawColor);
}
