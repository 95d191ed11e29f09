#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetLoad.h"
#include "engine/assets/AssetReaders.h"
#include "engine/assets/Hash128.h"

namespace Engine {

class Runtime;

/// What becomes of the assets that were loaded from a bundle when it is unloaded.
enum class LoadedAssets {
    Keep,    ///< they live on as long as somebody holds them
    Unload,  ///< they lose their content, also for those who still hold them
};

/// Assets that travel together: a ZIP archive with a manifest of its own. `Bundles` opens them. Dropping the last
/// reference unloads the bundle and keeps the assets.
///
/// Assets are named by their path, with or without the extension, or by the last part of it, in any case of letters.
class Bundle : public std::enable_shared_from_this<Bundle> {
public:
    ~Bundle();
    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;

    // From the manifest.
    const std::string& Name() const { return _name; }
    const Hash128& Hash() const { return _hash; }
    std::span<const std::string> Dependencies() const { return _dependencies; }

    /// The paths of all assets, in lower case. Empty once the bundle is unloaded.
    const std::vector<std::string>& AssetNames() const { return _assetNames; }
    bool Contains(std::string_view name) const;

    template <class T>
    AssetLoad<T> Load(std::string name) {
        return AssetLoad<T>(Start(std::move(name), AssetKind::Of<T>()));
    }
    template <class T>
    AllAssetsLoad<T> LoadAll() {
        return AllAssetsLoad<T>(StartAll(AssetKind::Of<T>()));
    }
    /// Inside the call. Null when there is no such asset; one that is broken is logged and gives null as well.
    template <class T>
    std::shared_ptr<T> LoadNow(std::string_view name) {
        return std::dynamic_pointer_cast<T>(LoadOrLog(name, AssetKind::Of<T>()));
    }

    void Unload(LoadedAssets loaded = LoadedAssets::Keep);
    bool IsUnloaded() const { return !_content; }

    /// Null when there is no such asset; throws BrokenAsset.
    std::shared_ptr<Asset> Find(std::string_view name, const AssetKind& kind);

private:
    friend class Bundles;
    struct Content;

    Bundle(Runtime& runtime, std::shared_ptr<const void> owner, std::string_view bytes);
    std::shared_ptr<const AssetLoadState> Start(std::string name, const AssetKind& kind);
    std::shared_ptr<const AssetLoadState> StartAll(const AssetKind& kind);
    std::shared_ptr<Asset> LoadOrLog(std::string_view name, const AssetKind& kind);

    Runtime& _runtime;
    std::string _name;
    Hash128 _hash;
    std::vector<std::string> _dependencies, _assetNames;
    std::shared_ptr<Content> _content;  ///< until it is unloaded
};

/// A bundle ready to be stored or served, with what others need to know of it.
struct PackedBundle {
    std::string bytes;
    Hash128 hash;            ///< the same for the same files
    std::uint32_t checksum;  ///< of the bytes
};
/// Makes a bundle of files, given by path and content.
PackedBundle PackBundle(const std::string& name, std::span<const std::pair<std::string, std::string>> files,
                        const std::vector<std::string>& dependencies = {});

}  // namespace Engine
