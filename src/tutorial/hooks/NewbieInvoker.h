#pragma once

#include "engine/object/Component.h"

/// Gives a control of a template something to call that does nothing, so that a lesson can have it tapped.
class NewbieInvoker : public Engine::Component {
public:
    void Invoke();
};
