#pragma once

#include "engine/object/Component.h"

/// Marks the object that shows an activity's red dot.
class ActivityRedHint : public Engine::Component {
public:
    void OnAwake();
};
