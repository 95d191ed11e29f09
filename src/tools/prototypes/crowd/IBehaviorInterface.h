#pragma once

#include <cstdint>

#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace CrowdBehavior {

/// All that a behaviour knows of its agent, and does with it.
class IBehaviorInterface {
public:
    /// Where the agent is sent in the end.
    virtual Engine::Vector3 GetTargetPosition() const = 0;
    virtual Engine::Vector3 GetSelfPosition() const = 0;
    virtual Engine::Vector3 GetSelfDirection() const = 0;
    /// Where the crowd leads the agent next.
    virtual void SetDestPosition(const Engine::Vector3& destPosition) = 0;
    virtual void SetSelfDirection(const Engine::Vector3& selfDirection) = 0;
    /// For one frame.
    virtual void DrawDebugSphere(const Engine::Vector3& center, float radius, const Engine::Color& drawColor) = 0;
    /// Of the navigation mesh.
    virtual std::uint32_t GetSceneID() const = 0;
    virtual float GetAgentCrowdRadius() const = 0;

protected:
    ~IBehaviorInterface() = default;
};

}  // namespace CrowdBehavior
