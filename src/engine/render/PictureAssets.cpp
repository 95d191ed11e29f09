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

[[maybe_unused]] const bool readsPictures =
    AssetReaders::Add<Texture>({".png", ".jpg", ".jpeg", ".tga"}, &ReadTexture) &&
    AssetReaders::Add<Sprite>({".png", ".jpg", ".jpeg", ".tga"}, &ReadSprite);

}  // namespace

}  // namespace Engine
