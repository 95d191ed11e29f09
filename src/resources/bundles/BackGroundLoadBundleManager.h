#pragma once

#include <limits>
#include <memory>

#include "core/singleton/Singleton.h"

namespace Utility::Resource {

class AssetBundleRequest;

/// Loads the bundles that stay in memory in every scene, one at a time and only while the game runs smoothly.
class BackGroundLoadBundleManager : public Singleton<BackGroundLoadBundleManager> {
public:
    void Initialize();

    /// Holds the loader back, or lets it go on.
    void SetStopAction(bool stop) { _stopAction = stop; }
    /// A bundle is on its way.
    bool IsWorking() const;

private:
    std::shared_ptr<AssetBundleRequest> _request;
    bool _stopAction = true;
};

}  // namespace Utility::Resource
