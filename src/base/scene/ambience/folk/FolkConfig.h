#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Folk {

/// How the walkers look and move; an ".asset" file. Speeds are per second, all changes per frame.
struct FolkConfig : Engine::Asset, Engine::FieldOwner {
    Engine::Field<std::shared_ptr<Engine::Template>> template_{this, "template"};
    Engine::Field<float> spawnDelay{this, "spawnDelay", 1.5f};  ///< seconds until a new one moves
    Engine::Field<float> accelerate{this, "accelerate", 1};
    Engine::Field<float> minSpeed{this, "minSpeed", 0.5f};
    Engine::Field<float> maxSpeed{this, "maxSpeed", 5};
    Engine::Field<float> maxFeverSpeed{this, "maxFeverSpeed", 10};
    Engine::Field<float> touchRange{this, "touchRange", 3};  ///< so close to its node it brakes and sinks
    Engine::Field<float> maxHeight{this, "maxHeight", 5};
    Engine::Field<float> climbSpeed{this, "climbSpeed", 1};
    Engine::Field<float> feverClimbSpeed{this, "feverClimbSpeed", 1};
    Engine::Field<float> facingSpeed{this, "facingSpeed", 0.05f};  ///< the part of a turn that is done in one frame
};

}  // namespace Folk
