#pragma once

#include "engine/template/Field.h"

/// A scene object that a script gets under a name.
struct Injection : Engine::Record {
    Engine::Field<std::string> name{this, "name"};
    Engine::Field<Engine::SceneObject> value{this, "value"};
};
