#pragma once

#include "engine/ui/Image.h"

/// Shows sprites one after another in the image beside it. One that falls behind leaves out none of them.
class UISpriteAnimation : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::Image>;
    using Sprites = std::vector<std::shared_ptr<Engine::Sprite>>;

    Engine::Field<Sprites> sprites{this, "sprites"};
    Engine::Field<bool> loop{this, "loop", true};  ///< otherwise it stops at the last sprite
    Engine::Field<int> frameRate{this, "frameRate", 30};

    /// All of them together last a second.
    void ChangeSprites(Sprites newSprites);

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void ShowNext();
    void ShowCurrent();

    Engine::Field<int> frameIndex{this, "frameIndex"};
    float _frameTime = 0;  ///< of one sprite, in seconds
    float _elapsedTime = 0;
};
