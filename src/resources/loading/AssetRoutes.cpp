#include "resources/loading/AssetRoutes.h"

#include "engine/assets/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"

namespace Utility::Resource {

namespace {

Engine::Routine LoadFromResourceAsync(const std::string& path, const AssetClass& assetClass,
                                      std::shared_ptr<Engine::Asset>& loaded) {
    const auto find = [name = std::string(Engine::WithoutExtension(path)),
                       kind = assetClass.stored](Engine::AssetLoadState& state) {
        state.assets = {Engine::Service<Engine::Assets>().Find(name, kind)};
    };
    const Engine::AssetLoad<Engine::Asset> load(Engine::StartAssetLoad(Engine::Runtime::Current(), find));
    co_await load;
    if (assetClass.isIn(load.Get())) loaded = load.Get();
}

}  // namespace

void AssetRoutes::Initialize([[maybe_unused]] bool isFromResource) {
    _loadHandlers = {&LoadFromResourceAsync};
}

Engine::Routine AssetRoutes::Load(const std::string& path, AssetClass assetClass,
                                  std::shared_ptr<Engine::Asset>& loaded) const {
    for (const HandleLoadMethod load : _loadHandlers) {
        co_await load(path, assetClass, loaded);
        if (loaded) co_return;
    }
}

}  // namespace Utility::Resource
