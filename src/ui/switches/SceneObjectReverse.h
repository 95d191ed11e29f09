#pragma once

#include "engine/object/SceneObject.h"

/// Switches its object the other way.
class SceneObjectReverse : public Engine::Component {
public:
    /// On if it is off, and off if it is on.
    void OnClick();
    void SetActiveReverse(bool active);
};
