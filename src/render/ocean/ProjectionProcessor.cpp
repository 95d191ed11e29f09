/*
 * Finds the part of a projector's view that shows the water a camera sees, and from it the
 * matrices that cast a screen grid on the sea. UpdateProjection runs the steps in a fixed order:
 * AimProjector sets the projector's projection and view, CreateRangeMatrix measures the water in
 * them with the points from ListPoints, and HProject takes the corners of that range down to the
 * water. Results pass on through the matrix members, so a step needs those before it.
 */
#include "render/ocean/ProjectionProcessor.h"

#include <limits>

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"

using Engine::Matrix;
using Engine::Vector3;
using Engine::Vector4;

namespace {

constexpr Vector4 m_quad[] = {{0, 0, 0, 1}, {1, 0, 0, 1}, {1, 1, 0, 1}, {0, 1, 0, 1}};
// The order counts, as m_indices names the corners by place: 0 to 3 lie at depth -1, 4 to 7 at
// depth 1.
constexpr Vector3 m_corners[] = {{-1, -1, -1}, {1, -1, -1}, {1, 1, -1}, {-1, 1, -1},
                                 {-1, -1, 1},  {1, -1, 1},  {1, 1, 1},  {-1, 1, 1}};
constexpr std::pair<std::size_t, std::size_t> m_indices[] = {{0, 1}, {1, 2}, {2, 3}, {3, 0}, {4, 5}, {5, 6},
                                                             {6, 7}, {7, 4}, {0, 4}, {1, 5}, {2, 6}, {3, 7}};

}  // namespace

void ProjectionProcessor::UpdateProjection(const Engine::Camera* camera, Matrix& projectorVP, Matrix& interpolation) {
    HOTFIX(UpdateProjection, camera, projectorVP, interpolation);
    if (!camera) return;
    AimProjector(*camera);
    const Matrix whole = m_projectorP * m_projectorV;
    CreateRangeMatrix(*camera, whole);
    const Matrix toWorld = whole.Inverse() * m_projectorR;
    for (std::size_t i = 0; i < std::size(m_quad); ++i) m_projectorI.rows[i] = HProject(toWorld, m_quad[i]);
    projectorVP = m_projectorR.Inverse() * whole;
    interpolation = m_projectorI;
}

void ProjectionProcessor::AimProjector(const Engine::Camera& camera) {
    HOTFIX(AimProjector, camera);
    constexpr float lift = 10, ahead = 50;
    m_projectorP = camera.Projection();
    const Engine::Transform& eye = camera.GetTransform();
    Vector3 position = eye.Position();
    // Lifts the projector above the waves even for a camera under water: with the sea at 0 and a
    // range of 1, an eye at 3 gives 14, and one at -5 gives 11.
    position.y = std::max(position.y, SeaLevel()) + std::max(0.0f, Range() + lift);
    const Vector3 forward = eye.Forward();
    const Vector3 target{position.x + ahead * forward.x, SeaLevel(), position.z + ahead * forward.z};
    // Looking straight down, the world's up tells no side from another; the camera's own does.
    const bool looksDown = Normalized(position - target).y > 0.9999f && std::abs(forward.y) > 0.9f;
    // From very high up even a level camera passes the first test; the second keeps the world's up
    // for it.
    LookAt(position, target, looksDown ? eye.Up() : Vector3::Up());
}

void ProjectionProcessor::LookAt(Vector3 position, Vector3 target, Vector3 up) {
    HOTFIX(LookAt, position, target, up);
    const Vector3 z = Normalized(position - target), x = Normalized(Cross(up, z)), y = Cross(z, x);
    const auto row = [&](const Vector3& axis) { return Vector4{axis.x, axis.y, axis.z, -Dot(axis, position)}; };
    // Looking along +z with y up, x comes out as (-1, 0, 0); its sign is turned so that the first
    // row points to +x.
    m_projectorV.rows = {row(-x), row(y), row(z), Vector4{0, 0, 0, 1}};
}

void ProjectionProcessor::CreateRangeMatrix(const Engine::Camera& camera, const Matrix& projectorVP) {
    HOTFIX(CreateRangeMatrix, camera, projectorVP);
    ListPoints(camera);
    constexpr float endless = std::numeric_limits<float>::infinity();
    Engine::Vector2 least{endless, endless}, most{-endless, -endless};
    for (const Vector3& point : m_pointList) {
        const Vector3 seen = projectorVP.Point({point.x, SeaLevel(), point.z});
        least = {std::min(least.x, seen.x), std::min(least.y, seen.y)};
        most = {std::max(most.x, seen.x), std::max(most.y, seen.y)};
    }
    // With no water in view the infinities are still there, and must not get into the matrix.
    if (m_pointList.empty()) {
        least = {0, 0};
        most = {1, 1};
    }
    // Takes 0 to the least and 1 to the most: for -0.5 to 0.75 the row holds the scale 1.25 and
    // the offset -0.5.
    m_projectorR.rows[0] = {most.x - least.x, 0, 0, least.x};
    m_projectorR.rows[1] = {0, most.y - least.y, 0, least.y};
}

void ProjectionProcessor::ListPoints(const Engine::Camera& camera) {
    HOTFIX(ListPoints, camera);
    m_pointList.clear();
    // This is the camera's own view, not the projector's: AimProjector has put the camera's
    // projection into m_projectorP.
    const Matrix toWorld = (m_projectorP * camera.WorldToCamera()).Inverse();
    const float top = SeaLevel() + Range(), bottom = SeaLevel() - Range();
    for (std::size_t i = 0; i < m_frustumCorners.size(); ++i) {
        const Vector3& corner = m_frustumCorners[i] = toWorld.Point(m_corners[i]);
        if (corner.y >= bottom && corner.y <= top) m_pointList.push_back(corner);
    }
    for (const auto& [from, to] : m_indices)
        for (const float height : {top, bottom})
            if (const auto hit =
                    SegmentPlaneIntersection(m_frustumCorners[from], m_frustumCorners[to], Vector3::Up(), height))
                m_pointList.push_back(*hit);
}

std::optional<Vector3> ProjectionProcessor::SegmentPlaneIntersection(Vector3 a, Vector3 b, Vector3 n, float d) {
    HOTFIX_STATIC(ProjectionProcessor, SegmentPlaneIntersection, a, b, n, d);
    const Vector3 way = b - a;
    const float along = Dot(n, way);
    if (along == 0) return std::nullopt;
    // With a at height 3, b at -1 and the plane at 1, t is -2 / -4 = 0.5. ListPoints loses nothing
    // when t is 0, as it has already listed a corner that lies on a plane.
    const float t = (d - Dot(n, a)) / along;
    return t > 0 && t <= 1 ? std::optional(a + t * way) : std::nullopt;
}

Vector4 ProjectionProcessor::HProject(const Matrix& ivp, Vector4 corner) {
    HOTFIX_STATIC(ProjectionProcessor, HProject, ivp, corner);
    const Vector4 a = ivp * Vector4{corner.x, corner.y, -1, corner.w},
                  b = ivp * Vector4{corner.x, corner.y, 1, corner.w};
    // A height of 0 stays 0 whatever it is divided by, so the undivided heights will do: 3 and -1
    // give t = 0.75. They must differ.
    const float t = -a.y / (b.y - a.y);
    return {Engine::Mix(a.x, b.x, t), 0, Engine::Mix(a.z, b.z, t), Engine::Mix(a.w, b.w, t)};
}
