#include "engine/assets/AssetReaders.h"
#include "engine/render/Picture.h"

namespace Engine {
namespace {

std::shared_ptr<Asset> ReadTexture(const AssetFile& file) {
    return DecodePicture(file.content);
}

/// The whole picture; it shares its texture with those who load the same file as one.
std::shared_ptr<Asset> ReadSprite(const AssetFile& file) {
    const auto sprite = std::make_shared<Sprite>();
    sprite->texture = file.Load<Texture>(file.path);
    sprite->rect.size = {float(sprite->texture->width), float(sprite->texture->height)};
    return sprite;
}

const std::initializer_list<std::string_view> Pictures{".png", ".jpg", ".jpeg", ".tga"};
[[maybe_unused]] const bool textures = AssetReaders::Add<Texture>(Pictures, &ReadTexture);
[[maybe_unused]] const bool sprites = AssetReaders::Add<Sprite>(Pictures, &ReadSprite);

}  // namespace
}  // namespace Engine
