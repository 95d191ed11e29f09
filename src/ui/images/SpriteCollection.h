#pragma once

#include "engine/ui/Image.h"

/// Shows one of its sprites in an image.
class SpriteCollection : public Engine::Component {
public:
    /// With `fit` the image takes the size of the sprite. A number without a sprite changes nothing.
    void ChangeSprite(int index, bool fit);

private:
    Engine::Field<Engine::Image> MainImage{this, "MainImage"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> Sprites{this, "Sprites"};
};
