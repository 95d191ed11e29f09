/*
 * Keeps the hooks in lists by name, in the order of their registration, and searches a list from
 * the newest back. A look-up that fails leaves its name in _nextPlugin, which the next look-up
 * clears first.
 */
#include "tutorial/hooks/PluginManager.h"

#include <ranges>

namespace Utility::Newbie {

void PluginManager::Register(IPlugin& plugin) {
    if (!plugin.pluginName().empty()) _allPlugins[plugin.pluginName()].emplace_back(&plugin);
}

void PluginManager::Unregister(IPlugin& plugin) {
    const auto named = _allPlugins.find(plugin.pluginName());
    if (named == _allPlugins.end()) return;
    auto& plugins = named->second;
    const auto found = std::ranges::find_if(plugins, [&](IPlugin* other) { return other == &plugin; });
    if (found != plugins.end()) plugins.erase(found);
    if (plugins.empty()) _allPlugins.erase(named);
}

IPlugin* PluginManager::GetPlugin(const std::string& name) {
    _nextPlugin.clear();
    if (const auto named = _allPlugins.find(name); named != _allPlugins.end()) {
        // Drops entries whose hook is gone, so that the loop below can call the rest without a
        // null test.
        std::erase_if(named->second, [](const auto& plugin) { return !plugin; });
        // With A, B and C registered in this order and C not runnable, B is returned.
        for (IPlugin* const plugin : named->second | std::views::reverse)
            if (plugin->IsRunnable()) return plugin;
    }
    _nextPlugin = name;
    return nullptr;
}

std::vector<IPlugin*> PluginManager::FindPlugins(const std::string& name) const {
    std::vector<IPlugin*> found;
    if (const auto named = _allPlugins.find(name); named != _allPlugins.end())
        for (IPlugin* const plugin : named->second)
            if (plugin) found.push_back(plugin);
    return found;
}

}  // namespace Utility::Newbie
