#pragma once

#include <memory>
#include <string>

#include "core/types/TypeName.h"
#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"

/// A settings asset among the built-in resources that exists once: `class QualitySettingDB : public
/// LocalScriptableConfigSingleton<QualitySettingDB>`. For its file see ENGINE_ASSET.
template <class T>
class LocalScriptableConfigSingleton : public Engine::Asset {
public:
    /// A copy of the asset, made at the first call. Null when there is no such asset, which is looked for only once.
    static T* Instance() {
        struct Loaded {
            Loaded() {
                const auto asset = Engine::Service<Engine::Assets>().LoadNow<T>(ResourceFilename());
                if (!asset) return;
                instance = std::make_shared<T>(*asset);
                static_cast<LocalScriptableConfigSingleton&>(*instance).Initialize();
            }
            std::shared_ptr<T> instance;
        };
        return Engine::Service<Loaded>().instance.get();
    }
    static std::string ResourceFilename() { return "Config/" + Core::SimpleName<T>(); }

protected:
    virtual void Initialize() {}
};
