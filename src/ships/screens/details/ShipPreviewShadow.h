#pragma once

#include <array>

#include "battle/UnitType.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// A painted shadow for stages that have no sun. It lies below a ship and fits its type.
class ShipPreviewShadow : public Engine::Component {
public:
    /// Changes nothing for what is no ship.
    void Resize(GameLogic::UnitType type);

private:
    /// Of submarines and destroyers, of carriers and of battleships.
    static constexpr std::array<Engine::Vector2, 3> SHIP_SIZE{{{0.5f, 2}, {1.5f, 4}, {0.5f, 3}}};

    Engine::Field<Engine::Transform> _shadow{this, "_shadow"};
};
