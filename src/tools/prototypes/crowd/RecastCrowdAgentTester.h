#pragma once

#include "battle/navigation/AgentCrowdData.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "tools/prototypes/crowd/BehaviorProcessor.h"
#include "tools/prototypes/crowd/IBehaviorInterface.h"

/// An agent of a crowd, which leads it to a slot. Whoever makes one sets the properties before it starts, and calls
/// ProcessUpdate after each step of the crowd.
class RecastCrowdAgentTester : public Engine::Component, public CrowdBehavior::IBehaviorInterface {
public:
    std::uint32_t SceneID = 0;  ///< of the navigation mesh
    Engine::Ref<Engine::Transform> TargetTransform;

    void SetStartPosition(const Engine::Vector3& position) { _startPosition = position; }
    /// Sends the agent to where its slot is now.
    void UpdateTargetTransform();
    /// Puts the object where the crowd has led the agent.
    void ProcessUpdate();
    /// Keeps the velocity's length within `maxValue`.
    static void TruncateScale(Engine::Vector3& velocity, float maxValue);

    Engine::Vector3 GetTargetPosition() const override;
    Engine::Vector3 GetSelfPosition() const override { return GetTransform().Position(); }
    Engine::Vector3 GetSelfDirection() const override { return GetTransform().Forward(); }
    void SetDestPosition(const Engine::Vector3& destPosition) override;
    void SetSelfDirection(const Engine::Vector3& selfDirection) override;
    void DrawDebugSphere(const Engine::Vector3& center, float radius, const Engine::Color& drawColor) override;
    std::uint32_t GetSceneID() const override { return SceneID; }
    float GetAgentCrowdRadius() const override { return _radius; }

    void OnStart() override;
    void OnDestroyed() override;

private:
    /// Of the object's mesh at its largest.
    float FindRadius() const;

    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 140};
    Engine::Field<float> _maxAcceleration{this, "_maxAcceleration", 320};
    Engine::Field<float> _fNeighborQueryRadiusRatio{this, "_fNeighborQueryRadiusRatio", 1.2f};
    Engine::Field<float> _fNeighborSeparationWeight{this, "_fNeighborSeparationWeight", 2};

    AgentCrowdData _agentData;  ///< the crowd keeps its address
    int _iAgentIndex = -1;      ///< in the crowd; -1 outside
    float _radius = 1;
    Engine::Vector3 _startPosition;
    CrowdBehavior::BehaviorProcessor _behaviorProcessor;
};
