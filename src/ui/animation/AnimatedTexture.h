#pragma once

#include <memory>
#include <vector>

#include "engine/object/NameId.h"

namespace Engine {
class Material;
class Texture;
}  // namespace Engine

/// Shows a series of textures on a material, over and over. The owner moves it on in every frame.
class AnimatedTexture {
public:
    struct TextureManagement {
        Engine::NameId _destTextureName;  ///< of the texture that the material's shader reads
        float _FPS = 0;                   ///< textures per second
        std::vector<std::shared_ptr<Engine::Texture>> _targetTextureFrames;
        std::shared_ptr<Engine::Material> _targetMaterial;
    };

    bool Initialize(TextureManagement textures);
    /// The material keeps the texture that it has.
    bool Release();
    /// Goes on by one texture at most.
    void Update();

private:
    void ShowNextFrame();

    TextureManagement _textureManagement;
    std::size_t _frameIndex = 0;
    float _restTime = 0;  ///< until the next texture, in seconds
    bool _isInitialize = false;
};
