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
    /// Reads the active configuration. Throws std::out_of_range when it names a category that does not exist.
    void Initialize(bool isFromResource);

    /// Goes the ways one after the other until one leads to an asset of the class; `loaded` stays null when none does.
    Engine::Routine Load(const std::string& path, AssetClass assetClass, std::shared_ptr<Engine::Asset>& loaded) const;

private:
    using HandleLoadMethod = Engine::Routine (*)(const std::string& path, const AssetClass& assetClass,
                                                 std::shared_ptr<Engine::Asset>& loaded);

    std::vector<HandleLoadMethod> _loadHandlers;
};

}  // namespace Utility::Resource
