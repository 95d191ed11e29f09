#pragma once

#include <memory>

#include "alliance/flags/IFlagMixer.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

namespace Engine {
class RawImage;
}

/// Shows an alliance's flag in a widget.
class GuildFlagMixer : public Engine::Component, public IFlagMixer {
public:
    /// Takes effect once the pictures of the flags are there. Without a flag the widget is hidden.
    void SetFlagData(std::shared_ptr<const Wire::GuildFlag> flag);

    void SetShape(int tableId) override;
    void SetIcon(int tableId) override;
    void SetHue(float hue) override;

    void OnFrame() override;

private:
    Engine::Field<Engine::RawImage> _flagImage{this, "_flagImage"};

    int _shape = 0, _icon = 0, _hue = 0;  ///< the hue in hundredths
    bool _hasChanged = false;             ///< since it was drawn
};
