#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/loop/Routine.h"
#include "resources/loading/AssetClass.h"

namespace Utility::Resource {

/// The ways to an asset that the load configuration allows, in its order.
class AssetRoutes {
public:
    /// Takes them from the active configuration, where `isFromResource` puts the built-in content in place of the
    /// bundles. Throws std::out_of_range when the configuration names a category that does not exist.
    void Initialize(bool isFromResource);

    /// Goes one way after the other until there is an asset of the class. `loaded` stays null when no way leads to one.
    Engine::Routine Load(const std::string& path, AssetClass assetClass, std::shared_ptr<Engine::Asset>& loaded) const;

private:
    using HandleLoadMethod = Engine::Routine (*)(const std::string& path, const AssetClass& assetClass,
                                                 std::shared_ptr<Engine::Asset>& loaded);

    std::vector<HandleLoadMethod> _loadHandlers;
};

}  // namespace Utility::Resource
