#pragma once

#include "engine/loop/Routine.h"
#include "engine/object/Component.h"

/// Gives a developers' scene the sun and the water of player battles. The main camera must be there.
class OpenSea : public Engine::Component {
public:
    void OnStart() override;

private:
    static Engine::Routine Open();
};
