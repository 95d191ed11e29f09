#pragma once

#include "engine/template/Field.h"

/// Marks a piece of a ship's model that is made for the shipyard.
class ShipyardObjectInfo : public Engine::Component {
public:
    /// Whether it fades in when the ship is shown; other pieces count as effects there.
    Engine::Field<bool> isDissovable{this, "isDissovable"};
};
