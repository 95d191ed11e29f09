#pragma once

#include <string>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "engine/template/Field.h"

/// Where battles are kept to be watched again; a settings asset that ships inside the application.
class ReplaySetting : public LocalScriptableConfigSingleton<ReplaySetting>, public Engine::FieldOwner {
public:
    /// The file server, with its port if it has one of its own.
    Engine::Field<std::string> host{this, "host"};
};
