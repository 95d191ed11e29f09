#pragma once

#include "engine/object/Component.h"

/// Lets a control of a test scene lead to the battle scene.
class ExtensionFlowControl : public Engine::Component {
public:
    void StartBattle();
};
