#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/assets/AssetLoad.h"
#include "engine/assets/AssetReaders.h"

namespace Engine {

class AssetShelf;
class Runtime;

/// The built-in resources: the files of Folders::content, named by their path below it ("Config/GameConfig"), with or
/// without the extension, in any case of letters. What the class asked for decides between files that differ only in
/// the extension. An asset is shared as long as somebody holds it, and read anew after that. Where there is no file, a
/// class of assets may have a stand-in (AssetReaders::AddStandIn), as templates do.
class Assets {
public:
    explicit Assets(Runtime& runtime);
    ~Assets();

    template <class T>
    AssetLoad<T> Load(std::string path) {
        return AssetLoad<T>(Start(std::move(path), AssetKind::Of<T>()));
    }
    /// Inside the call. Null when there is no such asset; one that is broken is logged and gives null as well.
    template <class T>
    std::shared_ptr<T> LoadNow(std::string_view path) {
        return std::dynamic_pointer_cast<T>(LoadOrLog(path, AssetKind::Of<T>()));
    }
    bool Contains(std::string_view path);
    /// The paths of all files, sorted.
    std::span<const std::string> Files();

    /// Null when there is no such asset; throws BrokenAsset.
    std::shared_ptr<Asset> Find(std::string_view path, const AssetKind& kind);

private:
    std::shared_ptr<const AssetLoadState> Start(std::string path, const AssetKind& kind);
    std::shared_ptr<Asset> LoadOrLog(std::string_view path, const AssetKind& kind);
    AssetShelf& Shelf();

    Runtime& _runtime;
    std::unique_ptr<AssetShelf> _shelf;
    std::map<std::pair<std::string, std::type_index>, std::weak_ptr<Asset>> _standIns;
};

}  // namespace Engine
