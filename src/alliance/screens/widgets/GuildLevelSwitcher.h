#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class SpriteSwitcher;

/// The badge of the level of a position in an alliance; the kit's part is `PositionLevel`.
class GuildLevelSwitcher : public Engine::Component {
public:
    void Switch(int level);

private:
    Engine::Field<SpriteSwitcher> switcher{this, "switcher"};
};
