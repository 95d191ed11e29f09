/*
 * Finds an asset by trying the configured ways in turn. Initialize turns the categories of the
 * configuration into a list of functions, and Load awaits them one by one until one fills
 * `loaded`. A way that finds nothing leaves `loaded` null and ends normally, which lets the next
 * one run. The path and the result go down by reference, so they must live until the awaited
 * routine ends.
 */
#include "resources/loading/AssetRoutes.h"

#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/loop/Runtime.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using Engine::Asset;
using Log::LogTagEx;

namespace {

/// The asset that `find` answers, if it is of the class.
template <class Find>
Engine::Routine LoadAsync(Find find, const AssetClass& assetClass, std::shared_ptr<Asset>& loaded) {
    const Engine::AssetLoad<Asset> load(
        Engine::StartAssetLoad(Engine::Runtime::Current(),
                               [find = std::move(find)](Engine::AssetLoadState& state) { state.assets = {find()}; }));
    co_await load;
    // An asset of the wrong class counts as not found.
    if (assetClass.isIn(load.Get())) loaded = load.Get();
}

Engine::Routine LoadFromResourceAsync(const std::string& path, const AssetClass& assetClass,
                                      std::shared_ptr<Asset>& loaded) {
    // Captured by value: this function is no coroutine, so its locals are gone before the returned
    // routine ends.
    const auto find = [name = std::string(LoadManager::BuiltInNameOf(path)), kind = assetClass.stored] {
        return Engine::Service<Engine::Assets>().Find(name, kind);
    };
    return LoadAsync(find, assetClass, loaded);
}

Engine::Routine LoadFromAssetBundleAsync(const std::string& path, const AssetClass& assetClass,
                                         std::shared_ptr<Asset>& loaded) {
    co_await Engine::Until([] { return PatchManager::Instance()->IsFirstBundleDownloaded(); });
    // An asset kept from an earlier load spares the work with the bundle.
    loaded = LoadManager::Instance()->GetPreloadedResource(path, assetClass);
    if (loaded) co_return;

    const std::string bundleName = PatchManager::Instance()->GetAssetBundleName(path);
    if (bundleName.empty()) {
        Debug::LogWarningFormat("Asset( Path:{0} ) can't find bundle file", path, LogTagEx::Resource);
        co_return;
    }
    // The bundle is asked for the full path: "UI/Main" becomes "Assets/UI/Main". The search for
    // the bundle's name and the preloaded assets use the path as given.
    const std::string name = path.starts_with("Assets/") ? path : "Assets/" + path;
    std::shared_ptr<Engine::Bundle> bundle;
    // Goes round again only when nothing was found and the bundle has been unloaded; an asset
    // missing from a bundle that is still there ends the loop.
    do {
        const auto request = AssetBundleManager::Instance()->GetAssetBundle(bundleName);
        co_await request;
        if (request->IsFailed()) {
            Debug::LogWarningFormat("could not find asset bundle, path: {0}", name, LogTagEx::Resource);
            co_return;
        }
        bundle = request->AssetBundle();
        const auto find = [bundle, name, kind = assetClass.stored] { return bundle->Find(name, kind); };
        Engine::Routine load = LoadAsync(find, assetClass, loaded);
        co_await std::move(load);
        // Each request that did not fail is given back here, whether the asset was found or not,
        // before another round makes a new one.
        request->Unload();
        // A change of scenes may take the bundle away before the asset is read.
    } while (!loaded && bundle->IsUnloaded());
    if (loaded) LoadManager::Instance()->AddPreloadedResource(path, loaded, KeepUntil::SceneChange);
}

Engine::Routine LoadFromEditorDatabase(const std::string&, const AssetClass&, std::shared_ptr<Asset>&) {
    Debug::LogError("The editor database must not be used at run time");
    co_await Engine::NextFrame();
}

}  // namespace

void AssetRoutes::Initialize(bool isFromResource) {
    using Category = LoadConfigData::Category;
    // A pooled request calls this again for each load, so the list must start empty.
    _loadHandlers.clear();
    for (const Category category : LoadConfigSaveData::ActiveConfigData().Categories()) {
        switch (category) {
            case Category::AssetBundle:
                // The flag affects this category alone, and the replacement keeps its place in the
                // order.
                _loadHandlers.push_back(isFromResource ? &LoadFromResourceAsync : &LoadFromAssetBundleAsync);
                break;
            case Category::EditorDatabase:
                _loadHandlers.push_back(&LoadFromEditorDatabase);
                break;
            case Category::BuiltinAssets:
                _loadHandlers.push_back(&LoadFromResourceAsync);
                break;
            default:
                throw std::out_of_range("category");
        }
    }
}

Engine::Routine AssetRoutes::Load(const std::string& path, AssetClass assetClass,
                                  std::shared_ptr<Asset>& loaded) const {
    for (const HandleLoadMethod load : _loadHandlers) {
        co_await load(path, assetClass, loaded);
        if (loaded) co_return;
    }
}

}  // namespace Utility::Resource
