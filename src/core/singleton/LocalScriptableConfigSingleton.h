#pragma once

#include <string>

#include "core/types/TypeName.h"
#include "engine/assets/Asset.h"

/// A settings asset among the built-in resources that exists once: `class QualitySettingDB : public
/// LocalScriptableConfigSingleton<QualitySettingDB>`. Its .cpp file says LOCAL_CONFIG (LocalConfig.h); for its
/// file see ENGINE_ASSET.
template <class T>
class LocalScriptableConfigSingleton : public Engine::Asset {
public:
    /// A copy of the asset, made at the first call. Null when there is no such asset, which is looked for only once.
    static T* Instance();
    static std::string ResourceFilename() { return "Config/" + Core::SimpleName<T>(); }

protected:
    virtual void Initialize() {}
};
