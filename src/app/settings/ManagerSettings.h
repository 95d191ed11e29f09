#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Field.h"

// What the static game setting tells to managers that have no header of their own for it.

/// How the first bundle is fetched.
class PatchManagerSetting : public Engine::Record {
public:
    /// One more failure than this in a row is reported.
    std::int32_t RetryCount() const { return _retryCount; }
    /// Seconds between two tries.
    float RetryInterval() const { return _retryInterval; }
    std::int32_t UrlVariation() const { return _urlVariation; }

private:
    Engine::Field<std::int32_t> _retryCount{this, "_retryCount", 3};
    Engine::Field<float> _retryInterval{this, "_retryInterval", 1};
    Engine::Field<std::int32_t> _urlVariation{this, "_urlVariation"};
};

class LuaManagerSetting : public Engine::Record {
public:
    const std::string& Url() const { return _url; }

private:
    Engine::Field<std::string> _url{this, "_url"};
};

class SystemManagerSetting : public Engine::Record {
public:
    /// Subsystems count as ready before they are.
    bool IgnoreSubsytemReady() const { return _ignoreSubsytemReady; }

    // Only in the editor.
    bool IsAutoLoginInEditor() const { return _isAutoLoginInEditor; }
    const std::string& DefaultAccountInEditor() const { return _defaultAccountInEditor; }

private:
    Engine::Field<bool> _ignoreSubsytemReady{this, "_ignoreSubsytemReady"};
    Engine::Field<bool> _isAutoLoginInEditor{this, "_isAutoLoginInEditor", true};
    Engine::Field<std::string> _defaultAccountInEditor{this, "_defaultAccountInEditor"};
};
