#include "battle/views/display/CrowdSimulator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "battle/views/display/ShipAI.h"

namespace AISystem {
namespace {

using Engine::Vector2;

/// The velocities on one side of a line; the normal, of length 1, points to them.
struct HalfPlane {
    Vector2 point, normal;

    /// Below 0 outside.
    float Depth(Vector2 velocity) const { return Dot(velocity - point, normal); }
};

constexpr float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

/// The velocities with which an agent does its half to pass another one. `isFirst` tells two in the same place apart.
HalfPlane VelocitiesThatPass(const CrowdAgent& agent, const CrowdAgent& other, bool isFirst) {
    constexpr float SecondsToPart = 0.5f;  // those that overlap
    const Vector2 way = other.position - agent.position, velocity = agent.velocity - other.velocity;
    const float distance = Length(way), reach = agent.radius + other.radius;
    const bool overlap = distance <= reach;
    const float seconds = overlap ? SecondsToPart : std::max(agent.timeHorizon, SecondsToPart);

    // They meet within this time if their relative velocity lies in a cone whose tip is rounded off by a circle.
    const Vector2 fromCircle = velocity - way / seconds;
    const float along = Dot(fromCircle, way);
    Vector2 normal;
    float lack;  // from the relative velocity to the edge of the cone
    if (overlap || (along < 0 && along * along > reach * reach * Dot(fromCircle, fromCircle))) {
        normal = Normalized(fromCircle);
        if (normal == Vector2()) normal = Normalized(-way);
        if (normal == Vector2()) normal = {isFirst ? 1.0f : -1.0f, 0};
        lack = reach / seconds - Dot(fromCircle, normal);
    } else {
        const Vector2 ahead = way / distance;
        const float side = Cross(way, fromCircle) > 0 ? 1.0f : -1.0f;
        const float sine = side * reach / distance, cosine = std::sqrt(1 - sine * sine);
        const Vector2 edge{ahead.x * cosine - ahead.y * sine, ahead.x * sine + ahead.y * cosine};
        normal = Vector2{-edge.y, edge.x} * side;
        lack = -Dot(velocity, normal);
    }
    return {agent.velocity + normal * (lack / 2), normal};
}

/// Within the speed limit and all half planes, the velocity nearest to `best` or, if `goesFar`, farthest along it.
/// Answers how many half planes hold; from the first that doesn't the rest is not looked at.
std::size_t Choose(std::span<const HalfPlane> planes, float maxSpeed, Vector2 best, bool goesFar, Vector2& chosen) {
    chosen = goesFar || Length(best) > maxSpeed ? Normalized(best) * maxSpeed : best;
    for (std::size_t i = 0; i < planes.size(); ++i) {
        if (planes[i].Depth(chosen) >= 0) continue;
        // The answer now lies on the edge of this half plane, between the ends that the others and the limit leave.
        const auto& [point, normal] = planes[i];
        const Vector2 edge{normal.y, -normal.x};
        const float middle = -Dot(point, edge), room = middle * middle + maxSpeed * maxSpeed - Dot(point, point);
        if (room < 0) return i;
        float low = middle - std::sqrt(room), high = middle + std::sqrt(room);
        for (const HalfPlane& other : planes.first(i)) {
            const float slope = Dot(edge, other.normal), lack = -other.Depth(point);
            if (std::abs(slope) < 1e-5f) {
                if (lack > 0) return i;
            } else if (slope > 0) {
                low = std::max(low, lack / slope);
            } else {
                high = std::min(high, lack / slope);
            }
            if (low > high) return i;
        }
        const float wish = goesFar ? Dot(best, edge) * std::numeric_limits<float>::max() : Dot(best - point, edge);
        chosen = point + edge * std::clamp(wish, low, high);
    }
    return planes.size();
}

/// Where no velocity passes everybody, the one that cuts the worst case shortest.
void ChooseLeastBad(std::span<const HalfPlane> planes, std::size_t held, float maxSpeed, Vector2& chosen) {
    float worst = 0;
    std::vector<HalfPlane> bounds;
    for (std::size_t i = held; i < planes.size(); ++i) {
        const HalfPlane& plane = planes[i];
        if (-plane.Depth(chosen) <= worst) continue;
        // The others must not become worse than this one.
        bounds.clear();
        for (const HalfPlane& other : planes.first(i)) {
            const Vector2 between = other.normal - plane.normal;
            const float length = Length(between);
            if (length < 1e-4f) continue;
            const Vector2 normal = between / length;
            const float offset = (Dot(other.point, other.normal) - Dot(plane.point, plane.normal)) / length;
            bounds.push_back({normal * offset, normal});
        }
        Vector2 better;
        // Only rounding can leave it without an answer.
        if (Choose(bounds, maxSpeed, plane.normal, true, better) == bounds.size()) chosen = better;
        worst = -plane.Depth(chosen);
    }
}

}  // namespace

std::shared_ptr<CrowdAgent> CrowdSimulator::AddAgent(CrowdAgent agent) {
    return _agents.emplace_back(std::make_shared<CrowdAgent>(std::move(agent)));
}

std::size_t CrowdSimulator::AgentCount() const {
    return std::size_t(std::ranges::count_if(_agents, [](const auto& agent) { return agent.use_count() > 1; }));
}

void CrowdSimulator::Step(float seconds) {
    std::erase_if(_agents, [](const auto& agent) { return agent.use_count() == 1; });
    if (seconds <= 0) return;
    FindPlaces();
    _velocities.clear();
    std::vector<HalfPlane> planes;
    for (const auto& agent : _agents) {
        FindNeighbours(*agent);
        planes.clear();
        for (const Neighbour& neighbour : _neighbours)
            planes.push_back(VelocitiesThatPass(*agent, *neighbour.agent, std::less<>()(agent.get(), neighbour.agent)));
        Vector2 velocity;
        const std::size_t held = Choose(planes, agent->maxSpeed, agent->preferredVelocity, false, velocity);
        if (held < planes.size()) ChooseLeastBad(planes, held, agent->maxSpeed, velocity);
        _velocities.push_back(velocity);
    }
    for (std::size_t i = 0; i < _agents.size(); ++i) {
        _agents[i]->velocity = _velocities[i];
        _agents[i]->position += _velocities[i] * seconds;
    }
}

void CrowdSimulator::FindPlaces() {
    _cellSize = 1;
    for (const auto& agent : _agents) _cellSize = std::max(_cellSize, agent->neighborDistance);
    _places.clear();
    for (const auto& agent : _agents)
        _places.push_back(
            {std::floor(agent->position.y / _cellSize), std::floor(agent->position.x / _cellSize), agent.get()});
    std::ranges::sort(_places, {}, [](const Place& place) { return std::pair(place.row, place.column); });
}

void CrowdSimulator::FindNeighbours(const CrowdAgent& agent) {
    _neighbours.clear();
    const float row = std::floor(agent.position.y / _cellSize), column = std::floor(agent.position.x / _cellSize);
    for (const float nearRow : {row - 1, row, row + 1}) {
        auto place = std::ranges::lower_bound(_places, std::pair(nearRow, column - 1), {},
                                              [](const Place& found) { return std::pair(found.row, found.column); });
        for (; place != _places.end() && place->row == nearRow && place->column <= column + 1; ++place) {
            const CrowdAgent& other = *place->agent;
            const Vector2 way = other.position - agent.position;
            if (&other == &agent || Dot(way, way) >= agent.neighborDistance * agent.neighborDistance) continue;
            if (agent.owner && other.owner && !agent.owner->IsNeedProcessCollision(*other.owner)) continue;
            _neighbours.push_back({Dot(way, way), &other});
        }
    }
    const std::size_t most = std::size_t(std::max(agent.maxNeighbors, 0));
    std::ranges::sort(_neighbours, {}, &Neighbour::squaredDistance);
    if (_neighbours.size() > most) _neighbours.resize(most);
}

}  // namespace AISystem
