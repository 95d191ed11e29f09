#pragma once

#include "engine/template/Field.h"

class ColorSwitcher;

namespace Engine {
class Image;
}

/// The gift that an alliance gets when one of its members buys something.
class GuildGiftIcon : public Engine::Component {
public:
    /// It hides when the item table has no such gift.
    void Set(int itemId);
    void OnClick();

private:
    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<ColorSwitcher> QualitySwitcher{this, "QualitySwitcher"};

    int _itemId = 0;
};
