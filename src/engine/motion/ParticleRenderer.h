#pragma once

#include "engine/template/Template.h"
#include "engine/view/Renderer.h"

namespace Engine {

class ParticleSystem;

/// Shows the particles of the system beside it; can be hidden without stopping them, and then they cost nothing.
///
/// With a model, each particle is a copy of the mesh at its root: `copyPlace` is its place in the world and its size,
/// `copyShape` its height over its width, a number from 0 to 1 of its own, and the part of its life that is over.
/// Without one, each is a square that reaches as far from its place as its size says.
class ParticleRenderer final : public Renderer {
public:
    Field<std::shared_ptr<Template>> model{this, "model"};
    /// A particle is longer by the way of so many seconds: a square along that way, a model upwards.
    Field<float> stretch{this, "stretch"};
    Field<bool> liesFlat{this, "liesFlat"};  ///< as foam does; otherwise squares face the eye
    Field<float> level{this, "level"};       ///< the height in the world at which they lie then

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
    void OnLateFrame() override;

private:
    friend class ParticleSystem;

    Ref<ParticleSystem> _system;
};

}  // namespace Engine
