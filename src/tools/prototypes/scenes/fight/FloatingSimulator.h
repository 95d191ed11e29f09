#pragma once

#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShipAI.h"

/// Two ships of the show: one that lies still, and one that sails at it and has to keep clear.
class FloatingSimulator : public Engine::Component, public AISystem::IRVOParameter, public IShipDisplay {
public:
    /// Places a ship, so much higher than its place. Null when the template is no ship of the show.
    AISystem::ShipAI* BuildDestSceneObject(const std::shared_ptr<Engine::Template>& ship, bool isEnemy,
                                           const Engine::Transform& targetTransform, float offestHeight);

    float GetNeighborDistance() const override { return _neighborDistance; }
    int GetMaxNeighbors() const override { return _maxNeighbors; }
    float GetTimeHorizon() const override { return _timeHorizon; }

    void PlayBrokenEffect(const Engine::Vector3&, const Engine::Quaternion&, float) override {}
    bool IsEnableBurnEffectToggle() const override { return true; }

    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    Engine::Field<std::shared_ptr<Engine::Template>> _attackerTemplate{this, "_attackerTemplate"};
    Engine::Field<std::shared_ptr<Engine::Template>> _obscaleTemplate{this, "_obscaleTemplate"};
    Engine::Field<Engine::Transform> _rootTransform{this, "_rootTransform"};
    Engine::Field<Engine::Transform> _attackerTransform{this, "_attackerTransform"};
    Engine::Field<Engine::Transform> _obscaleTransform{this, "_obscaleTransform"};
    /// Marks where the attacker sails.
    Engine::Field<bool> _drawDebugInfo{this, "_drawDebugInfo"};
    Engine::Field<float> _neighborDistance{this, "_neighborDistance", 600};
    Engine::Field<int> _maxNeighbors{this, "_maxNeighbors", 10};
    Engine::Field<float> _timeHorizon{this, "_timeHorizon", 10};
    Engine::Ref<AISystem::ShipAI> _attackAI;
    Engine::Ref<AISystem::ShipAI> _obscaleAI;
};
