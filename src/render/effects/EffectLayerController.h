#pragma once

#include "engine/template/Field.h"
#include "ui/windows/IEffectLayers.h"

namespace Engine {
class ParticleRenderer;
}

/// Keeps the particles of an effect in a window above or below the window's other content.
class EffectLayerController : public Engine::Component, public Utility::UI::IEffectLayers {
public:
    struct LayerGroup : Engine::Record {
        Engine::Field<int> Layer{this, "Layer"};  ///< how far above the window's sorting order they are drawn
        Engine::FieldList<Engine::ParticleRenderer> ParticleSystems{this, "ParticleSystems"};

        void AddLayer(int order);
        bool IsInGroup(const Engine::ParticleRenderer& renderer) const;
        void Remove(const Engine::ParticleRenderer& renderer);
    };

    Engine::FieldList<LayerGroup> LayerGroupList{this, "LayerGroupList"};

    void AddLayer(int order) override;
    /// Puts it into the group of its present sorting order, and into no other.
    void AddParticleSystemRenderer(Engine::ParticleRenderer& renderer);
};
