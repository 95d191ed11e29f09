#pragma once

#include "engine/object/Component.h"

/// Leads back to the bare main screen.
class UIHomeButton : public Engine::Component {
public:
    void OnClick();
};
