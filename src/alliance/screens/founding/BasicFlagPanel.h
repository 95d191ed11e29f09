#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class BaseFlagItemSelecter;
class ColorSlider;

/// Composes the flag of the player's alliance and sends it by itself. It tests neither rights nor gold.
class BasicFlagPanel : public Engine::Component {
public:
    void Show();
    void Hide();
    void SendFlagSetting();

private:
    void RefreshFlagSetting(const Wire::GuildFlag& flag);

    Engine::Field<BaseFlagItemSelecter> ShapeSeleter{this, "ShapeSeleter"};
    Engine::Field<BaseFlagItemSelecter> LogoSeleter{this, "LogoSeleter"};
    Engine::Field<ColorSlider> _colorSlider{this, "_colorSlider"};
};
