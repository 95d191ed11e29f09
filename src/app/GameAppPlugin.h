#pragma once

#include <string>

#include "core/singleton/Singleton.h"

/// What only the device's own classes know about the application.
class GameAppPlugin : public Singleton<GameAppPlugin> {
public:
    /// The number of the installed build. Throws what the device's classes throw.
    std::string GetVersionID() const;
};
