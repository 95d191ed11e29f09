/*
 * Keeps seas in one table, each a mesh with its crowd, and carries out calls on them by id. A call
 * looks its scene up under a shared table lock, then works under the lock of that scene alone, so
 * battles run side by side. Builds and removals take the table lock exclusively, but only for the
 * moment of the exchange. Handlers and avoidance settings have a lock of their own. Update moves
 * the agents, and PostUpdate applies obstacle changes.
 */
#include "battle/navigation/NAVMeshSystem.h"

#include <array>
#include <map>
#include <memory>
#include <mutex>
#include <shared_mutex>

#include "battle/navigation/SeaCrowd.h"
#include "battle/navigation/SeaMesh.h"
#include "core/log/Debug.h"
#include "engine/device/Files.h"

namespace {

// One sea and what is bound to it. The crowd is built on the mesh, so the mesh must be declared
// before it; the lock covers the mesh, the crowd and the owners.
struct SeaScene {
    explicit SeaScene(const SeaChart& chart) : mesh(chart), crowd(mesh) {}

    std::mutex lock;
    SeaMesh mesh;
    SeaCrowd crowd;
    // Indexed by agent index and not owning: removing or clearing agents leaves the entries, which
    // change only through SetOwner and ForgetOwners.
    std::array<GameLogic::CrowdAgent::RecastCrowdAgent*, SeaCrowd::MostAgents> owners{};
};

struct SeaScenes {
    std::shared_mutex scenesLock;
    std::map<NAVMeshSystem::SceneId, std::shared_ptr<SeaScene>> scenes;

    // Recursive because handlers run under it and may build a mesh or set avoidance themselves,
    // which locks it again on the same thread.
    std::recursive_mutex s_syncRoot;  ///< guards the two below
    std::vector<std::pair<const void*, NAVMeshSystem::AfterBuildNAVFromMemoryDataCB>> AfterBuildNAVFromMemoryData;
    std::array<ObstacleAvoidanceParams, DT_CROWD_MAX_OBSTAVOIDANCE_PARAMS> avoidance;
};

/// Never destroyed: pooled drivers give their meshes back while the process ends.
SeaScenes& Seas() {
    static SeaScenes& seas = *new SeaScenes;
    return seas;
}

/// Answers what `use` makes of the scene, which nobody else uses or destroys meanwhile.
template <class Result, class Use>
Result InScene(NAVMeshSystem::SceneId sceneId, Result withoutScene, Use use) {
    // Holding a share keeps the scene alive when another thread removes or replaces it meanwhile;
    // such a call finishes on the old sea. It is declared before the scene's lock guard, so the
    // mutex is released before the scene can be destroyed.
    std::shared_ptr<SeaScene> scene;
    {
        const std::shared_lock guard(Seas().scenesLock);
        const auto found = Seas().scenes.find(sceneId);
        if (found == Seas().scenes.end()) return withoutScene;
        scene = found->second;
    }
    const std::lock_guard guard(scene->lock);
    return use(*scene);
}

/// Answers whether there is such a scene.
template <class Change>
bool WithScene(NAVMeshSystem::SceneId sceneId, Change change) {
    // True even if the change itself achieved nothing; callers that need its outcome use InScene.
    return InScene(sceneId, false, [&](SeaScene& scene) {
        change(scene);
        return true;
    });
}

bool IsAgentIndex(int index) {
    return index >= 0 && index < SeaCrowd::MostAgents;
}

}  // namespace

bool NAVMeshSystem::BuildNAVMesh(SceneId sceneId, std::string_view data) {
    std::shared_ptr<SeaScene> scene;
    try {
        // Parsing and building happen before the table is locked, so other battles go on, and bad
        // bytes leave a scene that already has this id untouched.
        scene = std::make_shared<SeaScene>(SeaChart::FromBytes(data));
    } catch (const std::invalid_argument& error) {
        CommonUtility::Debug::LogError(error.what());
        return false;
    }
    {
        const std::lock_guard guard(Seas().s_syncRoot);
        for (int type = 0; type < std::ssize(Seas().avoidance); ++type)
            scene->crowd.SetAvoidance(type, Seas().avoidance[type]);
    }
    const std::lock_guard guard(Seas().scenesLock);
    // After the swap the local pointer holds the old scene and outlives the guard, so the old sea
    // is freed only after the table is unlocked.
    Seas().scenes[sceneId].swap(scene);
    return true;
}

bool NAVMeshSystem::BuildNAVFromMemoryData(SceneId sceneId, std::string_view data) {
    if (!BuildNAVMesh(sceneId, data)) return false;
    ReuseNAVFromMemoryData(sceneId);
    return true;
}

bool NAVMeshSystem::BuildNAVFromFile(SceneId sceneId, const std::filesystem::path& path) {
    return BuildNAVFromMemoryData(sceneId, Engine::ReadFile(path));
}

void NAVMeshSystem::ReuseNAVFromMemoryData(SceneId sceneId) {
    // The lock is held through all handlers, so none is removed by another thread while it runs.
    // Being recursive, it would not stop a handler from changing the list, which would break this
    // loop.
    const std::lock_guard guard(Seas().s_syncRoot);
    for (const auto& [owner, handler] : Seas().AfterBuildNAVFromMemoryData) handler(sceneId);
}

bool NAVMeshSystem::RemoveNAVMeshData(SceneId sceneId) {
    std::unique_lock guard(Seas().scenesLock);
    // The node is destroyed before the guard, so without the explicit unlock the scene would be
    // freed under the table lock.
    const auto removed = Seas().scenes.extract(sceneId);
    guard.unlock();  // other battles need not wait for its memory to be freed
    return !removed.empty();
}

bool NAVMeshSystem::SaveNAVMeshFile(SceneId sceneId, const std::filesystem::path& path) {
    return WithScene(sceneId, [&](SeaScene& scene) { Engine::ReplaceFile(path, scene.mesh.Chart().ToBytes()); });
}

void NAVMeshSystem::AddAfterBuildNAVFromMemoryData(const void* owner, AfterBuildNAVFromMemoryDataCB handler) {
    const std::lock_guard guard(Seas().s_syncRoot);
    Seas().AfterBuildNAVFromMemoryData.emplace_back(owner, std::move(handler));
}

void NAVMeshSystem::RemoveAfterBuildNAVFromMemoryData(const void* owner) {
    const std::lock_guard guard(Seas().s_syncRoot);
    std::erase_if(Seas().AfterBuildNAVFromMemoryData, [owner](const auto& entry) { return entry.first == owner; });
}

bool NAVMeshSystem::GetNAVPath(SceneId sceneId, const PointValue& start, const PointValue& end, NavigationPath& path) {
    // Cleared first, so that an unknown scene also reports no path, whatever the caller's path
    // held.
    path.count = 0;
    WithScene(sceneId, [&](SeaScene& scene) { scene.mesh.FindPath(start, end, path); });
    return path.count > 0;
}

bool NAVMeshSystem::CheckIsValidPoly(SceneId sceneId, const PointValue& position, float extent) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.mesh.IsNearWater(position, extent); });
}

bool NAVMeshSystem::FindDistanceToWall(SceneId sceneId, const PointValue& position, float testRadius, float& distance,
                                       PointValue& hitPoint, PointValue& hitNormal) {
    return InScene(sceneId, false, [&](SeaScene& scene) {
        // Without a wall the three results keep their old values.
        const std::optional<SeaMesh::Wall> wall = scene.mesh.NearestWall(position, testRadius);
        if (!wall) return false;
        distance = wall->distance;
        hitPoint = wall->point;
        hitNormal = wall->normal;
        return true;
    });
}

bool NAVMeshSystem::GetDestPolyHeight(SceneId sceneId, const PointValue& position, float& height) {
    // The height is dropped because the extent counts along the y axis too: a point at height 5
    // would miss the water by far more than 0.01.
    if (!CheckIsValidPoly(sceneId, {position.x, 0, position.z}, 0.01f)) return false;
    height = 0;
    return true;
}

int NAVMeshSystem::BuildNAVMeshDebugInfo(SceneId sceneId, std::span<PointValue> corners) {
    return InScene(sceneId, 0, [&](SeaScene& scene) { return scene.mesh.Triangles(corners); });
}

int NAVMeshSystem::AddCrowdAgent(SceneId sceneId, AgentCrowdData& data, const CrowdParameter& parameter) {
    return InScene(sceneId, -1, [&](SeaScene& scene) { return scene.crowd.Add(data, parameter); });
}

bool NAVMeshSystem::RemoveCrowdAgent(SceneId sceneId, int agentIndex) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.crowd.Remove(agentIndex); });
}

bool NAVMeshSystem::ClearALLCrowdAgents(SceneId sceneId) {
    return WithScene(sceneId, [](SeaScene& scene) { scene.crowd.Clear(); });
}

bool NAVMeshSystem::SetCrowdAgentTargetPosition(SceneId sceneId, int agentIndex, const PointValue& target) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.crowd.SetTarget(agentIndex, target); });
}

bool NAVMeshSystem::ChangeCrowdAgentSpeedInfo(SceneId sceneId, int agentIndex, float maxSpeed, float maxAcceleration) {
    return InScene(sceneId, false,
                   [&](SeaScene& scene) { return scene.crowd.SetSpeed(agentIndex, maxSpeed, maxAcceleration); });
}

bool NAVMeshSystem::ChangeCrowdAgentLocalAvoidanceFlag(SceneId sceneId, int agentIndex, bool enable) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.crowd.SetLocalAvoidance(agentIndex, enable); });
}

bool NAVMeshSystem::GetAgentRunTimeInfo(SceneId sceneId, int agentIndex, AgentRunTimeInfo& info) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.crowd.Describe(agentIndex, info); });
}

int NAVMeshSystem::GetNeighbors(SceneId sceneId, int agentIndex, std::span<int> neighbors) {
    return InScene(sceneId, 0, [&](SeaScene& scene) { return scene.crowd.Neighbours(agentIndex, neighbors); });
}

bool NAVMeshSystem::SetupAvoidanceParams(std::uint8_t index, const ObstacleAvoidanceParams& params) {
    // The settings are only stored here; BuildNAVMesh copies all types into a new crowd, so crowds
    // that exist keep theirs.
    const std::lock_guard guard(Seas().s_syncRoot);
    if (index >= Seas().avoidance.size()) return false;
    Seas().avoidance[index] = params;
    return true;
}

bool NAVMeshSystem::Update(SceneId sceneId, float deltaTime) {
    return WithScene(sceneId, [&](SeaScene& scene) { scene.crowd.Step(deltaTime); });
}

bool NAVMeshSystem::PostUpdate(SceneId sceneId, float) {
    return WithScene(sceneId, [](SeaScene& scene) { scene.mesh.ApplyObstacles(); });
}

int NAVMeshSystem::AddCylinderObstacle(SceneId sceneId, const PointValue& centre, float radius, float) {
    return InScene(sceneId, -1, [&](SeaScene& scene) { return scene.mesh.AddCylinder(centre, radius); });
}

int NAVMeshSystem::AddAABBObstacle(SceneId sceneId, const PointValue& minimum, const PointValue& maximum) {
    return InScene(sceneId, -1, [&](SeaScene& scene) { return scene.mesh.AddBox(minimum, maximum); });
}

bool NAVMeshSystem::RemoveObstacle(SceneId sceneId, int obstacleId) {
    return InScene(sceneId, false, [&](SeaScene& scene) { return scene.mesh.RemoveObstacle(obstacleId); });
}

void NAVMeshSystem::SetOwner(SceneId sceneId, int agentIndex, Owner* owner) {
    // A failed AddCrowdAgent gives -1, which is ignored here instead of reaching outside the
    // array.
    if (IsAgentIndex(agentIndex)) WithScene(sceneId, [&](SeaScene& scene) { scene.owners[agentIndex] = owner; });
}

NAVMeshSystem::Owner* NAVMeshSystem::GetOwner(SceneId sceneId, int agentIndex) {
    if (!IsAgentIndex(agentIndex)) return nullptr;
    // The scene's lock is gone when the caller gets the pointer, so the owner has to be kept alive
    // by other means.
    return InScene<Owner*>(sceneId, nullptr, [&](SeaScene& scene) { return scene.owners[agentIndex]; });
}

void NAVMeshSystem::ForgetOwners(SceneId sceneId) {
    WithScene(sceneId, [](SeaScene& scene) { scene.owners.fill(nullptr); });
}
