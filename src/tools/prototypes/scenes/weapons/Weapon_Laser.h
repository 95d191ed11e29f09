#pragma once

#include "engine/motion/ParticleSystem.h"
#include "engine/view/LineRenderer.h"
#include "render/devtools/Weapon_Base.h"

/// Fires beams. Each weapon charges while its beam is out of sight.
class Weapon_Laser : public Weapon_Base {
public:
    // They hold from the next shot, or the end of the beam that is shown.
    bool EnableLineRender() const { return _enableLineRender; }
    void SetEnableLineRender(bool enable) { _enableLineRender = enable; }
    /// The charging effect.
    bool EableAggregateEffect() const { return _enableAggregateEffect; }
    void SetEableAggregateEffect(bool enable) { _enableAggregateEffect = enable; }

    void OnFrame() override;

protected:
    void ProcessAfterStart() override;
    void ProcessReset(int index) override;

private:
    struct LineRenderInfo {
        float _restShowTime = -1;  ///< in seconds; below 0 while there is no beam
        Engine::Ref<Engine::LineRenderer> _targetLineRender;
        Engine::Ref<Engine::SceneObject> _aggregateEffect;
        Engine::Ref<Engine::Transform> _aggregateTransform;
        Engine::Ref<Engine::ParticleSystem> _aggregateParticleSystem;
        Engine::Ref<Engine::SceneObject> _hitEffect;
        Engine::Ref<Engine::Transform> _hitTransform;
        Engine::Ref<Engine::ParticleSystem> _hitParticleSystem;
    };

    std::vector<LineRenderInfo> _lineRenders;
    /// The part of the interval in which the beam is seen.
    Engine::Field<float> _keepRatio{this, "_keepRatio", 0.6f};
    Engine::Field<bool> _enableLineRender{this, "_enableLineRender", true};
    Engine::Field<bool> _enableAggregateEffect{this, "_enableAggregateEffect", true};
    Engine::Field<std::shared_ptr<Engine::Template>> _aggregateEffect{this, "_aggregateEffect"};
};
