#include "engine/view/SpriteRenderer.h"

namespace Engine {

ENGINE_COMPONENT(SpriteRenderer);

Bounds SpriteRenderer::WorldBounds() const {
    const Sprite* drawn = sprite.Get().get();
    return ToWorld({{}, drawn ? drawn->rect.size / drawn->pixelsPerUnit : Vector2{1, 1}});
}

}  // namespace Engine
