#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>

#include "core/types/TypeName.h"
#include "engine/assets/Asset.h"
#include "engine/loop/Runtime.h"

/// Where the settings assets inside the application come from; a service of the runtime. Without a loader there are
/// none.
struct BuiltInResources {
    std::function<std::shared_ptr<Engine::Asset>(const std::string& path)> load;
};

/// A settings asset that exists once: `class QualitySettingDB : public
/// LocalScriptableConfigSingleton<QualitySettingDB>`.
template <class T>
class LocalScriptableConfigSingleton : public Engine::Asset {
public:
    /// A copy of the asset, made at the first call. Null when there is no such asset, which is looked for only once.
    static T* Instance() {
        struct Loaded {
            Loaded() {
                const auto& load = Engine::Service<BuiltInResources>().load;
                const auto asset = load ? std::dynamic_pointer_cast<T>(load(ResourceFilename())) : nullptr;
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
