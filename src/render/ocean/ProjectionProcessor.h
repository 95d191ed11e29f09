#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/maths/Matrix.h"

namespace Engine {
class Camera;
}

/// Tells where the surface of a sea may be.
class IProjectionProcessor {
public:
    virtual float GetOceanHeight() const = 0;
    /// How far the waves reach above and below it.
    virtual float GetOceaRange() const = 0;

protected:
    ~IProjectionProcessor() = default;
};

/// Works out how a grid of the screen is cast on the sea, so that it covers all water that a camera sees. It is cast
/// from a projector above the camera, which always looks down. Nothing is allocated in a frame.
class ProjectionProcessor {
public:
    ProjectionProcessor() { m_pointList.reserve(12); }

    /// Without one the sea lies at 0, and its range is 1.
    const IProjectionProcessor* TheProjectionProcessor = nullptr;

    /// `projectorVP` takes the water in view to the unit square. The rows of `interpolation` are the square's corners
    /// on the plane y = 0, undivided, from the bottom left against the clock. Without a camera both stay as they are.
    void UpdateProjection(const Engine::Camera* camera, Engine::Matrix& projectorVP, Engine::Matrix& interpolation);

    /// Where the way from a to b meets the plane of the points p with n·p = d; its start does not count.
    static std::optional<Engine::Vector3> SegmentPlaneIntersection(Engine::Vector3 a, Engine::Vector3 b,
                                                                   Engine::Vector3 n, float d);
    /// Where the projector's ray through a corner meets the plane y = 0, undivided.
    static Engine::Vector4 HProject(const Engine::Matrix& ivp, Engine::Vector4 corner);

private:
    void AimProjector(const Engine::Camera& camera);
    void LookAt(Engine::Vector3 position, Engine::Vector3 target, Engine::Vector3 up);
    void CreateRangeMatrix(const Engine::Camera& camera, const Engine::Matrix& projectorVP);
    /// The corners of what the camera's view and the reach of the waves have in common.
    void ListPoints(const Engine::Camera& camera);
    float SeaLevel() const { return TheProjectionProcessor ? TheProjectionProcessor->GetOceanHeight() : 0; }
    float Range() const { return TheProjectionProcessor ? TheProjectionProcessor->GetOceaRange() : 1; }

    /// Projection, view, the range of the view that shows water, and interpolation.
    Engine::Matrix m_projectorP, m_projectorV, m_projectorR, m_projectorI;
    std::array<Engine::Vector3, 8> m_frustumCorners;
    std::vector<Engine::Vector3> m_pointList;
};
