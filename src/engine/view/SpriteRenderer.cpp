/*
 * Turns a sprite into a tinted quad, sized by its pixels per unit, with world bounds from the same
 * size.
 */
#include "engine/view/SpriteRenderer.h"

#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(SpriteRenderer);

Bounds SpriteRenderer::WorldBounds() const {
    const Sprite* drawn = sprite.Get().get();
    return ToWorld({{}, drawn ? drawn->rect.size / drawn->pixelsPerUnit : Vector2{1, 1}});
}

void SpriteRenderer::FillShape(RendererShape& shape, const Matrix&) const {
    const Sprite* const drawn = sprite.Get().get();
    if (!drawn || !drawn->texture) return;
    shape.texture = drawn->texture.get();
    shape.placement = ObjectToWorld();
    const Vector2 texel{1 / float(shape.texture->width), 1 / float(shape.texture->height)};
    const Vector2 flip{flipX ? -1.0f : 1.0f, flipY ? -1.0f : 1.0f};
    // A flip mirrors only the place in the texture, so the winding stays: for x from 0 to 64, a
    // flipped left corner reads 32 + -32 * -1 = 64.
    const auto corner = [&](Vector2 side) {
        const Vector2 fromCenter = side * drawn->rect.size / 2;
        return BatchVertex{fromCenter / drawn->pixelsPerUnit, ToPixel(color),
                           (drawn->rect.Center() + fromCenter * flip) * texel};
    };
    for (const float y : {-1.0f, 1.0f}) shape.AddRung(corner({-1, y}), corner({1, y}));
}

}  // namespace Engine
