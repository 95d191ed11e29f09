#pragma once

#include "engine/object/Component.h"

/// The part of the player's profile that shows his account. It is still to come.
class PlayerAccountPanel : public Engine::Component {
public:
    virtual void Refresh() = 0;
};
