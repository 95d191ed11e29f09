#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/switches/ColorConfig.h"

namespace Engine {
class Graphic;
}

/// Colours the text or image on its object by a key.
class ColorSwitcher : public Engine::Component {
public:
    Engine::Field<std::shared_ptr<ColorConfig>> Colors{this, "Colors"};

    /// A key that the table lacks leaves the colour as it is.
    void Switch(int key);

private:
    Engine::Ref<Engine::Graphic> _graphic;
};
