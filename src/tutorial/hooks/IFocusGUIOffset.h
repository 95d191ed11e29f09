#pragma once

#include "engine/maths/Vector.h"

/// A widget beside whose middle a lesson points.
class IFocusGUIOffset {
public:
    virtual bool HasOffset() const = 0;
    /// Of the place in the world.
    virtual Engine::Vector3 Offset() const = 0;

protected:
    ~IFocusGUIOffset() = default;
};
