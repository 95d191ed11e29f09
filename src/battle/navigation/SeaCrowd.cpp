#include "battle/navigation/SeaCrowd.h"

#include <algorithm>
#include <bit>
#include <new>

namespace {

/// The crowd finds neighbours by cells of three times this size, which suit agents that are no wider than one.
constexpr float UsualRadius = 1.5f;
/// The crowd adds the weight to a velocity, so with those of ships as they are no fleet would leave its place.
constexpr float SeparationWeightPerSpeed = 30;
constexpr unsigned char AvoidanceFlags = DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_SEPARATION;

/// NaN gives the least.
float Limited(float value, float least, float most) {
    return value > least ? std::min(value, most) : least;
}

void SetSpeedLimits(dtCrowdAgentParams& params, float maxSpeed, float maxAcceleration) {
    params.maxSpeed = Limited(maxSpeed, 0, 1e3f);
    params.maxAcceleration = Limited(maxAcceleration, 0, 1e5f);
}

}  // namespace

SeaCrowd::SeaCrowd(SeaMesh& mesh) : _mesh(mesh) {
    if (!_crowd.init(MostAgents, UsualRadius, &mesh.Polygons())) throw std::bad_alloc();
    _records.reserve(MostAgents);
}

void SeaCrowd::SetAvoidance(int type, const ObstacleAvoidanceParams& avoidance) {
    const auto params = std::bit_cast<dtObstacleAvoidanceParams>(avoidance);
    _crowd.setObstacleAvoidanceParams(type, &params);
}

dtCrowdAgent* SeaCrowd::Find(int index) {
    return index >= 0 && index < std::ssize(_records) && _records[index] ? _crowd.getEditableAgent(index) : nullptr;
}

int SeaCrowd::Add(AgentCrowdData& record, const CrowdParameter& parameter) {
    const std::optional<SeaMesh::Place> place = _mesh.NearestWater(record.Position);
    if (!place || parameter.ObstacleAvoidanceType >= DT_CROWD_MAX_OBSTAVOIDANCE_PARAMS) return -1;
    dtCrowdAgentParams params{};
    params.radius = Limited(parameter.Radius, 0.01f, 16);
    params.height = Limited(parameter.Height, 0.01f, 16);
    SetSpeedLimits(params, parameter.MaxSpeed, parameter.MaxAcceleration);
    // The crowd looks at only the first 32 agents of the range that it comes across. In a dense fleet a wider range
    // would miss the nearest, and ships would sail through each other.
    params.collisionQueryRange = Limited(parameter.NeighborQueryRange, 0.01f, params.radius * 2 + 3);
    params.pathOptimizationRange = params.radius * 30;
    const float separationWeight = Limited(parameter.NeighborSeparationWeight, 0, 1e3f) / SeparationWeightPerSpeed;
    params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
    params.obstacleAvoidanceType = parameter.ObstacleAvoidanceType;

    const int index = _crowd.addAgent(&place->point.x, &params);
    if (index < 0) return -1;
    if (index == std::ssize(_records)) _records.emplace_back();
    _records[index] = &record;
    _separationWeights[index] = separationWeight;
    SetLocalAvoidance(index, parameter.EnableLocalAvoidance != 0);
    return index;
}

bool SeaCrowd::Remove(int index) {
    if (!Find(index)) return false;
    _crowd.removeAgent(index);
    _records[index] = nullptr;
    while (!_records.empty() && !_records.back()) _records.pop_back();
    return true;
}

void SeaCrowd::Clear() {
    while (!_records.empty()) Remove(int(_records.size()) - 1);
}

bool SeaCrowd::SetTarget(int index, const PointValue& target) {
    if (!Find(index)) return false;
    const std::optional<SeaMesh::Place> place = _mesh.NearestWater(target);
    return place && _crowd.requestMoveTarget(index, place->polygon, &place->point.x);
}

bool SeaCrowd::SetSpeed(int index, float maxSpeed, float maxAcceleration) {
    dtCrowdAgent* const agent = Find(index);
    if (agent) SetSpeedLimits(agent->params, maxSpeed, maxAcceleration);
    return agent;
}

bool SeaCrowd::SetLocalAvoidance(int index, bool enable) {
    dtCrowdAgent* const agent = Find(index);
    if (agent)
        agent->params.updateFlags = (agent->params.updateFlags & ~AvoidanceFlags) | (enable ? AvoidanceFlags : 0);
    return agent;
}

bool SeaCrowd::Describe(int index, AgentRunTimeInfo& info) {
    const dtCrowdAgent* const agent = Find(index);
    if (agent)
        info = {PointValue::At(agent->npos), PointValue::At(agent->disp), PointValue::At(agent->dvel),
                PointValue::At(agent->nvel), PointValue::At(agent->vel)};
    return agent;
}

int SeaCrowd::Neighbours(int index, std::span<int> found) {
    const dtCrowdAgent* const agent = Find(index);
    if (!agent) return 0;
    std::size_t count = 0;
    for (const dtCrowdNeighbour& neighbour : std::span(agent->neis, std::size_t(agent->nneis)))
        if (count < found.size() && Find(neighbour.idx)) found[count++] = neighbour.idx;
    return int(count);
}

void SeaCrowd::PutOnWater(int index, const PointValue& point) {
    const std::optional<SeaMesh::Place> place = _mesh.NearestWater(point);
    if (!place) return;
    dtCrowdAgent& agent = *_crowd.getEditableAgent(index);
    std::copy_n(&place->point.x, 3, agent.npos);
    agent.corridor.reset(place->polygon, agent.npos);
    agent.boundary.reset();
    agent.state = DT_CROWDAGENT_STATE_WALKING;
    if (agent.targetState != DT_CROWDAGENT_TARGET_NONE) SetTarget(index, PointValue::At(agent.targetPos));
}

// An agent brakes before its target. If its neighbours went on pushing as hard, it would stand still just short of it,
// often at a corner with all of its way ahead.
void SeaCrowd::EaseSeparation(int index) {
    dtCrowdAgent& agent = *_crowd.getEditableAgent(index);
    const float dx = agent.targetPos[0] - agent.npos[0], dz = agent.targetPos[2] - agent.npos[2];
    const bool brakes = agent.targetState != DT_CROWDAGENT_TARGET_NONE;
    const float share = brakes ? std::min(std::sqrt(dx * dx + dz * dz) / (agent.params.radius * 2), 1.0f) : 1;
    agent.params.separationWeight = _separationWeights[index] * share;
}

// The crowd pushes overlapping agents apart at any speed. A ship follows its agent no faster than that may sail, so it
// would fall behind for good and never come near enough to the corner at which its agent waits.
void SeaCrowd::LimitMovement(dtCrowdAgent& agent, const PointValue& from, float deltaTime) {
    const float dx = agent.npos[0] - from.x, dz = agent.npos[2] - from.z;
    const float moved = std::sqrt(dx * dx + dz * dz), allowed = agent.params.maxSpeed * deltaTime;
    if (moved <= allowed || agent.state != DT_CROWDAGENT_STATE_WALKING) return;
    const float share = allowed / moved, reached[] = {from.x + dx * share, 0, from.z + dz * share};
    agent.corridor.movePosition(reached, &_mesh.Query(), _crowd.getFilter(0));
    std::copy_n(agent.corridor.getPos(), 3, agent.npos);
}

void SeaCrowd::Step(float deltaTime) {
    if (_records.empty() || !(deltaTime > 0)) return;
    deltaTime = std::min(deltaTime, 60.0f);
    for (int index = 0; index < std::ssize(_records); ++index) {
        const dtCrowdAgent* const agent = Find(index);
        if (!agent) continue;
        PointValue& written = _records[index]->Position;
        // Polygons change with the obstacles, and the crowd would give up on an agent that a wide one has come to stand
        // on.
        if (written.x != agent->npos[0] || written.z != agent->npos[2] ||
            !_mesh.Polygons().isValidPolyRef(agent->corridor.getFirstPoly()))
            PutOnWater(index, written);
        written = PointValue::At(agent->npos);
        EaseSeparation(index);
    }
    _crowd.update(deltaTime, nullptr);
    for (int index = 0; index < std::ssize(_records); ++index) {
        dtCrowdAgent* const agent = Find(index);
        if (!agent) continue;
        AgentCrowdData& record = *_records[index];
        LimitMovement(*agent, record.Position, deltaTime);
        const float speed = std::sqrt(agent->vel[0] * agent->vel[0] + agent->vel[2] * agent->vel[2]);
        record = {PointValue::At(agent->npos), PointValue::At(agent->nvel),
                  agent->params.maxSpeed > 0 ? speed / agent->params.maxSpeed : 0, agent->state};
    }
}
