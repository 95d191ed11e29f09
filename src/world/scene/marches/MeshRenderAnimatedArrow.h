#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

namespace Engine {
class MeshRenderer;
}

/// The line of a march: arrows that run along a flat strip, the same size on one of any length. It stays in its place
/// when its parent moves. All lines share one material.
class MeshRenderAnimatedArrow : public Engine::Component {
public:
    // Repeats of the material's two textures on each unit of length.
    static constexpr float mainTilingScale = 0.25f;
    static constexpr float tilingScale = 4;
    static constexpr float speedScale = 1.5f;

    /// The speed is that of the march, the colour a LineRenderAnimatedArrow::ColorIndex. Does nothing without a mesh
    /// renderer.
    void SetAnimate(Engine::Vector3 startPos, Engine::Vector3 endPos, float speed, int arrowColor);

    void OnFrame() override;

private:
    Engine::Ref<Engine::MeshRenderer> _meshRender;
    Engine::Vector3 anchor;  ///< the middle of the line
};
