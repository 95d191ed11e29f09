#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Button;
}

/// The panel of a spot, which binds and shows its buttons.
class BuildingSpotFocusUi : public Engine::Component {
public:
    Engine::Field<Engine::Button> buttonBuild{this, "buttonBuild", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Button> buttonDestroy{this, "buttonDestroy", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Button> buttonUnlock{this, "buttonUnlock", Engine::Unset::StaysEmpty};
};
