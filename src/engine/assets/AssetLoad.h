#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

class Runtime;

/// What a load tells when it is over.
struct AssetLoadState {
    bool done = false;
    std::vector<std::shared_ptr<Asset>> assets;
    std::string error;
};
/// Runs `load` in the next frame; what it throws is logged and becomes the error.
std::shared_ptr<const AssetLoadState> StartAssetLoad(Runtime& runtime, std::function<void(AssetLoadState&)> load);

/// The load of one asset; `co_await` it or ask IsDone. It ends in a later frame than the one in which it was asked for.
template <class T>
class AssetLoad {
public:
    explicit AssetLoad(std::shared_ptr<const AssetLoadState> state) : _state(std::move(state)) {}

    bool IsDone() const { return _state->done; }
    /// Null before the end, and when there is no such asset or it is broken.
    std::shared_ptr<T> Get() const {
        return _state->assets.empty() ? nullptr : std::dynamic_pointer_cast<T>(_state->assets.front());
    }
    /// What is wrong with a file that is there; it is in the log as well.
    const std::string& Error() const { return _state->error; }

private:
    std::shared_ptr<const AssetLoadState> _state;
};

/// The load of all assets of a bundle.
template <class T>
class AllAssetsLoad {
public:
    explicit AllAssetsLoad(std::shared_ptr<const AssetLoadState> state) : _state(std::move(state)) {}

    bool IsDone() const { return _state->done; }
    /// In the order of Bundle::AssetNames; null where the asset is not a T or is broken.
    std::vector<std::shared_ptr<T>> Get() const {
        std::vector<std::shared_ptr<T>> assets;
        for (const auto& asset : _state->assets) assets.push_back(std::dynamic_pointer_cast<T>(asset));
        return assets;
    }

private:
    std::shared_ptr<const AssetLoadState> _state;
};

}  // namespace Engine
