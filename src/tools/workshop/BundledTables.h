#pragma once

#include <functional>
#include <optional>
#include <string>

#include "tables/SettingModule.h"

namespace Engine {
class Component;
}

/// Loads all tables anew from where the game has its assets, for scenes to which no login has led.
class BundledTables {
public:
    /// Calls back once all are there, unless the component is gone. A file that is missing, or from
    /// which the table was never loaded whole, is logged and told to `onMissing`, if there is one; then the other call
    /// never comes.
    void Load(Engine::Component& owner, std::function<void()> onLoaded,
              std::function<void(const std::string& fileName)> onMissing = {});

private:
    std::optional<Tavrin::Modules::CustomLoadSetting> _loader;  ///< while they load
};
