#pragma once

#include <memory>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"

/// In the .cpp file of a LocalScriptableConfigSingleton, outside all namespaces: compiles its Instance, here alone.
#define LOCAL_CONFIG(Class) template class LocalScriptableConfigSingleton<Class>

template <class T>
T* LocalScriptableConfigSingleton<T>::Instance() {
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
