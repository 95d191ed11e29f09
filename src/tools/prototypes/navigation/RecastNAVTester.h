#pragma once

#include <deque>

#include "engine/maths/Vector.h"
#include "engine/template/Field.h"

/// Sails its object to where the ground is clicked, corner by corner and at an even pace. The navigation mesh is the
/// built-in file that bears the name of the scene; without one the clicks do nothing.
class RecastNAVTester : public Engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// False when no way leads there, and nothing moves in this frame.
    bool FindPath(const Engine::Vector3& target);
    /// Begins the next leg, or ends the way.
    void ProcessNextPoint();
    void ProcessMovement();
    /// In the plane.
    void FacePoint2D(const Engine::Vector3& Point);

    Engine::Field<float> _moveSpeed{this, "_moveSpeed", 1};  ///< units per second; at least SlowestSpeed counts

    static constexpr float SlowestSpeed = 0.01f;
    static constexpr std::uint32_t _sceneID = 0;
    bool _hasMesh = false;
    std::deque<Engine::Vector3> _pathPoints;  ///< still to be reached
    // The present leg.
    Engine::Vector3 _startPoint, _destPoint;
    float _pathDistance = 0;
    float _moveTime = 0;             ///< in seconds
    float _followPathRestTime = -1;  ///< in seconds; negative at rest
};
