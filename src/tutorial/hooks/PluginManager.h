#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/object/Tracked.h"
#include "tutorial/hooks/IPlugin.h"

namespace Utility::Newbie {

/// The hooks of the tutorial by their names; a service of the runtime. A name may have several.
class PluginManager {
public:
    using Plugins = std::map<std::string, std::vector<Engine::Ref<IPlugin>>>;

    // One without a name is passed over.
    void Register(IPlugin& plugin);
    void Unregister(IPlugin& plugin);

    /// The last one of this name that is runnable, or null.
    IPlugin* GetPlugin(const std::string& name);
    std::vector<IPlugin*> FindPlugins(const std::string& name) const;
    const Plugins& All() const { return _allPlugins; }
    /// The name that the last look-up did not find: what a lesson waits for.
    const std::string& NextPlugin() const { return _nextPlugin; }

private:
    Plugins _allPlugins;
    std::string _nextPlugin;
};

}  // namespace Utility::Newbie
