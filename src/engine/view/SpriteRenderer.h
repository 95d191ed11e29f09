#pragma once

#include "engine/render/Texture.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Draws a sprite in the scene, centred on its object and facing backwards. Without one it counts as a square with
/// sides of one unit.
class SpriteRenderer final : public Renderer {
public:
    Field<std::shared_ptr<Sprite>> sprite{this, "sprite"};
    Field<Color> color{this, "color", Color::White()};
    Field<bool> flipX{this, "flipX"};
    Field<bool> flipY{this, "flipY"};

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
};

}  // namespace Engine
