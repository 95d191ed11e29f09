/*
 * Gives an image a sprite and a size that covers the screen, counted as 1920 units wide whatever
 * its pixels. OnStart does so for the sprite already there, unless SetSprite came first.
 */
#include "ui/images/ImageResizer.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "ui/images/SizeToCover.h"

ENGINE_COMPONENT(ImageResizer);

void ImageResizer::OnStart() {
    HOTFIX(OnStart);
    if (!_initialized) SetSprite(NowSprite());
}

void ImageResizer::SetSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetSprite, sprite);
    if (!sprite) return;
    _initialized = true;
    Engine::Image& image = *Get<Engine::Image>();
    image.SetSprite(sprite);
    constexpr float width = 1920;
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    // A screen of 2400 by 1080 pixels becomes 1920 by 864; a sprite of 1920 by 1080 then stays
    // 1920 by 1080 and goes beyond it in height.
    const Engine::Vector2 area{width, float(screen.height) * width / float(screen.width)};
    const Engine::Vector2 size = sprite->rect.size;
    // A sprite made for this screen keeps the size that the template gives it.
    if (size.x / size.y != area.x / area.y) image.GetRect().SetSizeDelta(SizeToCover(size, area));
}
