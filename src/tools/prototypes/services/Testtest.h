#pragma once

#include "engine/loop/Routine.h"
#include "engine/object/Component.h"

/// Announces a gift. No window opens before the game has started, so that comes first, with the login.
class Testtest : public Engine::Component {
public:
    void OnStart() override;

private:
    Engine::Routine ShowInTheGame();
    void ShowGift();
};
