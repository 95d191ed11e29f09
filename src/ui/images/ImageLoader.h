#pragma once

#include "core/memory/RefCountedObject.h"
#include "engine/ui/Image.h"

/// Shows sprites by path in images. Sprites stay in memory from their first use on.
///
/// An image is hidden while its sprite loads, and stays so when there is none. It shows what was asked for last.
class ImageLoader : public Utility::MemoryManagement::RefCountedObject<ImageLoader> {
public:
    using SpriteCallback = Engine::Callback<void(std::shared_ptr<Engine::Sprite>)>;

    static void Load(const std::string& path, Engine::Image* image);
    /// Tells whether there was such a sprite. Silent for an image that shows the sprite already.
    static void Load(const std::string& path, Engine::Image* image, Engine::Callback<void(bool)> loadComplete);
    /// Hands over the sprite; silent when there is none.
    static void Load(const std::string& path, SpriteCallback loadCompleteAdnInvokeSprite);
    /// By a row of the icon table. An unknown id leaves the image as it is.
    static void LoadByIconResourceId(int resId, Engine::Image* image);

    /// Forgets all sprites.
    static void Flush();
    /// The sprite if it is in memory, or null.
    static std::shared_ptr<Engine::Sprite> HadSprite(const std::string& path);

private:
    static void LoadInto(const std::string& path, Engine::Image& image, Engine::Callback<void(bool)> loadComplete);
    static void StartLoad(const std::string& path, Engine::Image* image, Engine::Callback<void(bool)> loadComplete,
                          SpriteCallback loadCompleteAdnInvokeSprite);
    void OnLoaded(const std::string& path, std::shared_ptr<Engine::Sprite> sprite);

    Engine::Ref<Engine::Image> _image;
    Engine::Callback<void(bool)> _loadComplete;
    SpriteCallback _loadCompleteAdnInvokeSprite;
};
