/*
 * Declares the window that joins the parts of the flag design: the strips and the slider hold the
 * values, and the mixer receives them.
 */
#pragma once

#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

class ColorSlider;
class EffectAnimatorPlayer;
class FlagSpriteBuilder;
class GuildFlagMixer;

/// Where an officer designs the flag of his alliance and buys it.
class GuildFlagUI : public Utility::UI::UIRootHandler {
public:
    static constexpr int CHANGE_FLAG_COST = 200;  ///< in gold

    void OnShow() override;

    void SetBasicFlag();

private:
    void Refresh();
    void SendSetBasicFlagRequest();

    Engine::Field<GuildFlagMixer> flagMixer{this, "flagMixer"};
    Engine::Field<EffectAnimatorPlayer> effectPlayer{this, "effectPlayer"};
    Engine::Field<ColorSlider> colorSlider{this, "colorSlider"};
    Engine::Field<FlagSpriteBuilder> shapeBuilder{this, "shapeBuilder"};
    // Of the same class as shapeBuilder; which rows a strip offers depends on its own spriteType,
    // not on this field.
    Engine::Field<FlagSpriteBuilder> iconBuilder{this, "iconBuilder"};
    Engine::Field<Engine::Button> saveButton{this, "saveButton", &GuildFlagUI::SetBasicFlag};
};
