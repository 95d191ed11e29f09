#pragma once

#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

/// A box set by hand, for an object of the scene whose outline says little about where to point.
class StaticCaptureClipBounds : public Engine::Component {
public:
    Engine::Bounds GetBounds() const;
    /// For the makers of scenes: takes over the box around all that the object shows now.
    void CalculateBounds();

private:
    Engine::Field<Engine::Bounds> _clipBounds{this, "_clipBounds"};  ///< its middle is measured from the object
};
