/*
 * Picks a sprite by number and puts it into the image. With a config set, the number is a key in
 * it and the own icons are not consulted; otherwise it is a position in Icons.
 */
#include "ui/images/SpriteSwitcher.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(SpriteSwitchConfig);
ENGINE_COMPONENT(SpriteSwitcher);

bool SpriteSwitcher::Switch(int index) {
    HOTFIX(Switch, index);
    if (IsUseConfig()) return SwitchByConfig(index);
    const bool isKnown = index >= 0 && std::size_t(index) < Icons.Size();
    SetSprite(isKnown ? Icons[std::size_t(index)].Get() : nullptr);
    if (Engine::Image* const image = Image()) {
        // Enabling comes first, so that an empty icon can still hide the image in the next line.
        if (isKnown) image->SetEnabled(true);
        if (SpriteNullDisable && !image->GetSprite()) image->SetEnabled(false);
    }
    return isKnown;
}

bool SpriteSwitcher::SwitchByConfig(int index) {
    HOTFIX(SwitchByConfig, index);
    for (const auto& setting : Config->get()->SpriteSettings) {
        // Keys are compared, not positions, so they may have gaps or any order.
        if (setting->Key != index) continue;
        SetSprite(setting->Sprite);
        if (Engine::Image* const image = Image()) image->SetEnabled(true);
        return true;
    }
    return false;
}

void SpriteSwitcher::SetSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetSprite, sprite);
    if (Engine::Image* const image = Image()) image->SetSprite(std::move(sprite));
}

void SpriteSwitcher::SetColor(const Engine::Color& color) {
    HOTFIX(SetColor, color);
    if (Engine::Image* const image = Image()) image->SetColor(color);
}

Engine::Image* SpriteSwitcher::Image() {
    // Looked up at first use and kept; while none is found, each call looks again.
    if (!_image) _image = Get<Engine::Image>();
    return _image;
}
