#pragma once

#include <cstdint>

#include "engine/view/SpriteRenderer.h"

/// Shows its sprites one after the other in the sprite renderer on the same object.
class SpriteAnimation : public Engine::Component {
public:
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> sprites{this, "sprites"};
    Engine::Field<bool> loop{this, "loop", true};                  ///< otherwise the last sprite stays
    Engine::Field<std::int32_t> frameRate{this, "frameRate", 30};  ///< sprites per second
    Engine::Field<std::int32_t> frameIndex{this, "frameIndex"};    ///< of the sprite that is shown

    void OnStart() override;
    /// Goes on by one sprite at most.
    void OnFrame() override;

private:
    void ShowSprite();

    Engine::Ref<Engine::SpriteRenderer> _spriteRenderer;
    float _frameTime = 0;
    float _elapsedTime = 0;
};
