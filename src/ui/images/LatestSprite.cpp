/*
 * Keeps the wanted callback in a shared pointer, of which a running load has only a weak one. A
 * new Load, Forget or the end of this object drops the callback, and the late sprite goes nowhere.
 */
#include "ui/images/LatestSprite.h"

void LatestSprite::Load(const std::string& path, ImageLoader::SpriteCallback show) {
    Forget();
    auto known = ImageLoader::HadSprite(path);
    // Worked out before `known` is moved away.
    const bool isLoading = !known && !path.empty();
    show(std::move(known));
    if (!isLoading) return;
    _show = std::make_shared<ImageLoader::SpriteCallback>(std::move(show));
    ImageLoader::Load(path, ImageLoader::SpriteCallback::Unowned(
                                [waiting = std::weak_ptr(_show)](std::shared_ptr<Engine::Sprite> sprite) {
                                    // The lock also keeps the callback alive while it runs, even
                                    // if it starts another Load.
                                    if (const auto stillWanted = waiting.lock()) (*stillWanted)(std::move(sprite));
                                }));
}

void LatestSprite::Load(const std::string& path, Engine::Image& image) {
    Load(path, {&image, [&image](std::shared_ptr<Engine::Sprite> sprite) {
                    image.SetEnabled(sprite != nullptr);
                    image.SetSprite(std::move(sprite));
                }});
}
