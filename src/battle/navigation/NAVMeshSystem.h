#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <span>
#include <string_view>

#include "battle/navigation/AgentCrowdData.h"
#include "battle/navigation/NavigationPath.h"

namespace GameLogic::CrowdAgent {
class RecastCrowdAgent;
}

/// Paths, obstacles and crowds of battles. Each scene id names one sea with a crowd and obstacles of its own; a call
/// for an unknown id fails. Any thread may call, and calls for different ids do not wait for each other. Only a build,
/// a removal and the obstacles touch the heap. The same calls give the same bits.
class NAVMeshSystem {
public:
    using SceneId = std::int64_t;

    NAVMeshSystem() = delete;

    // Meshes, from the bytes of a SeaChart. A build logs what is wrong with them, or replaces the mesh that had the id.
    static bool BuildNAVMesh(SceneId sceneId, std::string_view data);
    /// Also raises AfterBuildNAVFromMemoryData.
    static bool BuildNAVFromMemoryData(SceneId sceneId, std::string_view data);
    /// Throws std::system_error when the file cannot be read.
    static bool BuildNAVFromFile(SceneId sceneId, const std::filesystem::path& path);
    /// Only raises AfterBuildNAVFromMemoryData.
    static void ReuseNAVFromMemoryData(SceneId sceneId);
    static bool RemoveNAVMeshData(SceneId sceneId);
    /// The sea without its obstacles. Throws std::system_error when the file cannot be written.
    static bool SaveNAVMeshFile(SceneId sceneId, const std::filesystem::path& path);

    /// Heard on the thread that builds or takes the mesh. A handler must not add or remove handlers.
    using AfterBuildNAVFromMemoryDataCB = std::function<void(SceneId)>;
    static void AddAfterBuildNAVFromMemoryData(const void* owner, AfterBuildNAVFromMemoryDataCB handler);
    static void RemoveAfterBuildNAVFromMemoryData(const void* owner);

    /// From the water nearest to `start` to that nearest to `end`; false, with no points, when no way leads there.
    static bool GetNAVPath(SceneId sceneId, const PointValue& start, const PointValue& end, NavigationPath& path);
    /// Whether there is water within `extent` of the position along each axis.
    static bool CheckIsValidPoly(SceneId sceneId, const PointValue& position, float extent);
    /// False when no coast is within the radius.
    static bool FindDistanceToWall(SceneId sceneId, const PointValue& position, float testRadius, float& distance,
                                   PointValue& hitPoint, PointValue& hitNormal);
    /// False over land.
    static bool GetDestPolyHeight(SceneId sceneId, const PointValue& position, float& height);
    /// The water as triangles, as many as fit; answers the number of corners.
    static int BuildNAVMeshDebugInfo(SceneId sceneId, std::span<PointValue> corners);

    /// Answers the agent's index, or -1. The crowd reads and writes `data` in every Update until the agent is removed.
    static int AddCrowdAgent(SceneId sceneId, AgentCrowdData& data, const CrowdParameter& parameter);
    /// Whatever it answers, the crowd no longer knows a record under that index.
    static bool RemoveCrowdAgent(SceneId sceneId, int agentIndex);
    static bool ClearALLCrowdAgents(SceneId sceneId);
    static bool SetCrowdAgentTargetPosition(SceneId sceneId, int agentIndex, const PointValue& target);
    static bool ChangeCrowdAgentSpeedInfo(SceneId sceneId, int agentIndex, float maxSpeed, float maxAcceleration);
    static bool ChangeCrowdAgentLocalAvoidanceFlag(SceneId sceneId, int agentIndex, bool enable);
    static bool GetAgentRunTimeInfo(SceneId sceneId, int agentIndex, AgentRunTimeInfo& info);
    /// Writes the indices of the nearest agents of the last Update, the nearest first, and answers their number.
    static int GetNeighbors(SceneId sceneId, int agentIndex, std::span<int> neighbors);
    /// For the meshes that are built from now on; `index` is an ObstacleAvoidanceType below 8.
    static bool SetupAvoidanceParams(std::uint8_t index, const ObstacleAvoidanceParams& params);

    /// Moves all agents, none faster than its greatest speed, even when it is pushed.
    static bool Update(SceneId sceneId, float deltaTime);
    /// Lets the obstacles that were added or removed take effect.
    static bool PostUpdate(SceneId sceneId, float deltaTime);

    // Both answer the obstacle's id, or -1. The sea is flat, so heights do not count.
    static int AddCylinderObstacle(SceneId sceneId, const PointValue& centre, float radius, float height);
    static int AddAABBObstacle(SceneId sceneId, const PointValue& minimum, const PointValue& maximum);
    static bool RemoveObstacle(SceneId sceneId, int obstacleId);

private:
    // Who stands behind each agent index. It is kept with the scene, so that joining needs no memory.
    friend class GameLogic::CrowdAgent::RecastCrowdAgent;
    using Owner = GameLogic::CrowdAgent::RecastCrowdAgent;
    static void SetOwner(SceneId sceneId, int agentIndex, Owner* owner);
    static Owner* GetOwner(SceneId sceneId, int agentIndex);
    static void ForgetOwners(SceneId sceneId);
};
