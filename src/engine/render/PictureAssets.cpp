/*
 * Registers readers that make textures, sprites and strips of frames from picture files.
 * ReadTexture decodes the bytes, while ReadSprite and ReadStrip load the Texture of the same path
 * and wrap it. Registration happens while static variables are initialised.
 */
#include <charconv>

#include "engine/assets/AssetCollection.h"
#include "engine/assets/AssetReaders.h"
#include "engine/render/Picture.h"

namespace Engine {

namespace {

std::shared_ptr<Asset> ReadTexture(const AssetFile& file) {
    return DecodePicture(file.content);
}

/// The whole picture, which others may load as a texture.
std::shared_ptr<Asset> ReadSprite(const AssetFile& file) {
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = file.Load<Texture>(file.path);
    if (!sprite->texture) return nullptr;
    sprite->rect = {{0, 0}, {float(sprite->texture->width), float(sprite->texture->height)}};
    return sprite;
}

/// A picture of square frames side by side, whose sprites are named by number: "Ship.png#0".
class PictureStrip final : public AssetCollection {
public:
    explicit PictureStrip(std::shared_ptr<Texture> texture) : _texture(std::move(texture)) {}

    std::shared_ptr<Asset> Find(std::string_view member) override {
        int frame = -1;
        const char* const end = member.data() + member.size();
        // The number must fill the whole member, so "1x" is refused. An empty or overflowing one
        // gets past this line but leaves frame at -1, which the next check refuses.
        if (std::from_chars(member.data(), end, frame).ptr != end) return nullptr;
        // A picture of 256 by 64 has frames 0 to 3; a remainder narrower than a frame is not
        // counted.
        if (frame < 0 || frame >= _texture->width / _texture->height) return nullptr;
        const auto side = float(_texture->height);
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name + "#" + std::string(member);
        // Sprites share the strip's texture and differ only in their rect.
        sprite->texture = _texture;
        sprite->rect = {{side * float(frame), 0}, {side, side}};
        return sprite;
    }

private:
    std::shared_ptr<Texture> _texture;
};

std::shared_ptr<Asset> ReadStrip(const AssetFile& file) {
    const auto texture = file.Load<Texture>(file.path);
    return texture ? std::make_shared<PictureStrip>(texture) : nullptr;
}

[[maybe_unused]] const bool readsPictures = AssetReaders::Add<Texture>({".png", ".jpg", ".jpeg"}, &ReadTexture) &&
                                            AssetReaders::Add<Sprite>({".png", ".jpg", ".jpeg"}, &ReadSprite) &&
                                            AssetReaders::Add<AssetCollection>({".png"}, &ReadStrip);

}  // namespace

}  // namespace Engine
