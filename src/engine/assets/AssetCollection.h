#pragma once

#include <memory>
#include <string_view>

#include "engine/assets/Asset.h"

namespace Engine {

/// A file with several assets in it. Paths name them behind a #: "Models/Plants.model#Pine".
class AssetCollection : public Asset {
public:
    /// Null when it has none of this name; throws BrokenAsset.
    virtual std::shared_ptr<Asset> Find(std::string_view member) = 0;
};

}  // namespace Engine
