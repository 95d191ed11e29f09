#pragma once

#include "engine/ui/Image.h"
#include "ui/images/SpriteSwitchConfig.h"

/// Shows one of several sprites in the image on the same object.
///
///     icon->Switch(int(troop.Status));
class SpriteSwitcher : public Engine::Component {
public:
    /// Answers whether there is such a sprite. A number that the shared config lacks changes nothing; one beyond the
    /// own icons leaves the image empty.
    bool Switch(int index);
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);
    void SetColor(const Engine::Color& color);

    bool IsUseConfig() const { return Config.Get() != nullptr; }

    Engine::Field<std::shared_ptr<SpriteSwitchConfig>> Config{this, "Config"};  ///< used in place of the own icons
    Engine::Field<bool> SpriteNullDisable{this, "SpriteNullDisable"};           ///< hides the image while it is empty
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> Icons{this, "Icons"};

private:
    /// Null when there is none.
    Engine::Image* Image();
    bool SwitchByConfig(int index);

    Engine::Ref<Engine::Image> _image;
};
