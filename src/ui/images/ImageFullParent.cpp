/*
 * Gives an image a sprite and the size at which it covers its parent. OnStart does this for the
 * sprite already there, unless SetSprite came first.
 */
#include "ui/images/ImageFullParent.h"

#include "engine/script/Hotfix.h"
#include "ui/images/SizeToCover.h"

ENGINE_COMPONENT(ImageFullParent);

void ImageFullParent::OnStart() {
    HOTFIX(OnStart);
    if (!_initialized) SetSprite(NowSprite());
}

void ImageFullParent::SetSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetSprite, sprite);
    if (!sprite) return;
    // Not reached for a null sprite, so OnStart still sizes the image's own.
    _initialized = true;
    Engine::Image& image = *Get<Engine::Image>();
    image.SetSprite(sprite);
    if (const Engine::RectTransform* const parent = image.GetRect().ParentRect())
        image.GetRect().SetSizeDelta(SizeToCover(sprite->rect.size, parent->Size()));
}
