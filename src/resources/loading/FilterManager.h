#pragma once

#include <set>
#include <string>

#include "resources/loading/LoadManager.h"

/// Keeps instances of chosen templates away, or shows them without their parts. Templates go by their exact paths.
class FilterManager : public Singleton<FilterManager>, public Utility::Resource::IFiterInterface {
public:
    /// From here on the load manager asks this filter.
    void Initialize();

    // False when the call changes nothing.
    /// No instance is handed out.
    bool AddFilterName(const std::string& name) { return _filterNameContaier.insert(name).second; }
    bool RemoveFilterName(const std::string& name) { return _filterNameContaier.erase(name) > 0; }
    /// New instances have all their direct children switched off.
    bool AddDisableName(const std::string& name) { return _disableNameContaier.insert(name).second; }
    bool RemoveDisableName(const std::string& name) { return _disableNameContaier.erase(name) > 0; }

    bool IsFilter(std::string_view path) const override { return _filterNameContaier.contains(path); }
    void OnAfterObject(const std::string& path, Engine::SceneObject& sceneObject) override;

private:
    std::set<std::string, std::less<>> _filterNameContaier, _disableNameContaier;
};
