#pragma once

#include "engine/template/Field.h"

/// The line from a ship's part to its label.
struct PartHintConfig : Engine::Record {
    Engine::Field<Engine::Vector3> finalPoint{this, "finalPoint"};  ///< where it ends, at the label
    Engine::FieldList<Engine::Vector3> middlePoints{this, "middlePoints"};
    /// Shown while the ship's model is turned by an angle between these two, in degrees; they may reach over 360.
    Engine::Field<Engine::Vector2> showAngle{this, "showAngle"};
};
