#pragma once

#include <cstdint>
#include <string>

#include "app/ServerTypes.h"
#include "core/types/EnumNames.h"
#include "engine/template/Field.h"

/// Which build of the application this is; a part of the static game setting.
class BuildVersion : public Engine::Record {
public:
    /// What the build's scripts were compiled for.
    NESTED_NAMED_ENUM(ScriptBackend, Interpreted = 0, Compiled = 1);

    std::int32_t BuildNumber() const { return _buildNumber; }
    const std::string& BuildTime() const { return _buildTime; }
    ScriptBackend Scriptbackend() const { return _scriptbackend; }
    /// The environment that the build talks to.
    RemoteServerType ServerType() const { return _serverType; }
    /// Moves the build to another environment until it ends.
    void SetServerType(RemoteServerType target);
    /// A part of the application's data comes in a file of its own.
    bool UseAPKExpansionFile() const { return _useAPKExpansionFile; }
    bool ChinaMainLandVersion() const { return _chinaMainLand; }
    bool IsBeta() const { return _beta; }
    bool UseLoginServerConfig() const { return _useLoginServerConfig; }
    std::int32_t BundleVersionCode() const { return _bundleVersionCode; }

private:
    Engine::Field<std::int32_t> _buildNumber{this, "_buildNumber"};
    Engine::Field<std::string> _buildTime{this, "_buildTime"};
    Engine::Field<ScriptBackend> _scriptbackend{this, "_scriptbackend"};
    Engine::Field<RemoteServerType> _serverType{this, "_serverType", RemoteServerType::Program};
    Engine::Field<bool> _useAPKExpansionFile{this, "_useAPKExpansionFile"};
    Engine::Field<bool> _chinaMainLand{this, "_chinaMainLand"};
    Engine::Field<bool> _beta{this, "_beta", true};
    Engine::Field<bool> _useLoginServerConfig{this, "_useLoginServerConfig"};
    Engine::Field<std::int32_t> _bundleVersionCode{this, "_bundleVersionCode", 1};
};
