#pragma once

#include "ui/images/SpriteSwitcher.h"

/// Shows what flies by.
class TraceEffect : public Engine::Component {
public:
    /// The icon of an item. An unknown one changes nothing.
    void SetItemType(std::int32_t itemId);
    void SetIcon(int iconIndex);

private:
    Engine::Field<Engine::Image> _image{this, "_image"};
    Engine::Field<SpriteSwitcher> _spriteSwitcher{this, "_spriteSwitcher", Engine::Unset::StaysEmpty};
};
