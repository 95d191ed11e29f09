#pragma once

#include "engine/object/Component.h"

/// Announces a gift.
class Testtest : public Engine::Component {
public:
    void OnStart() override;
};
